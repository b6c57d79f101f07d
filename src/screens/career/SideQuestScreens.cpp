#include "screens/career/SideQuestScreens.h"

#include "boxes/LootBoxesDB.h"
#include "boxes/LootShow.h"
#include "career/SideQuestDB.h"
#include "cues/PoolCueConfig.h"
#include "display/PoolGameScreen.h"
#include "economy/EnergyManager.h"
#include "engine/core/Operations.h"
#include "engine/widgets/InterfaceRoot.h"
#include "engine/widgets/ScrollView.h"
#include "play/stages/StageEnergy.h"
#include "screens/career/CareerLine.h"
#include "screens/energy/EnergyDialog.h"
#include "table/MenuSceneController.h"
#include "ui/navigation/BrisaDialog.h"
#include "ui/navigation/NavigationManager.h"
#include "ui/tools/UITools.h"
#include "ui/widgets/UIRemoteImage.h"

#include <algorithm>
#include <cmath>

DESCRIBED(SideQuestsEnterButton)
DESCRIBED(SideQuestScreenStageButton)
DESCRIBED(SideQuestScreen)
DESCRIBED(SideQuestsListScreenButton)
DESCRIBED(SideQuestsListScreen)

void SideQuestsEnterButton::OnEnabled() {
    const auto& quests = SideQuestDB::instance()->sideQuestsList;
    const auto toDo = std::ranges::count_if(quests, [](const auto& quest) {
        return !quest->isLocked() &&
               !std::ranges::all_of(quest->stagesList, [](const auto& page) { return page->isDone(); });
    });
    UITools::SetActive(badge, toDo > 0);
    UITools::ChangeText(countLabel, toDo);
}

// ---- A page ----

void SideQuestScreenStageButton::ListOperations(OperationList& list) {
    list.Add("Callback_OnClick", &SideQuestScreenStageButton::Callback_OnClick);
}

void SideQuestScreenStageButton::Init(SideQuestScreen& owner, std::shared_ptr<SideQuestStage> newStage) {
    screen = &owner;
    stage = std::move(newStage);
    const bool isBox = stage->isLootBoxStage();
    UITools::ChangeText(stageIndexLabel,
                        isBox ? std::string() : std::to_string(stage->indexOfStageWithoutLootBoxes() + 1));
    const BoxDescriptor* box =
        isBox ? LootBoxesDB::instance()->GetBox(stage->lootBoxParams.boxType) : nullptr;
    if (box) UITools::ChangeSprite(boxPicture, box->spriteName);
    Loc::ChangeText(stageNameLabel, box ? box->L10NName() : stage->GetL10NStageName());
    Loc::ChangeText(boxSeasonLabel, !box                    ? L10N("")
                                    : stage->isLootOpened() ? L10N("Opened")
                                                            : SeasonName(stage->lootBoxParams.season));
    UITools::SetActive(boxParts, isBox);
    UITools::SetActive(passedParts, stage->isDone());
    UITools::SetActive(activeParts, stage->isActiveStage());
    UITools::SetActive(lockedParts, stage->isLocked());
    const StageEnergy* energy = *StageEnergy::keeper;
    const int price = energy && !isBox && !stage->isLocked() ? energy->CostOf(*stage) : 0;
    UITools::SetActive(energyParts, price > 0);
    UITools::ChangeText(energyLabel, price);
    for (int i = 0; i < static_cast<int>(stars.size()); i++) {
        const auto& star = stars[static_cast<size_t>(i)];
        UITools::SetActive(Ref<Component>(star.Get()), !isBox && stage->isPassed());
        UITools::ChangeStyle(star, i < stage->stars() ? "Star.Active" : "Star.NotActive");
    }
}

void SideQuestScreenStageButton::Callback_OnClick() {
    if (!stage || !screen) return;
    if (stage->isLootBoxStage())
        screen->OpenBox(*stage);
    else if (!stage->isLocked())
        screen->PlayGame(*stage);
    else
        BrisaDialog::instance()->Tell(L10N("Locked"), L10N("Pass the stages before it first."));
}

// ---- A quest ----

void SideQuestScreen::Show(std::shared_ptr<SideQuest> quest) {
    sideQuest = std::move(quest);
    NavigationManager::instance()->Push(this, true);
}

void SideQuestScreen::OnEnabled() {
    MenuSceneController::ShowEmptyTable();
    const auto& all = SideQuestDB::instance()->sideQuestsList;
    if (!sideQuest && !all.empty()) sideQuest = all.back();
    if (sideQuest) Init();
}

void SideQuestScreen::Init() {
    UITools::ChangeText(titleLabel, sideQuest->displayName);
    UITools::ChangeText(subtitleLabel, sideQuest->subtitle);
    stageButtonPool.ClearPool(false);
    linePool.ClearPool(false);
    const float half = stageButtonPool.templateWidth() / 2;
    float x = -distanceBetweenButtons * static_cast<float>(sideQuest->stagesList.size() - 1) / 2;
    SceneObject* focus = nullptr;
    for (const auto& stage : sideQuest->stagesList) {
        auto* button = stageButtonPool.NextElement<SideQuestScreenStageButton>();
        if (!button) return;
        button->Owner().transform.SetLocalPosition({x, 0, 0});
        button->Init(*this, stage);
        if (stage->isActiveStage()) focus = &button->Owner();
        if (stage->index > 0)
            if (auto* line = linePool.NextElement<CareerLine>())
                line->Init({x - distanceBetweenButtons + half, 0, 0}, {x - half, 0, 0}, !stage->isLocked());
        x += distanceBetweenButtons;
    }
    stageButtonPool.HideUnused();
    linePool.HideUnused();
    if (!scrollView) return;
    const float width = distanceBetweenButtons * static_cast<float>(sideQuest->stagesList.size());
    const bool fits = InterfaceRoot::Current() && width <= InterfaceRoot::Current()->Width();
    scrollView->isDragEnabled = scrollView->returnsInside = !fits; // else they stay in the middle
    if (focus && !fits) Start(UITools::DoShowTop(focus, scrollView));
}

void SideQuestScreen::PlayGame(SideQuestStage& stage) {
    const int needed =
        PoolCueConfig::instance()->GetEnergyRequired(std::max(1, stage.GetEnergyCost())).endEnergy;
    if (!EnergyManager::instance()->HasEnoughEnergy(static_cast<float>(needed)))
        return EnergyDialog::Show(EnergyDialog::CallerType::OnlineEvents);
    const auto params = stage.GetPoolGameParams();
    params->showRecordedStrikes = !stage.GetChallenge()->tableStates.empty();
    PoolGameScreen::Open(params);
}

void SideQuestScreen::OpenBox(SideQuestStage& stage) {
    if (stage.isLocked())
        return BrisaDialog::instance()->Tell(L10N("Locked"),
                                             L10N("Unlock the box by playing previous levels"));
    if (const auto loot = stage.OpenLootBox()) {
        LootShow::Show(*loot);
        Init();
    }
}

// ---- The list ----

void SideQuestsListScreenButton::ListOperations(OperationList& list) {
    list.Add("ButtonCallback_OnClick", &SideQuestsListScreenButton::ButtonCallback_OnClick);
}

void SideQuestsListScreenButton::Init(std::shared_ptr<SideQuest> quest) {
    sideQuest = std::move(quest);
    const float done = sideQuest->completedProgress();
    UITools::ChangeText(nameLabel, sideQuest->displayName);
    UITools::ChangeText(subtitleLabel, sideQuest->subtitle);
    UITools::SetActive(Ref<Component>(picture.Get()), !sideQuest->imageUrl.empty());
    if (picture && !sideQuest->imageUrl.empty()) picture->Init(sideQuest->imageUrl);
    UITools::SetFill(progressFillSprite, done);
    Loc::ChangeText(progressLabel, Loc::Format("{0}% Complete", std::lround(done * 100)));
    UITools::SetActive(openParts, !sideQuest->isLocked());
    UITools::SetActive(lockContainer, sideQuest->isLocked());
    UITools::SetFill(lockProgressSprite, sideQuest->lockCondition.unlockProgress());
    Loc::ChangeText(lockDescriptionLabel, sideQuest->lockCondition.lockExplanation());
}

void SideQuestsListScreenButton::ButtonCallback_OnClick() {
    if (!sideQuest) return;
    if (sideQuest->isLocked())
        BrisaDialog::instance()->Tell(L10N("Challenge Locked"), sideQuest->lockCondition.lockExplanation());
    else if (auto* screen = NavigationManager::instance()->GetObject<SideQuestScreen>())
        screen->Show(sideQuest);
}

void SideQuestsListScreen::Open() { NavigationManager::Open<SideQuestsListScreen>(); }

void SideQuestsListScreen::OnEnabled() {
    MenuSceneController::ShowEmptyTable();
    buttonsPool.ClearPool(false);
    for (const auto& quest : SideQuestDB::instance()->sideQuestsList)
        if (auto* button = buttonsPool.NextElement<SideQuestsListScreenButton>()) button->Init(quest);
    buttonsPool.HideUnused();
}
