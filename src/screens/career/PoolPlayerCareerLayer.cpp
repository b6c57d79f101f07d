#include "screens/career/PoolPlayerCareerLayer.h"

#include "career/PlayerCareerStages.h"
#include "cues/PoolCueDefinition.h"
#include "engine/core/Operations.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/SpringMover.h"
#include "foundation/switches/KoruTest.h"
#include "play/PoolStarter.h"
#include "screens/career/CareerDetailsScreen.h"
#include "screens/career/CareerLine.h"
#include "screens/career/MoreScreen.h"
#include "screens/career/PlayerCareerButton.h"
#include "screens/career/UICareerView3DController.h"
#include "screens/career/VariantCareerMainScreen.h"
#include "screens/menus/InitialGameFlow.h"
#include "screens/social/PassedFriends.h"
#include "social/FriendProfilesManager.h"
#include "table/MenuSceneController.h"
#include "ui/animation/UIAnimTools.h"
#include "ui/navigation/NavigationManager.h"
#include "ui/tools/UITools.h"

#include <algorithm>

DESCRIBED(PoolPlayerCareerLayer)

void PoolPlayerCareerLayer::ListOperations(OperationList& list) {
    list.Add("ShowMore", &PoolPlayerCareerLayer::ShowMore);
}

void PoolPlayerCareerLayer::ShowMore() { MoreScreen::Open(); }

void PoolPlayerCareerLayer::GoToCareer() {
    NavigationManager& screens = *NavigationManager::instance();
    const auto goTo = [&](const Component* career) {
        if (career) screens.GoToOrPush(&career->Owner());
    };
    if (KoruTest::isVariantCareer())
        goTo(screens.GetObject<VariantCareerMainScreen>());
    else
        goTo(screens.GetObject<PoolPlayerCareerLayer>());
}

void PoolPlayerCareerLayer::OnCreated() {
    eventDispatcher.AssignListener(this, &PoolPlayerCareerLayer::OnChallengesEvent);
    KoruNotificationCenter::instance()->AddEventDispatcher(eventDispatcher);
}

void PoolPlayerCareerLayer::OnEnabled() {
    if (auto* menu = MenuSceneController::instance()) menu->starter->DestroyCreatedObjects();
    HeaderTypeController::Show(HeaderTypeController::HeaderType::CoinsAndCash);
    profiles = FriendProfilesManager::instance()->onProfilesAvailable.Subscribe([this] {
        for (const auto& button : buttons)
            button->ShowFriends();
    });
    Init();
    Start(DoTellNews());
    InitialGameFlow::SelectGetNewCueBoxIfPossible(*this);
}

Routine PoolPlayerCareerLayer::DoTellNews() {
    co_await NextFrame{}; // this screen comes first
    PassedMessagesLayer::ShowNews();
}

void PoolPlayerCareerLayer::OnDisabled() {
    profiles = {};
    HeaderTypeController::Show(HeaderTypeController::HeaderType::None);
}

void PoolPlayerCareerLayer::OnFrame(float seconds) {
    FitToWidth();
    UILayer::OnFrame(seconds);
}

void PoolPlayerCareerLayer::OnChallengesEvent(const Analytics::ChallengesEvent& event) {
    using Type = Analytics::ChallengesEvent::EventType;
    const auto* stage = event.stage.As<StageDefinition>();
    if (!stage || event.eventType == Type::Start || event.eventType == Type::Failed) return;
    if (event.prevStars >= event.curStars) return;
    const auto& stages = *PlayerCareerStages::instance();
    for (const auto* list : {&stages.stages, &stages.optionalStages})
        for (const auto& each : *list)
            if (each.get() == stage)
                eventsToDisplay.push_back({each, event.prevStars, event.curStars,
                                           event.cueToApply.As<PoolCueDefinition>() != nullptr});
}

// ---- The map ----

bool PoolPlayerCareerLayer::IsFlat() const {
    return !view3D || PlayerCareer::instance()->progressDAO->isMapFlat;
}

void PoolPlayerCareerLayer::Init() {
    PlayerCareerStages& career = *PlayerCareerStages::instance();
    StopRoutines();
    UITools::SetActive(flatMap, IsFlat());
    UITools::SetActive(view3D, !IsFlat());
    if (IsFlat())
        InitFlatMap();
    else
        buttons = view3D->Init(career, [this](const auto& pressed) { OnStagePressed(pressed); });

    int stars = 0, all = 0;
    for (const StageGroupDefinition& group : career.stageGroups)
        if (!group.isLocked()) stars += group.starsCollected(), all += group.totalStars();
    UITools::ChangeText(starsLabel, std::to_string(stars) + " / " + std::to_string(all));

    const bool animates = CheckIfEventsNeedToBeAnimated();
    StageDefinition* chosen =
        details && details->Stage() && !animates ? details->Stage().get() : career.ActiveStage();
    if (const auto* button = GetButtonForStage(chosen)) {
        OnStagePressed(button->stage);
        if (!animates) CenterOn(*button);
    }
}

void PoolPlayerCareerLayer::InitFlatMap() {
    const PlayerCareerStages& career = *PlayerCareerStages::instance();
    buttons.clear();
    buttonPool.ClearPool(false);
    linePool.ClearPool(false);
    groupPool.ClearPool(false);
    for (const StageGroupDefinition& group : career.stageGroups)
        if (auto* line = groupPool.NextElement<StageGroupLine>()) {
            line->Owner().transform.SetLocalPosition(group.position);
            line->Init(group);
        }
    PlayerCareerButton* previous = nullptr;
    for (const auto* list : {&career.stages, &career.optionalStages})
        for (const auto& stage : *list)
            AddStage(stage, previous);
    buttonPool.HideUnused();
    linePool.HideUnused();
    groupPool.HideUnused();
}

void PoolPlayerCareerLayer::AddStage(const std::shared_ptr<StageDefinition>& stage,
                                     PlayerCareerButton*& previous) {
    if (stage->hidden) return;
    auto* button = buttonPool.NextElement<PlayerCareerButton>();
    if (!button) return;
    button->Owner().transform.SetLocalPosition(stage->position);
    button->Init(stage, stage->index, [this](const auto& pressed) { OnStagePressed(pressed); });
    buttons.push_back(button);
    const PlayerCareerButton* from = stage->isOptional ? GetButtonForStage(stage->prevStage.stage) : previous;
    button->prevButtonLine =
        from ? DrawLine(stage->isActive(), from->Owner(), button->Owner()) : Ref<CareerLine>();
    previous = button;
}

Ref<CareerLine> PoolPlayerCareerLayer::DrawLine(bool isActive, const SceneObject& from,
                                                const SceneObject& to) {
    auto* line = linePool.NextElement<CareerLine>();
    if (!line) return {};
    line->Init(from.transform.LocalPosition(), to.transform.LocalPosition(), isActive);
    return line;
}

// The whole width of the map beside the details, however wide the window is.
void PoolPlayerCareerLayer::FitToWidth() {
    if (buttons.empty() || !IsFlat()) return;
    float left = buttons.front()->stage->position.x, right = left;
    for (const auto& button : buttons) {
        left = std::min(left, button->stage->position.x);
        right = std::max(right, button->stage->position.x);
    }
    constexpr float margin = 70;
    const Panel& panel = scrollView->GetPanel();
    const float scale = std::clamp(panel.WindowSize().x / (right - left + 2 * margin), 0.6f, 1.1f);
    container->transform.SetLocalScale({scale, scale, 1});
    container->transform.SetLocalPosition({panel.WindowCenter().x - scale * (left + right) / 2, 0, 0});
}

void PoolPlayerCareerLayer::CenterOn(const PlayerCareerButton& button) {
    if (!IsFlat()) return view3D->CenterStage(*button.stage);
    Start(UITools::DoCenterOnScroll(&button.Owner(), scrollView, 5));
}

PlayerCareerButton* PoolPlayerCareerLayer::GetButtonForStage(const StageDefinition* stage) const {
    const auto found =
        std::ranges::find_if(buttons, [&](const auto& button) { return button->stage.get() == stage; });
    return found == buttons.end() ? nullptr : found->Get();
}

void PoolPlayerCareerLayer::OnStagePressed(const std::shared_ptr<StageDefinition>& stage) {
    for (const auto& button : buttons)
        button->SetSelected(button->stage == stage);
    if (details) details->Show(stage);
}

// ---- What the last matches have changed ----

// A result that belongs to a cue comes first, and the latest of its kind. Each is shown once.
bool PoolPlayerCareerLayer::CheckIfEventsNeedToBeAnimated() {
    if (eventsToDisplay.empty()) return false;
    const auto ofCue =
        std::find_if(eventsToDisplay.rbegin(), eventsToDisplay.rend(), [](auto& r) { return r.isOfCue; });
    const StageResult result = ofCue == eventsToDisplay.rend() ? eventsToDisplay.back() : *ofCue;
    eventsToDisplay.clear();
    const auto* button = GetButtonForStage(result.stage.get());
    if (!button) return false;
    CenterOn(*button);
    Start(DoAnimateStars(result));
    return true;
}

std::vector<PlayerCareerButton*> PoolPlayerCareerLayer::OpenedBy(const StageResult& result) const {
    std::vector<PlayerCareerButton*> opened;
    if (result.prevStars > 0 || result.stage->isOptional) return opened;
    for (const auto& button : buttons) {
        const StageDefinition& stage = *button->stage;
        const bool follows = stage.isOptional ? stage.prevStage.stage == result.stage.get()
                                              : stage.index == result.stage->index + 1;
        if (follows && stage.isActive()) opened.push_back(button.Get());
    }
    return opened;
}

Routine PoolPlayerCareerLayer::DoAnimateStars(StageResult result) {
    PlayerCareerButton* button = GetButtonForStage(result.stage.get());
    const auto opened = OpenedBy(result);
    for (PlayerCareerButton* next : opened) {
        if (next->prevButtonLine) next->prevButtonLine->Init(false);
        if (!IsFlat()) view3D->SetLit(*next->stage, false);
        next->SetLocked();
    }
    button->SetStarCount(0, result.prevStars);
    co_await button->PlayInAnimationAndWait();
    co_await button->AnimateShowStarsIncrease(result.prevStars, result.curStars);
    for (PlayerCareerButton* next : opened) {
        if (IsFlat())
            UITools::CenterWidgetOnScroll(next->Owner().Get<Widget>(), scrollView, 2);
        else
            view3D->CenterStage(*next->stage, 4);
        if (next == opened.front()) co_await UIAnimTools::DoWaitRealTime(delayBeforeNewButtonAnimation);
        if (next->prevButtonLine) next->prevButtonLine->Init(true);
        if (!IsFlat()) view3D->SetLit(*next->stage, true);
        next->Init(next->stage, next->index, [this](const auto& pressed) { OnStagePressed(pressed); });
        if (!next->stage->isOptional) OnStagePressed(next->stage);
        co_await next->PlayNewInAnimationAndWait();
    }
}
