#include "engine/widgets/ScrollView.h"

#include "engine/core/GameClock.h"
#include "engine/core/SceneObject.h"
#include "engine/widgets/InterfaceRoot.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/SpringMover.h"
#include "engine/widgets/Widget.h"

#include <algorithm>
#include <cmath>

DESCRIBED(ScrollView)
DESCRIBED(DragScrollView)

namespace {
constexpr float friction = 4.5f; // of the momentum, a second
constexpr float slowest = 20;    // units a second, from which it rests
constexpr float returnStrength = 13;
constexpr float resistance = 0.5f; // outside the bounds the content follows the finger by half
constexpr float velocityBlend = 0.4f;
} // namespace

void ScrollView::OnCreated() {
    panel = Get<Panel>();
    if (!panel) panel = &Owner().Add<Panel>();
    panel->HoldWindow();
    resizing = InterfaceRoot::OnResize().Subscribe([this] { FollowWindow(); });
}

Vector3 ScrollView::WindowBegin() const {
    const Rect window = panel->LocalRect();
    return GetTransform().LocalPosition() + Vector3{window.x, window.yMax(), 0};
}

// What stood at the left or upper edge stands there again.
void ScrollView::FollowWindow() {
    if (!returnsInside) return;
    if (!IsActive()) {
        isDragged = true;
        return;
    }
    Stop();
    if (begin) Move(OnAxes(WindowBegin() - *begin));
    ReturnInside(true);
}

// Hidden under a finger or on its way, it settles once it is shown again.
void ScrollView::OnDisabled() {
    isDragged |= velocity != Vector3{};
    isPressed = false;
    velocity = {};
}

Bounds ScrollView::ContentBounds() const { return Widget::BoundsBelow(Owner(), &GetTransform()); }

Vector3 ScrollView::OnAxes(Vector3 way) const {
    return {CanMoveHorizontally() ? way.x : 0, CanMoveVertically() ? way.y : 0, 0};
}

Vector3 ScrollView::WayInside() const {
    const Rect window = panel->LocalRect();
    const Vector2 soft = panel->clipping == Panel::Clipping::SoftClip ? panel->softness : Vector2{};
    const Bounds content = ContentBounds();
    if (content.Size() == Vector3{}) return {}; // rows that are still to come begin where they are put
    const float left = window.x + soft.x, right = window.xMax() - soft.x;
    const float bottom = window.y + soft.y, top = window.yMax() - soft.y;
    Vector3 way;
    if (content.Size().x <= right - left || content.min.x > left)
        way.x = left - content.min.x;
    else if (content.max.x < right)
        way.x = right - content.max.x;
    if (content.Size().y <= top - bottom || content.max.y < top)
        way.y = top - content.max.y;
    else if (content.min.y > bottom)
        way.y = bottom - content.min.y;
    return OnAxes(way);
}

void ScrollView::ReturnInside(bool immediately) {
    const Vector3 way = WayInside();
    if (way == Vector3{}) return;
    const Vector3 inside = GetTransform().LocalPosition() + way;
    if (immediately)
        GetTransform().SetLocalPosition(inside);
    else
        SpringMover::Begin(Owner(), inside, returnStrength);
}

void ScrollView::Stop() {
    velocity = {};
    if (SpringMover* spring = Get<SpringMover>()) spring->SetOn(false);
}

void ScrollView::Move(Vector3 way) { GetTransform().SetLocalPosition(GetTransform().LocalPosition() + way); }

void ScrollView::OnPress(bool pressed) {
    if (pressed) {
        Pointer::Current().click = Pointer::Touch::Click::BasedOnDelta;
        const SpringMover* spring = Get<SpringMover>();
        const bool isMoving = velocity.Magnitude() > slowest || (spring && spring->IsActive());
        if (isMoving) Pointer::Current().click = Pointer::Touch::Click::None; // the tap only stops the list
        Stop();
        isPressed = true;
        isDragged = false;
        touch = Pointer::Current().id;
        movedInFrame = {};
    } else if (isPressed && touch == Pointer::Current().id) {
        LetGo();
    }
}

void ScrollView::LetGo() {
    isPressed = false;
    if (std::exchange(isDragged, false)) onDragFinished();
    if (returnsInside && velocity.Magnitude() <= slowest) ReturnInside(false);
}

void ScrollView::OnDrag(Vector2 delta) {
    // A tap that rolls a little does not move the list.
    if (!isPressed || !isDragEnabled || touch != Pointer::Current().id || !Pointer::Current().hasLeft) return;
    if (!std::exchange(isDragged, true)) return;
    const float scale =
        std::max(0.001f, GetTransform().WorldScale().x / std::max(0.001f, GetTransform().LocalScale().x));
    Vector3 way = OnAxes(Vector3{delta.x, delta.y, 0} * (InterfaceRoot::UnitsPerPixel() / scale));
    const Vector3 back = WayInside();
    if (back.x * way.x < 0) way.x *= resistance;
    if (back.y * way.y < 0) way.y *= resistance;
    Move(way);
    movedInFrame += way;
}

void ScrollView::OnScroll(float wheel) {
    Stop();
    const float way = wheel * wheelStep;
    Move(CanMoveVertically() ? Vector3{0, -way, 0} : Vector3{way, 0, 0});
    if (returnsInside) ReturnInside(true);
}

void ScrollView::OnFrame(float) {
    begin = WindowBegin();
    const float seconds = GameClock::Current().RealDelta();
    if (seconds <= 0) return;
    const Pointer::Touch* finger = isPressed ? Pointer::Find(touch) : nullptr;
    if (isPressed && !(finger && finger->pressed)) LetGo(); // the row under it went: no release comes
    if (isPressed) {
        velocity = Lerp(velocity, movedInFrame / seconds, velocityBlend);
        movedInFrame = {};
        return;
    }
    if (isDragged) LetGo();
    if (velocity == Vector3{}) return;
    Move(velocity * seconds);
    velocity *= std::exp(-friction * seconds);
    const bool isOutside = returnsInside && !(WayInside() == Vector3{});
    if (!isOutside && velocity.Magnitude() > slowest) return;
    velocity = {};
    if (returnsInside) ReturnInside(false);
}

ScrollView* DragScrollView::Target() const { return scrollView ? scrollView.Get() : GetAbove<ScrollView>(); }

void DragScrollView::OnPress(bool pressed) {
    if (ScrollView* view = Target()) view->OnPress(pressed);
}
void DragScrollView::OnDrag(Vector2 delta) {
    if (ScrollView* view = Target()) view->OnDrag(delta);
}
void DragScrollView::OnScroll(float wheel) {
    if (ScrollView* view = Target()) view->OnScroll(wheel);
}
