#include "career/StageParams.h"

#include "base/Log.h"
#include "career/PlayerCareerStages.h"
#include "play/GameRecord.h"
#include "profile/KoruPlayerSettings.h"
#include "social/FriendProfilesManager.h"

std::shared_ptr<Challenge>
StageParams::OwnChallenge(const std::string& name, StageChallengeSetup::StageChallengeDataBackend& progress) {
    const auto known = PoolChallenges::instance()->GetChallenge(name);
    if (!known) Log::Error("There is no challenge " + name);
    std::shared_ptr<Challenge> own = known ? known->Clone() : std::make_unique<Challenge>();
    own->Init(&progress);
    return own;
}

std::shared_ptr<PoolGameParams> StageParams::ForStage(std::shared_ptr<IStage> stage,
                                                      PoolMatchEventsDelegate& events) {
    auto params = std::make_shared<PoolGameParams>();
    SetPerson(*params);
    params->internalChallenge = stage->GetChallenge();
    params->internalChallenge->FillPoolGameParams(*params);
    params->matchRules = PoolGameParams::GameRules::Challenge;
    params->matchEventsDelegate = &events;
    for (const StageChallengeSetup& goal : stage->stageChallenges())
        if (!goal.isCompleted())
            params->stageChallenges.push_back(StageChallenge::CreateChallengeForSetup(goal));
    params->stageInterface = std::move(stage);
    return params;
}

void StageParams::SetFrame(PoolGameParams& params) {
    const GameRecord& game = GameRecord::Of(params);
    game.SetUp(params);
    if (!game.isSnooker()) return;
    params.format = PoolGameParams::Format::Clasic;
    params.canCountPlayer1Time = false;
    params.maxSnookers = 1;
    params.tableConfigIndex = 1;
}

void StageParams::SetOpponent(PoolGameParams& params, const std::string& name, const std::string& aiPlayer) {
    params.opponentType = GameRecord::Of(params).ComputerSeat();
    params.aiPlayerDefinitionName = params.careerPoolPlayerAINameId = aiPlayer;
    params.player2Name = name;
    params.showIntro = true;
    const CareerOpponentPlayer* player = PlayerCareerStages::instance()->GetPlayer(name);
    if (!player) return;
    params.player2Name = player->fullName;
    params.player2AvatarSprite = player->avatarName;
    params.player2Flag = static_cast<int>(player->flag);
    params.opponentIntro.greeting = player->greeting;
}

void StageParams::SetPerson(PoolGameParams& params) {
    params.myType = PoolGameParams::Opponent::HumanPlayerExtendPos;
    params.player1Name = FriendProfilesManager::instance()->PlayerName();
    params.player1Flag = KoruPlayerSettings::instance()->Model().flag;
}
