#include "screens/career/UICareerView3DController.h"

#include "base/MathEx.h"
#include "engine/core/Application.h"
#include "engine/data/Copy.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "engine/widgets/InterfaceRoot.h"
#include "engine/widgets/Label.h"
#include "screens/career/CareerLine.h"
#include "screens/career/PlayerCareerButton.h"
#include "table/MenuSceneController.h"
#include "town/Career3DWorldPropsRenderer.h"
#include "town/StageLamp.h"
#include "ui/tools/UITools.h"
#include "ui/widgets/TapWidgets.h"

#include <algorithm>
#include <cmath>

DESCRIBED(UICareerView3DController)

namespace {

// What is left of a spring's way, or of a speed, after some milliseconds.
float Remaining(float strength, float seconds) {
    return std::pow(1 - strength * 0.001f, std::round(std::min(seconds, 1.0f) * 1000));
}

PlayerCareerButton* ButtonOf(const UICareerView3DController::Buttons& buttons, const StageDefinition* stage) {
    const auto found = std::ranges::find_if(buttons, [&](const auto& b) { return b->stage.get() == stage; });
    return found == buttons.end() ? nullptr : found->Get();
}

// Nothing far away shines through what stands at the top of the screen.
float ClearOfHeader(float y) { return Clamp01((InterfaceRoot::Current()->Height() / 2 - 96 - y) / 48); }

// The tabs at the bottom cut no name in two: it goes before it reaches them.
float ClearOfTabs(const SceneObject& name) {
    constexpr float fade = 16;
    const Ref<Label>& place = name.Get<StageGroupLine>()->otherLabel;
    const float below = place && place->IsActive() ? 84 : 42; // its last line ends there
    const float lowest = name.transform.Position().y - below * name.transform.LocalScale().y;
    const float tabs = 96 + Screen::Current().SafeArea().bottom - InterfaceRoot::Current()->Height() / 2;
    return Clamp01((lowest - tabs) / fade + 1);
}

// A name begins left of its place. It stays at the screen's edge until the place has gone, and goes with it.
float HoldAtEdge(SceneObject& name) {
    constexpr float before = 68, fade = 60;
    const float edge = Screen::Current().SafeArea().left + 16 - InterfaceRoot::Current()->Width() / 2;
    Vector3 place = name.transform.LocalPosition();
    const float room = before * name.transform.LocalScale().x, x = name.transform.Position().x;
    place.x += std::clamp(edge + room - x, 0.0f, room);
    name.transform.SetLocalPosition(place);
    return Clamp01((x - edge) / fade + 1);
}

} // namespace

// ---- What there is to see ----

Career3DWorld& UICareerView3DController::World() {
    if (!world_) world_ = Copy(*worldTemplate).GetBelow<Career3DWorld>();
    return *world_;
}

// The land takes the place of the hall.
void UICareerView3DController::OnEnabled() {
    if (auto* menu = MenuSceneController::instance()) {
        menu->SetCameraActive(false);
        menu->HideBackground();
    }
    World().SetWorldCameraActive(true);
    isPressed = false;
    momentum = 0;
}

void UICareerView3DController::OnDisabled() {
    if (world_) world_->SetWorldCameraActive(false);
    if (auto* menu = MenuSceneController::instance()) UITools::SetActive(menu->game, true);
}

UICareerView3DController::Buttons
UICareerView3DController::Init(PlayerCareerStages& stages,
                               std::function<void(const std::shared_ptr<StageDefinition>&)> onPressed) {
    shown = &stages;
    onStagePressed = std::move(onPressed);
    if (dragWidget)
        dragWidget->Init([this](bool isDown) { OnDragPress(isDown); }, [this](Vector2) { OnDrag(); });
    World().Init(stages);
    for (UIElementPool* pool : {&buttonPool, &groupPool, &linesPool})
        pool->ClearPool(false);
    buttons.clear();
    groupButtons.clear();
    lines.clear();
    for (const StageGroupDefinition& group : stages.stageGroups)
        if (auto* row = groupPool.NextElement<StageGroupLine>()) {
            row->Init(group);
            groupButtons.push_back(row);
        }
    for (const auto* list : {&stages.stages, &stages.optionalStages})
        for (const auto& stage : *list)
            if (!stage->hidden) AddStage(stage);
    for (UIElementPool* pool : {&buttonPool, &groupPool, &linesPool})
        pool->HideUnused();
    PlaceLamps();
    UpdatePositionsOfButtons();
    return buttons;
}

void UICareerView3DController::AddStage(const std::shared_ptr<StageDefinition>& stage) {
    auto* button = buttonPool.NextElement<PlayerCareerButton>();
    if (!button) return;
    button->Owner().SetIndex(0); // what is nearer covers what is farther away
    button->Init(stage, stage->index, onStagePressed);
    if (auto* drag = button->Get<UIDragView>())
        drag->Init([this](bool isDown) { OnDragPress(isDown); }, [this](Vector2) { OnDrag(); });
    const PlayerCareerButton* previous = stage->isOptional ? ButtonOf(buttons, stage->prevStage.stage)
                                         : buttons.empty() ? nullptr
                                                           : buttons.back().Get();
    buttons.push_back(button);
    if (!previous) return;
    AddLine(*previous, *button, stage->isActive());
    if (!lines.empty()) button->prevButtonLine = lines.back().line;
}

void UICareerView3DController::AddLine(const Component& from, const Component& to, bool isActive) {
    auto* line = linesPool.NextElement<CareerLine>();
    if (!line) return;
    line->Init(isActive);
    lines.push_back({line, &from.Owner(), &to.Owner()});
}

// None behind the last and the optional ones.
const StageDefinition* UICareerView3DController::StageAfter(const StageDefinition& stage) const {
    const auto next = static_cast<size_t>(stage.index) + 1;
    return !stage.isOptional && next < shown->stages.size() ? shown->stages[next].get() : nullptr;
}

void UICareerView3DController::PlaceLamps() {
    for (const auto& button : buttons) {
        const StageDefinition* stage = button->stage.get();
        auto lamp = std::ranges::find(lamps, stage, &Lamp::stage);
        if (lamp == lamps.end()) {
            auto* light = Copy(*lampTemplate, &World().Owner()).Get<StageLamp>();
            // On the side away from where the way leads on, clear of the ball there.
            constexpr float across = 0.7f; // from one side of the ball to the other
            const StageDefinition* next = StageAfter(*stage);
            const bool isOnLeft = next && next->positionWorld.x > stage->positionWorld.x;
            const Vector3 place = stage->positionWorld + Vector3{isOnLeft ? 0 : across, 0, 0};
            light->GetTransform().SetLocalPosition(place);
            lamp = lamps.insert(lamps.end(), {stage, light});
        }
        lamp->light->SetLit(stage->isActive(), true);
    }
}

void UICareerView3DController::SetLit(const StageDefinition& stage, bool isLit) {
    const auto lamp = std::ranges::find(lamps, &stage, &Lamp::stage);
    if (lamp != lamps.end()) lamp->light->SetLit(isLit, !isLit);
}

// ---- Widgets over their places ----

void UICareerView3DController::UpdatePositionsOfButtons() {
    const AABBBounds seen = World().WorldCameraBoundsOnGround(), visible = seen.Scale(1.1f);
    for (size_t i = 0; i < groupButtons.size(); i++) {
        SceneObject& name = groupButtons[i]->Owner();
        UpdateUITransformIn3DSpace(name, World().PositionInWorldSpace(shown->stageGroups[i].positionWorld),
                                   visible);
        // Too far away to be read, it is not there; before that it keeps its size.
        const float size = name.transform.LocalScale().x, scale = std::max(1.0f, size);
        name.transform.SetLocalScale({scale, scale, 1});
        constexpr float above = 34; // its first line begins there
        Widget* widget = name.Get<Widget>();
        const float highest = name.transform.Position().y + above * scale + 14;
        widget->SetAlpha(Clamp01(10 * size - 8) * HoldAtEdge(name) *
                         std::min(ClearOfHeader(highest), ClearOfTabs(name)));
    }
    for (const auto& button : buttons)
        UpdateUITransformIn3DSpace(button->Owner(),
                                   World().PositionInWorldSpace(button->stage->positionWorld), visible);
    for (const Line& line : lines) {
        const bool isSeen = line.from->IsActiveSelf() || line.to->IsActiveSelf();
        UITools::SetActive(line.line, isSeen);
        if (!isSeen) continue;
        Widget* way = line.line->Owner().Get<Widget>();
        UITools::LineLocalSpace(way, line.from->transform.LocalPosition(), line.to->transform.LocalPosition(),
                                1500);
        UITools::SetAlpha(way, std::min(line.from->Get<Widget>()->Alpha(), line.to->Get<Widget>()->Alpha()));
    }
    for (const Lamp& lamp : lamps)
        UITools::SetActive(lamp.light, visible.Contains(lamp.light->GetTransform().Position()));
    World().propsRenderer->ApplyBounds(seen);
}

void UICareerView3DController::UpdateUITransformIn3DSpace(SceneObject& widget, Vector3 worldPosition,
                                                          const AABBBounds& visible) {
    const Camera& eye = *World().mainCamera;
    Vector3 screen = eye.WorldToScreen(worldPosition);
    if (screen.z < 0) screen = {-screen.x, -screen.y, screen.z};
    const Vector3 at = InterfaceRoot::Current()->ScreenToWorld({screen.x, screen.y});
    const Vector3 place = widget.Parent()->transform.PointToLocal(at);
    widget.transform.SetLocalPosition({place.x, place.y, 0});
    const float depth = Dot(eye.GetTransform().Forward(), worldPosition - eye.GetTransform().Position());
    if (depth >= eye.view.nearPlane) {
        const float scale = Clamp(World().buttonScaleMult() / depth, 0.1f, 5.0f);
        widget.transform.SetLocalScale({scale, scale, 1});
    }
    widget.SetActive(visible.Contains(worldPosition));
    UITools::SetAlpha(widget.Get<Widget>(), ClearOfHeader(at.y));
}

// ---- The finger pulls the land ----

void UICareerView3DController::OnFrame(float) {
    if (!shown) return;
    World().FitToPicture();
    const auto seconds = static_cast<float>(Application::Current().clock.RealDelta());
    AdvanceSpringTowardsPosition(seconds);
    UpdatePressed(seconds);
    UpdatePositionsOfButtons();
}

void UICareerView3DController::OnDragPress(bool isDown) {
    const int touch = Pointer::Current().id;
    if (isDown || touch == finger) isPressed = isDown;
    if (!isDown) return RestrictWithinBounds();
    finger = touch;
    hasMoved = false;
    momentum = 0;
    spring.enabled = false;
    lastScreenPos = Pointer::Current().position;
}

void UICareerView3DController::OnDrag() {
    Pointer::Touch& touch = Pointer::Current();
    if (!isPressed || touch.id != finger) return;
    touch.click = Pointer::Touch::Click::BasedOnDelta;
    if (!hasMoved) startDragOffset = touch.totalDelta;
    hasMoved = true;
    const Vector2 screen = touch.position - startDragOffset;
    Vector3 way = World().WorldPositionOnGroundFromScreenPosition(lastScreenPos) -
                  World().WorldPositionOnGroundFromScreenPosition(screen);
    way.y = 0;
    float step = World().ProgressDeltaForWorldDelta(way);
    momentum = Lerp(momentum, momentum + step * momentumAmount * 0.01f, 0.67f);
    if (!IsInside(World().PathProgress() + step)) {
        momentum *= 0.25f;
        step *= 0.25f;
    }
    World().MoveAlongPath(step);
    lastScreenPos = screen;
}

// What a drag has left goes on for a while.
void UICareerView3DController::UpdatePressed(float seconds) {
    constexpr float strength = 9;
    const float left = Remaining(strength, seconds);
    const float step = momentum * (left - 1) / std::log(1 - strength * 0.001f) * 0.06f;
    const bool isMoving = !isPressed && std::fabs(momentum) > 0.0001f;
    momentum = isPressed || isMoving ? momentum * left : 0;
    if (!isMoving) return;
    World().MoveAlongPath(step);
    RestrictWithinBounds();
}

void UICareerView3DController::CenterStage(const StageDefinition& stage, float strength) {
    Begin(World().PathPointClosestToWorldPosition(World().PositionInWorldSpace(stage.positionWorld)),
          strength);
}

void UICareerView3DController::Begin(float target, float strength) {
    momentum = 0;
    spring = {target, strength, std::max(std::fabs(target - World().PathProgress()) * 0.005f, 0.00001f),
              true};
}

void UICareerView3DController::RestrictWithinBounds() {
    const float progress = World().PathProgress();
    if (!IsInside(progress)) Begin(Clamp(progress, 0.0f, World().LastProgress()), 13);
}

void UICareerView3DController::AdvanceSpringTowardsPosition(float seconds) {
    if (!spring.enabled) return;
    float progress = Lerp(spring.target, World().PathProgress(), Remaining(spring.strength, seconds));
    if (std::fabs(progress - spring.target) <= spring.threshold) {
        spring.enabled = false;
        progress = spring.target;
    }
    World().SetProgress(progress);
}
