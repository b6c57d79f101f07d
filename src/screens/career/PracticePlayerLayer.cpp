/*
 * Sets up a snooker match against a stage's opponent and starts it. Show hands over the stage
 * before the layer is pushed, because OnEnabled fills the labels from it and stops at once without
 * one. The chosen ball count and format live in the layer's fields; the setters mark the choice on
 * screen, and OnPlay reads the fields when it builds the match parameters. The price in energy
 * comes from one method, both for the label and for the check before the match.
 */
#include "screens/career/PracticePlayerLayer.h"

#include "ai/PoolAIPlayers.h"
#include "career/PlayerCareerStages.h"
#include "career/StageParams.h"
#include "display/PoolGameScreen.h"
#include "economy/EnergyManager.h"
#include "engine/core/Operations.h"
#include "people/AvatarDisplay.h"
#include "screens/energy/EnergyDialog.h"
#include "table/MenuSceneController.h"
#include "ui/navigation/NavigationManager.h"
#include "ui/style/UIStyledItem.h"
#include "ui/tools/UITools.h"

#include <algorithm>

DESCRIBED(PracticePlayerLayer)

namespace {
constexpr int snookerTable = 1;
}

void PracticePlayerLayer::ListOperations(OperationList& list) {
    list.Add("SetBallCount", &PracticePlayerLayer::SetBallCount);
    list.Add("SetClassic", &PracticePlayerLayer::SetClassic);
    list.Add("SetShootOut", &PracticePlayerLayer::SetShootOut);
    list.Add("OnPlay", &PracticePlayerLayer::OnPlay);
    list.Add("OnMenu", &PracticePlayerLayer::OnMenu);
}

void PracticePlayerLayer::Show(std::shared_ptr<StageDefinition> stage) {
    auto* screen = NavigationManager::instance()->GetObject<PracticePlayerLayer>();
    if (!screen) return;
    screen->stage = std::move(stage);
    NavigationManager::instance()->Push(screen, true);
}

void PracticePlayerLayer::OnEnabled() {
    if (!stage) return;
    // Without such an opponent, avatar, name and age are left as they were, and the rest is still
    // filled in.
    const CareerOpponentPlayer* opponent =
        PlayerCareerStages::instance()->GetPlayer(stage->gameParams.opponent);
    if (opponent) {
        if (avatar) avatar->Show(opponent->avatarName);
        UITools::ChangeText(playerNameLabel, opponent->fullName);
        Loc::ChangeText(ageLabel, Loc::Format("age: {0}", opponent->age).ToSentence());
    }
    if (const PlayerDefinition* player = PoolAIPlayers::instance()->GetPlayer(stage->gameParams.aiPlayer))
        Loc::ChangeText(playerTypeLabel, L10N(player->playerType));
    // The index counts from 0, so with a count of 3 and five stars, 0 to 2 become active and 3 and
    // 4 do not. A count of 0 leaves none active.
    for (size_t i = 0; i < stars.size(); i++)
        UITools::ChangeStyle(stars[i], static_cast<int>(i) < stage->gameParams.playerStarsCount
                                           ? "Star.Active"
                                           : "Star.NotActive");
    Loc::ChangeText(descriptionLabel, stage->L10NDescription());
    const auto needed = EnergyNeeded();
    const bool isFree = EnergyManager::instance()->isFreeEnergy();
    UITools::SetActive(energy, !isFree);
    UITools::ChangeText(energyLabel, needed.endEnergy);
    UITools::SetActive(lessLabel, !isFree && needed.reductionPercent > 0);
    Loc::ChangeText(lessLabel, needed.text);
    // Both setters run again with the values already held, so that the marks and the balls on the
    // table agree with the fields each time the layer is enabled.
    SetBallCount(ballCount);
    SetFormat(format);
}

void PracticePlayerLayer::SetFormat(PoolGameParams::Format newFormat) {
    format = newFormat;
    for (const RulesDesc& choice : rulesList)
        UITools::SetActive(choice.chosen, choice.format == format);
}

PoolCueConfig::EnergyReduction PracticePlayerLayer::EnergyNeeded() const {
    // A stage that asks for 0 counts as 1 before the cue configuration works out the reduction.
    // The stage must be set.
    return PoolCueConfig::instance()->GetEnergyRequired(std::max(1, stage->realEnergyRequired()));
}

// They lie ready on the table behind.
void PracticePlayerLayer::SetBallCount(int count) {
    // Stored before the menu scene is looked for, so the choice reaches the match even when there
    // is no table to show it on.
    ballCount = count;
    for (const BallsDesc& choice : ballCountList)
        UITools::SetActive(choice.chosen, choice.ballsCount == count);
    MenuSceneController* menu = MenuSceneController::instance();
    if (!menu) return;
    // Arena and triangle are the same that OnPlay gives to the match, so the player sees the table
    // he will get.
    menu->SetUpStage(RulesName::SnookerRules, snookerTable, stage->realArenaIndex());
    menu->CreateBalls(PoolGameParams::RedsConfiguration::Triangle, snookerTable, count);
    menu->ShowPerspectiveCamera(MenuCameraPosition::StageMenu, true);
}

void PracticePlayerLayer::OnMenu() { NavigationManager::instance()->Pop(); }

// The match's start spends the energy.
void PracticePlayerLayer::OnPlay() {
    // Asks for the reduced amount, the same number that the label shows. If there is too little,
    // the energy dialog opens for this stage and no match is made.
    if (!EnergyManager::instance()->HasEnoughEnergy(static_cast<float>(EnergyNeeded().endEnergy)))
        return EnergyDialog::Show(EnergyDialog::CallerType::LevelScreen, &*stage);
    auto params = PoolGameParams::SnookerGameParams();
    params->rulesName = RulesName::SnookerRules;
    StageParams::SetPerson(*params);
    StageParams::SetFrame(*params);
    StageParams::SetOpponent(*params, stage->gameParams.opponent, stage->gameParams.aiPlayer);
    // The direct assignments follow the StageParams helpers, so they have the last word on the
    // fields set here.
    params->redsConfiguration = PoolGameParams::RedsConfiguration::Triangle;
    params->numBalls = ballCount;
    params->format = format;
    params->startingPlayer = 1;
    params->stageInterface = stage;
    params->canInterruptPlayerBreak = false;
    params->canUseShear = true;
    params->arenaIndex = stage->realArenaIndex();
    PoolGameScreen::Open(params);
}
