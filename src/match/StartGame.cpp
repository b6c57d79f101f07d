#include "base/Log.h"
#include "engine/core/GameClock.h"
#include "engine/data/Fields.h"
#include "match/MatchChoice.h"
#include "play/PoolGameType.h"
#include "play/PoolMatch.h"
#include "play/PoolMatchUI.h"
#include "play/PoolStarter.h"
#include "play/display/EnergyControl.h"
#include "play/display/Moments.h"
#include "play/display/PoolScoreBoard.h"
#include "play/display/SnookerScoreBoard.h"
#include "play/stages/PoolChallenges.h"
#include "play/stages/StageEnergy.h"
#include "table/TableConfig.h"

// How a match begins: PoolStarter's operations that need more than the contract of play.

namespace {

// False when the stage costs more energy than the player has.
bool PayForStage(const PoolGameParams& params) {
    StageEnergy* energy = StageEnergy::For(params);
    if (!energy) return true;
    Log::Info("STAGE INTERFACE != NULL");
    if (!energy->HasEnoughFor(*params.stageInterface)) return false;
    energy->SpendFor(*params.stageInterface, params);
    return true;
}

void TellHowOften(const PoolMatch& match, const PoolGameParams& params) {
    using Stage = PoolGameParams::StageType;
    if (!params.stageInterface || params.ignoreEnergy || params.showRecordedStrikes ||
        params.stageType == Stage::Practice || params.stageType == Stage::EightBallPoolAIPlayer)
        return;
    match.ui->moments->Tell(match, {.kind = MatchDisplay::Moment::Kind::Try,
                                    .count = params.retryCount + 1,
                                    .left = params.potsMissingLastTime});
}

// The table of the match's parameters, with all that they change about it.
void TakeTable(PoolStarter& hall) {
    const PoolGameParams& params = *hall.gameParams;
    hall.DestroyCreatedObjects();
    hall.InitTable(params.tableConfigIndex);
    TableConfig& table = *hall.selectedTableConfig;
    hall.SetArena({table, params.arenaIndex, params.useRoomLook, params.roomLookName});
    table.tableConfigurationOverride = params.tableConfigurationOverride;
    table.scaleOverride = params.ballScaleOverride;
    if (!params.cameraBehaviourDBOverride.empty())
        table.cameraBehaviourDBName = params.cameraBehaviourDBOverride;
}

} // namespace

void PoolStarter::StartGame(std::shared_ptr<PoolGameParams> params) {
    const ClassInfo* controller = MatchChoice::ControllerFor(*params);
    const ClassInfo* rules = MatchChoice::GameTypeFor(*params);
    if (!controller || !rules) return;

    GameClock::Current().SetScale(1);
    if (ui) {
        ui->HideAllItems();
        ui->poolScoreBoard->SetActive(false); // stay up when a match ends, until the next one
        ui->snookerScoreBoard->SetActive(false);
    }
    if (ui) ui->energyControl->SetActive(params->stageInterface != nullptr);
    Log::Info("STARTING");
    if (!PayForStage(*params)) {
        if (ui) ui->LeaveScreen();
        return (*StageEnergy::keeper)->ShowDialog(*params->stageInterface);
    }

    if (params == gameParams) params->activeCameraIndex = 0; // a call of the pocket may have left it above
    gameParams = std::move(params);
    TakeTable(*this);
    match = &dynamic_cast<PoolMatch&>(CreateObject(*controller));
    auto& gameType = dynamic_cast<PoolGameType&>(CreateObject(*rules));
    MatchChoice::GiveRules(*this, gameType);
    match->starter = this;
    match->ui = ui;
    if (!gameParams->internalChallenge)
        gameParams->internalChallenge =
            PoolChallenges::instance()->GetChallengeOrDefault(gameParams->challengeName);
    gameType.Init(*match, gameParams->internalChallenge);
    match->Init(*this, gameType);
    if (ui) TellHowOften(*match, *gameParams);
}

void PoolStarter::StartGame(const std::string& challengeName) {
    auto params = std::make_shared<PoolGameParams>();
    params->challengeName = challengeName;
    StartGame(std::move(params));
}

void PoolStarter::StartNextFrame(std::shared_ptr<PoolGameParams> params) {
    params->startingPlayer = 1 - params->startingPlayer;
    StartGame(std::move(params));
}

PoolGameType* PoolStarter::StartPractice(std::shared_ptr<PoolGameParams> params) {
    const ClassInfo* controller = ClassInfo::Find(std::string_view("MatchController"));
    const ClassInfo* rules = ClassInfo::Find(std::string_view("PracticeSnookerGameType"));
    if (!controller || !rules) return nullptr;
    if (ui) ui->HideAllItems();
    gameParams = std::move(params);
    TakeTable(*this);
    match = &dynamic_cast<PoolMatch&>(CreateObject(*controller));
    auto& gameType = dynamic_cast<PoolGameType&>(CreateObject(*rules));
    if (challengeRulesSnooker) {
        gameType.foulRules = challengeRulesSnooker->GetActiveFoulRules();
        gameType.resolutionRules = challengeRulesSnooker->GetResolutionRules();
    }
    match->starter = this;
    match->ui = ui;
    gameType.Init(*match, nullptr);
    match->Init(*this, gameType);
    return &gameType;
}

void PoolStarter::RestartGame() {
    gameParams->retryCount += !gameParams->showRecordedStrikes; // what the trainer shows is no try
    StartGame(gameParams);
}
