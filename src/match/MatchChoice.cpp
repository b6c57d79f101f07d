#include "match/MatchChoice.h"

#include "base/Log.h"
#include "engine/data/Fields.h"
#include "match/recording/RecMatch.h"
#include "play/GameRecord.h"
#include "play/PoolGameType.h"
#include "play/PoolStarter.h"

namespace {

using Rules = PoolGameParams::GameRules;
using Stage = PoolGameParams::StageType;

const char* ControllerName(const PoolGameParams& params) {
    const bool hasStates = params.useSerializedStateGameType || params.useStateMatch;
    if (params.matchType == PoolGameParams::MatchType::Multiplayer)
        return hasStates ? "MultiplayerMatch" : "PoolMultiplayerMatchController"; // his game is too old
    return params.useSerializedStateGameType ? "PoolMatchStateSerialized"
           : params.useStateMatch            ? "PoolMatchState"
                                             : "MatchController";
}

const char* ChallengeTypeName(const PoolGameParams& params) {
    if (params.stageType == Stage::VariantChallenge) return "VariantPoolChallengeGameType";
    const bool isSnooker = GameRecord::Of(params).isSnooker();
    const bool isAgainstComputer = params.stageType == Stage::AIChallenge;
    if (isSnooker) return isAgainstComputer ? "SnookerGameType" : "ChallengeGameType";
    return isAgainstComputer ? "ActionEightBallGameType" : "PoolChallengeGameType";
}

const char* EightBallTypeName(const PoolGameParams& params) {
    if (params.stageType == Stage::PhysicsTest) return "PhysicsTestGameType";
    if (params.stageType == Stage::Tutorial)
        return params.useActionEightBall ? "TutorialFrameGameType" : "TutorialGameType";
    if (params.useSerializedStateGameType) return "StatePoolGameType";
    return params.useActionEightBall ? "ActionEightBallGameType" : "EightBallGameType";
}

const char* GameTypeName(const PoolGameParams& params) {
    switch (params.matchRules) {
    case Rules::Challenge:
        return ChallengeTypeName(params);
    case Rules::EightBall:
        return EightBallTypeName(params);
    case Rules::Snooker:
        return params.useSnookerSerializedStateGameType ? "StateSnookerGameType" : "SnookerGameType";
    case Rules::Testing:
        return "TestingGameType";
    case Rules::Sandbox:
        return "SandboxGameType";
    case Rules::PoolHit: // nine-ball and free pyramid are played by the name of their rules
    case Rules::NineBall:
    case Rules::FreePyramid:
        break;
    }
    return "PoolHitGameType";
}

const ClassInfo* Find(const std::string& name) {
    const ClassInfo* found = ClassInfo::Find(name);
    if (!found) Log::Error("A match needs " + name + ", which is not here");
    return found;
}

} // namespace

PerGame<const ClassInfo*> MatchChoice::ownController;

const ClassInfo* MatchChoice::ControllerFor(const PoolGameParams& params) {
    return *ownController ? *ownController : Find(ControllerName(params));
}

const ClassInfo* MatchChoice::GameTypeFor(const PoolGameParams& params) {
    return Find(params.replayedMatch ? params.replayedMatch->showsAim ? "PlaybackGameType" : "ReplayGameType"
                : params.showRecordedStrikes ? "IntroGameType"
                                             : GameTypeName(params));
}

void MatchChoice::GiveRules(const PoolStarter& starter, PoolGameType& gameType) {
    const PoolGameParams& params = *starter.gameParams;
    const Rules family = params.matchRules;
    const bool isPool = family == Rules::EightBall || family == Rules::Sandbox;
    const bool isSnooker = family == Rules::Challenge || family == Rules::Snooker || family == Rules::Testing;
    const RuleBook* book = isPool      ? starter.eightBallRules.Get()
                           : isSnooker ? starter.challengeRulesSnooker.Get()
                                       : nullptr;
    if (!book) return;
    gameType.foulRules = book->GetActiveFoulRules();
    if (isSnooker) gameType.resolutionRules = book->GetResolutionRules();
    if (family == Rules::Challenge || family == Rules::EightBall ||
        (family == Rules::Snooker && params.useSnookerSerializedStateGameType))
        book->GiveRuleSet(params.rulesName, gameType);
}
