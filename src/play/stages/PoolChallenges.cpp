#include "play/stages/PoolChallenges.h"

#include "cues/PoolCueConfig.h"
#include "cues/PoolCueProperties.h"
#include "foundation/core/LoadedAsset.h"
#include "foundation/switches/KoruTest.h"
#include "multiplayer/MultiplayerRooms.h"
#include "play/GameRecord.h"
#include "play/PoolGameType.h"
#include "play/PoolMatch.h"
#include "play/stages/CareerSelector.h"
#include "table/PoolBall.h"
#include "table/TablePhysicsConfiguration.h"

#include <algorithm>
#include <cmath>
#include <map>

DESCRIBED(PoolChallenges)

namespace {

using Type = PoolBallType;

bool IsPlayable(const BallSetting& ball) {
    return ball.type != Type::CueBall && ball.type != Type::DontTouchType && ball.type != Type::UnknownType;
}

// Reds and colours alone count.
Challenge::ScoreDescription SnookerScore(const std::vector<Type>& balls) {
    Challenge::ScoreDescription most;
    int colors = 0;
    for (const Type type : balls) {
        if (!IsSnookerBallType(type)) continue;
        if (type == Type::RedBall) {
            most.redsCount++;
            continue;
        }
        const int value = GetScoreForBallType(type);
        most.minColor = most.colorCount > 0 ? std::min(most.minColor, value) : value;
        most.maxColor = std::max(most.maxColor, value);
        most.colorCount++;
        colors += value;
    }
    most.score = most.redsCount * (1 + most.maxColor) + colors;
    most.shotsPlayed = most.colorCount > 0 ? 2 * most.redsCount + most.colorCount : most.redsCount;
    return most;
}

int PartOf(int whole, float percent) {
    return std::max(1, static_cast<int>(std::lround(percent * static_cast<float>(whole))));
}

PoolChallenges* LoadCatalogue(LoadedAsset<PoolChallenges>& asset, const std::string& path) {
    return asset.Get({path, PoolChallenges::classInfo.name});
}

} // namespace

// ---- The position ----

// Balls on the way through a challenge count unless it says otherwise.
const std::optional<BallSetting>& Challenge::startCueBall() const {
    return tableStates.empty() || useBaseState ? cueBall : tableStates.back().cueBall;
}
const std::vector<BallSetting>& Challenge::startBalls() const {
    return tableStates.empty() || useBaseState ? balls : tableStates.back().balls;
}

const BallSetting* Challenge::firstAimBallSetting() const {
    const std::vector<BallSetting>& start = startBalls();
    const auto wanted = static_cast<size_t>(firstAimBallIndex);
    return firstAimBallIndex >= 0 && wanted < start.size() ? &start[wanted] : nullptr;
}

int Challenge::numberOfPlayableBalls() const {
    return static_cast<int>(std::ranges::count_if(startBalls(), IsPlayable));
}

// ---- Scores ----

Challenge::ScoreDescription Challenge::maxScore() const {
    std::vector<Type> types;
    for (const BallSetting& ball : startBalls())
        if (IsPlayable(ball)) types.push_back(ball.type);
    const GameRecord& game = GameRecord::Of(rulesName);
    if (game.isSnooker()) return SnookerScore(types);
    // One point a ball. Without a position a whole rack is played: seven balls and the eight, or the nine.
    constexpr int ownBallsOfRack = 8;
    int most = static_cast<int>(types.size());
    if (types.empty()) most = game.on == GameRecord::On::Lowest ? game.balls.value : ownBallsOfRack;
    if (challengeType == ChallengeType::StraighBall) {
        most = std::max(most, minScore);
        for (const StageOpponent& opponent : leadOpponents)
            most = std::max(most, opponent.straightPoolBalls);
    }
    return {.score = most, .shotsPlayed = most};
}

Challenge::ScoreDescription Challenge::GetMaxScore(const PoolBalls& balls) {
    std::vector<Type> types;
    for (const Ref<PoolBall>& ball : balls)
        if (ball->inGame) types.push_back(ball->myType);
    return SnookerScore(types);
}

void Challenge::Init(StageChallengeSetup::StageChallengeDataBackend* backend) {
    const ScoreDescription most = maxScore();
    for (StageOpponent& opponent : leadOpponents)
        opponent.challengeScore = {
            challengeType == ChallengeType::StraighBall ? opponent.straightPoolBalls
                                                        : PartOf(most.score, opponent.pointsPercent),
            opponent.secondsPerShot * static_cast<float>(PartOf(most.shotsPlayed, opponent.pointsPercent))};
    for (StageOpponent& opponent : leadOpponents)
        opponent.stars = GetStarCount(opponent.challengeScore);
    for (size_t i = 0; i < challenges.size(); i++)
        challenges[i].Init(backend, static_cast<int>(i));
}

// Of equal scores the last.
ChallengeScore Challenge::minLeadScore() const {
    ChallengeScore lowest;
    for (const StageOpponent& opponent : leadOpponents)
        if (&opponent == &leadOpponents.front() || lowest.IsGEqual(opponent.challengeScore))
            lowest = opponent.challengeScore;
    return lowest;
}

int Challenge::GetStarCount(const ChallengeScore& score) const {
    if (score.points < (useMinScore ? minScore : minLeadScore().points)) return 0;
    const auto better = std::ranges::count_if(leadOpponents, [&](const StageOpponent& opponent) {
        return opponent.challengeScore.IsGreater(score);
    });
    return std::max(1, 3 - static_cast<int>(better));
}

bool Challenge::IsDone(const PoolGameType& attempt) const {
    const PoolMatch& match = *attempt.match;
    const bool isRedLeft = std::ranges::any_of(
        match.balls, [](const Ref<PoolBall>& ball) { return ball->inGame && ball->myType == Type::RedBall; });
    switch (challengeType) {
    case ChallengeType::PotAllReds:
        return !isRedLeft && match.cueBall->inGame;
    case ChallengeType::PotAllBalls:
        return match.cueBall->inGame && attempt.areAllBallsPotted();
    default: // the score says it
        return true;
    }
}

int Challenge::GetStarCount(const PoolGameType& attempt) const {
    return IsDone(attempt) ? GetStarCount(attempt.GetChallengeScore()) : 0;
}

// ---- The match ----

void Challenge::FillPoolGameParams(PoolGameParams& params) const {
    params.tableConfigIndex = tableConfigIndex;
    params.arenaIndex = arenaIndex;
    params.rulesName = rulesName;
    params.pocketNominationType = nominationType;
    params.numberOfMoves = numMoves + additionalMoves;
    params.ballScaleOverride = realBallScale();
    params.cameraBehaviourDBOverride = cameraBehaviourDBOverride;

    params.aimingLineType = aimingType;
    params.aimingPressure = aimingPressure;
    params.minAimLineLength = minAimLineLength;
    params.addAimLineLength = addAimLineLength;
    params.addAimLineLengthTop = addAimLineLengthTop;
    if (aimLengthMult > 0) params.aimLengthMult = aimLengthMult;
    if (topAimLengthMult > 0) params.topAimLengthMult = topAimLengthMult;
    params.dissablePowerLines = disableVisualisePower;
    if (useSpread) {
        params.canUseShear = true;
        params.spreadDef = spread;
    } else if (const RoomInfo* room =
                   useRoom ? MultiplayerRooms::instance()->FindRoomByType(roomType) : nullptr) {
        params.canUseShear = room->canUseShear;
        params.spreadDef = room->spreadDef;
    }

    if (shouldOverridePlayerType) params.myType = playerType;
    if (shouldOverrideControlsIndex) params.controlsIndex = controlsIndex;
    if (shouldOverrideTablePhysics)
        params.tableConfigurationOverride = std::make_shared<TablePhysics>(
            TablePhysicsConfiguration::instance()->GetTableConfiguration(tablePhysicsIndex));
    if (const PoolCueDefinition* cue = PoolCueConfig::instance()->GetCueForName(cueNameOverride))
        params.player1CueOverride = std::make_shared<PoolCueProperties>(cue, cueLevelOverride, false);
}

// ---- The catalogue ----

void PoolChallenges::OnLoaded() {
    for (AuthoredChallenge& entry : entries) {
        entry.Expand(GetChallenge(entry.from).get());
        entry.Init(nullptr);
        challenges.push_back(entry.Clone());
    }
}

PoolChallenges* PoolChallenges::instance() {
    static PerGame<std::map<std::string, LoadedAsset<PoolChallenges>>> loaded; // by what was chosen
    const std::string& chosen = CareerSelector::Active().challengesPath;
    return LoadCatalogue((*loaded)[chosen], chosen.empty() ? KoruTest::challengesPath() : chosen);
}

PoolChallenges* PoolChallenges::GetChallenges(const std::string& name) {
    PoolChallenges* named = name.empty() ? nullptr : Assets::Find<PoolChallenges>(name);
    return named ? named : instance();
}

PoolChallenges* PoolChallenges::roomTemplatesInstance() { return GetChallenges(classInfo.name); }

std::shared_ptr<Challenge> PoolChallenges::GetChallenge(const std::string& name) const {
    const auto found = std::ranges::find(challenges, name, [](const auto& entry) { return entry->name; });
    return found == challenges.end() ? nullptr : *found;
}

std::shared_ptr<Challenge> PoolChallenges::GetChallengeOrDefault(const std::string& name) const {
    const std::shared_ptr<Challenge> found = GetChallenge(name);
    return found || challenges.empty() ? found : challenges.front();
}
