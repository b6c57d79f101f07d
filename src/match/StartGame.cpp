#include "base/Log.h"
#include "base/Random.h"
#include "engine/core/GameClock.h"
#include "engine/data/Fields.h"
#include "foundation/localisation/L10NString.h"
#include "foundation/switches/KoruTest.h"
#include "match/MatchChoice.h"
#include "play/PoolChallenges.h"
#include "play/PoolGameType.h"
#include "play/PoolMatch.h"
#include "play/PoolMatchUI.h"
#include "play/PoolStarter.h"
#include "play/StageEnergy.h"
#include "play/display/CentreGameMessage.h"
#include "play/display/PoolScoreBoard.h"
#include "play/display/SnookerScoreBoard.h"
#include "play/display/UIAnimateMessage.h"
#include "table/TableConfig.h"

// How a match begins: PoolStarter's operations that need more than the contract of play.

namespace {

// False when the stage costs more energy than the player has.
bool PayForStage(const PoolGameParams& params) {
    if (!params.stageInterface || params.ignoreEnergy || params.showRecordedStrikes) return true;
    Log::Info("STAGE INTERFACE != NULL");
    StageEnergy* energy = *StageEnergy::keeper;
    if (!energy) return true;
    if (!energy->HasEnoughFor(*params.stageInterface)) return false;
    energy->SpendFor(*params.stageInterface, params);
    return true;
}

std::string Encouragement(int potsMissing) {
    if (potsMissing > 2) return L10N("try again").ToTitle().ToString();
    const L10NString texts[] = {
        L10N("So Close, Try Again!"),
        Loc::Format(Loc::StrPlural("[ffff00]{0:ball_amount}[-] Pot Left! Try Again!", potsMissing,
                                   "[ffff00]{0}[-] Pots Left! Try Again!"),
                    potsMissing),
        L10N("You can do it!")};
    return texts[Chance::Looks().Range(0, 3)].ToString();
}

void ShowHowOften(PoolMatchUI& ui, const PoolGameParams& params) {
    using Stage = PoolGameParams::StageType;
    if (!params.stageInterface || params.ignoreEnergy || params.showRecordedStrikes ||
        params.stageType == Stage::Practice || params.stageType == Stage::EightBallPoolAIPlayer)
        return;
    const std::string number = Loc::GetOrdinalNumber(params.retryCount + 1);
    if (params.retryCount > 0 && KoruTest::isAdvancedReplayEnabled())
        return ui.centreMessage->Show(Encouragement(params.potsMissingLastTime),
                                      Loc::Format("{0} try, good luck", number).ToTitle().ToString(), 2);
    ui.animate->ShowLabel(Loc::Format("{0:ordinal_number} try", number).ToTitle().ToString(),
                          {[&ui] { ui.animate->Hide(); }});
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
    Log::Info("STARTING");
    if (!PayForStage(*params)) {
        if (ui) ui->LeaveScreen();
        return (*StageEnergy::keeper)->ShowDialog(*params->stageInterface);
    }

    gameParams = std::move(params);
    DestroyCreatedObjects();
    InitTable(gameParams->tableConfigIndex);
    SetArena(*selectedTableConfig, gameParams->arenaIndex);
    selectedTableConfig->tableConfigurationOverride = gameParams->tableConfigurationOverride;
    selectedTableConfig->scaleOverride = gameParams->ballScaleOverride;
    if (!gameParams->cameraBehaviourDBOverride.empty())
        selectedTableConfig->cameraBehaviourDBName = gameParams->cameraBehaviourDBOverride;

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
    if (ui) ShowHowOften(*ui, *gameParams);
}

void PoolStarter::StartGame(const std::string& challengeName) {
    auto params = std::make_shared<PoolGameParams>();
    params->challengeName = challengeName;
    StartGame(std::move(params));
}

PoolGameType* PoolStarter::StartPractice(std::shared_ptr<PoolGameParams> params) {
    const ClassInfo* controller = ClassInfo::Find(std::string_view("MatchController"));
    const ClassInfo* rules = ClassInfo::Find(std::string_view("PracticeSnookerGameType"));
    if (!controller || !rules) return nullptr;
    if (ui) ui->HideAllItems();
    gameParams = std::move(params);
    DestroyCreatedObjects();
    InitTable(gameParams->tableConfigIndex);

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
    gameParams->retryCount++;
    StartGame(gameParams);
}
