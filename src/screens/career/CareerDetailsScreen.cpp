#include "screens/career/CareerDetailsScreen.h"

#include "career/CareerLeaderboard.h"
#include "career/PlayerCareerStages.h"
#include "cues/PoolCueConfig.h"
#include "display/PoolGameScreen.h"
#include "economy/EnergyManager.h"
#include "engine/core/Operations.h"
#include "foundation/switches/KoruTest.h"
#include "people/AvatarDisplay.h"
#include "profile/KoruPlayerSettings.h"
#include "screens/career/LevelDialog.h"
#include "screens/career/PoolPlayerCareerLayer.h"
#include "screens/career/StageGoals.h"
#include "screens/energy/EnergyDialog.h"
#include "screens/goods/Purse.h"
#include "ui/navigation/BrisaDialog.h"
#include "ui/navigation/NavigationManager.h"
#include "ui/tools/UITools.h"

#include <algorithm>

DESCRIBED(CareerDetailsScreen)

namespace {

void Pop(bool) { NavigationManager::instance()->Pop(); }

} // namespace

SingleCurrencyPrice CareerDetailsScreen::EntryPrice(const StageDefinition& stage) {
    return {stage.gameParams.entryPrice, CurrencyType::coins};
}

void CareerDetailsScreen::ListOperations(OperationList& list) {
    list.Add("OnPlayButtonPressed", &CareerDetailsScreen::OnPlayButtonPressed);
    list.Add("OnElitePlayButtonPressed", &CareerDetailsScreen::OnElitePlayButtonPressed);
    list.Add("OnSuperElitePlayButtonPressed", &CareerDetailsScreen::OnSuperElitePlayButtonPressed);
    list.Add("ShowLeaderboard", &CareerDetailsScreen::ShowLeaderboard);
}

void CareerDetailsScreen::OnEnabled() {
    changes = PlayerCareer::instance()->scoreDAO.onChange.Subscribe([this] { Fill(); });
    Fill();
}

void CareerDetailsScreen::Show(std::shared_ptr<StageDefinition> newStage) {
    stage = std::move(newStage);
    Owner().SetActive(true);
    Fill();
}

void CareerDetailsScreen::Fill() {
    if (!stage) return;
    for (const Ref<Label>& title : titleLabel)
        Loc::ChangeText(title, stage->L10NStageName());
    Loc::ChangeText(subtitleLabel,
                    stage->description.empty() ? stage->L10NTagline() : stage->L10NDescription());
    const auto& score = stage->stageScore();
    for (int i = 0; i < static_cast<int>(stars.size()); i++)
        UITools::ChangeStyle(stars[static_cast<size_t>(i)], i < score.stars2  ? "Star.Active.Elite"
                                                            : i < score.stars ? "Star.Active"
                                                                              : "Star.NotActive");
    if (achievements)
        achievements->Init(stage->stageChallenges(), {}, PoolCueConfig::instance()->GetUsedCue());
    const BoxDescriptor* prize = stage->BoxForPassing();
    UITools::SetActive(box, prize);
    if (prize) {
        UITools::ChangeSprite(boxPicture, prize->spriteName);
        Loc::ChangeText(boxLabel, stage->OwesBox() ? L10N("It waits for a free place.")
                                                   : Loc::Format("Pass it for a {0}.", prize->L10NName()));
    }
    ShowLeader();
    ShowCosts();
    ShowWays();
}

// The harder ways stand beside the plain one, which makes room for them. Closed ones are dim.
void CareerDetailsScreen::ShowWays() {
    constexpr int whole = 376, round = 88;
    const bool canPlay = stage->isActive(), isByCue = KoruTest::isCueTypeAimType();
    const bool hasElite = canPlay && KoruTest::isEliteModeEnabled() && stage->hasEliteMode;
    const bool hasSuperElite = hasElite && stage->hasSuperEliteMode;
    UITools::SetActive(playButton, canPlay);
    UITools::SetActive(lockedNote, !canPlay);
    UITools::SetActive(eliteModeButton, hasElite);
    UITools::SetActive(superEliteModeButton, hasSuperElite);
    const auto dim = [](const Ref<SceneObject>& way, bool isOpen) {
        if (way) UITools::SetAlpha(way->Get<Widget>(), isOpen ? 1 : 0.45f);
    };
    dim(playButton, stage->isNormalModeEnabled() || isByCue);
    dim(eliteModeButton, stage->isEliteUnlocked() && !isByCue);
    dim(superEliteModeButton, stage->isSuperEliteUnlocked() && !isByCue);
    if (!playButton) return;
    playButton->Get<Widget>()->SetWidth(whole - round * (hasElite + hasSuperElite));
    playButton->Get<Widget>()->UpdateAnchors();
}

void CareerDetailsScreen::ShowLeaderboard() {
    if (stage && stage->isActive()) LevelDialog::Show(stage);
}

// Who sits at the other side; else whom to beat next: the one above the player, or himself at the top.
void CareerDetailsScreen::ShowLeader() {
    if (const auto* opponent = PlayerCareerStages::instance()->GetPlayer(stage->gameParams.opponent)) {
        UITools::SetActive(leader, true);
        if (leaderPicture) leaderPicture->Show(opponent->avatarName);
        return Loc::ChangeText(leaderLabel,
                               Loc::Format("[FFC45C]{0}:[-] {1}", opponent->fullName, L10N(opponent->says)));
    }
    const auto board = stage->GetLeaderboard();
    const auto* above = board->GetClosestPlayerToHuman();
    const bool isPlayed = board->activePlayerEntry().points() > 0;
    UITools::SetActive(leader, above || isPlayed);
    const auto& shown = above ? *above : board->activePlayerEntry();
    if (leaderPicture)
        leaderPicture->ShowUrlOrSprite(shown.textureUrl, above ? shown.pictureName : "portrait-you");
    Loc::ChangeText(leaderLabel, above ? Loc::Format("{0} has [FFC45C]{1}[-]", shown.name, shown.amount())
                                       : Loc::Format("You lead with [FFC45C]{0}[-]", shown.amount()));
}

void CareerDetailsScreen::ShowCosts() {
    const int needed = stage->realEnergyRequired();
    const int points = PoolCueConfig::instance()->GetEnergyRequired(needed).endEnergy;
    UITools::SetActive(energy, needed > 0 && !EnergyManager::instance()->isFreeEnergy());
    UITools::ChangeText(energyLabels, std::to_string(points));
    const SingleCurrencyPrice price = EntryPrice(*stage);
    UITools::SetActive(entryPriceLabels, !price.isFree());
    UITools::ChangeText(entryPriceLabels, price.ToPriceString());
}

// ---- Playing ----

void CareerDetailsScreen::OnPlayButtonPressed() {
    if (!stage || !stage->isActive()) return;
    if (!stage->isNormalModeEnabled()) {
        BrisaDialog::instance()->ShowYesNo(L10N("press elite mode first!").ToTitle(),
                                           L10N("Pass in elite mode First!"), L10N("play elite").ToTitle(),
                                           L10N("ok").ToTitle(), [this](bool isYes) {
                                               Pop(isYes);
                                               if (isYes) OnElitePlayButtonPressed();
                                           });
        return;
    }
    const PoolCueDefinition* cue = PoolCueConfig::instance()->GetUsedCue();
    const bool isByCard = KoruTest::isCueTypeAimType() && cue;
    const auto rarity = isByCard ? cue->cardDefinition.type : CollectableCardType::Normal;
    DoStartPlay(rarity != CollectableCardType::Normal, rarity == CollectableCardType::Epic);
}

void CareerDetailsScreen::OnElitePlayButtonPressed() {
    if (stage->isEliteUnlocked()) return DoStartPlay(true, false);
    BrisaDialog::instance()->Tell(
        L10N("elite mode locked!").ToTitle(),
        Loc::Format("Collect {0:star_amount} {1:star_name} at this level to unlock elite "
                    "mode. Elite mode gives you no guidelines!",
                    stage->numStarsToUnlockEliteMode, "(Star)"));
}

void CareerDetailsScreen::OnSuperElitePlayButtonPressed() {
    if (stage->isSuperEliteUnlocked()) return DoStartPlay(true, true);
    BrisaDialog::instance()->Tell(
        L10N("super elite mode locked!").ToTitle(),
        Loc::Format("Collect {0:star_amount} {1:star_name} in Elite mode at this level to "
                    "unlock Super Elite mode!",
                    stage->numStarsToUnlockSuperEliteMode, "(EStar)"));
}

void CareerDetailsScreen::DoStartPlay(bool isEliteMode, bool isSuperEliteMode) {
    if (PayEntry(*stage)) StartPlayWithoutShowingWithStage(*stage, isEliteMode, isSuperEliteMode);
}

// Both are checked before anything is taken. The match's start spends the energy.
bool CareerDetailsScreen::PayEntry(StageDefinition& stage) {
    const SingleCurrencyPrice price = EntryPrice(stage);
    const int energyNeeded =
        PoolCueConfig::instance()->GetEnergyRequired(std::max(1, stage.realEnergyRequired())).endEnergy;
    WalletManager& wallet = *KoruPlayerSettings::instance()->walletManager;
    if (!price.isFree() && !wallet.CanBuyItemWithPrice(price)) {
        ShowShopFor(price, [] {});
        return false;
    }
    if (!EnergyManager::instance()->HasEnoughEnergy(static_cast<float>(energyNeeded))) {
        EnergyDialog::Show(EnergyDialog::CallerType::LevelScreen, &stage);
        return false;
    }
    if (!price.isFree()) wallet.BuyItem(price);
    return true;
}

void CareerDetailsScreen::StartPlayWithoutShowingWithStage(StageDefinition& stage, bool isEliteMode,
                                                           bool isSuperEliteMode) {
    const auto params = stage.GetPoolGameParams();
    params->myType = PoolGameParams::Opponent::HumanPlayerExtendPos;
    params->canPlayerChangeFPS = true;
    const Challenge& challenge = *stage.GetChallenge();
    const bool isNew = PlayerCareer::instance()->FindStageScore(stage.stageId).stars == 0;
    params->showRecordedStrikes = challenge.shouldShowIntro() && (isNew || challenge.alwaysShowIntro);
    if (isEliteMode) {
        params->isEliteMode = true;
        params->aimingLineType = PoolGameParams::AimingType::CueControlled;
        params->isSuperEliteMode = isSuperEliteMode;
    }
    params->useTopView = KoruTest::preferTopView();
    params->preferLowFirstPersonView = KoruTest::preferLowFirstPersonView();
    PoolGameScreen::Open(params);
}

void CareerDetailsScreen::StartFirstStage() {
    PoolPlayerCareerLayer::GoToCareer();
    const auto& stages = PlayerCareerStages::instance()->stages;
    if (!stages.empty()) StartPlayWithoutShowingWithStage(*stages.front(), false, false);
}
