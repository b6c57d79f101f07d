/*
 * Keeps a value from 0 to 1 in step with a thumb and a fill. A press or drag turns the finger's
 * place on the track into a value, and SetValue rounds it, moves the parts and then tells
 * listeners and bound operations.
 */
#include "engine/widgets/UISlider.h"

#include "engine/core/SceneObject.h"
#include "engine/widgets/InterfaceRoot.h"
#include "engine/widgets/Widget.h"

#include <cmath>

DESCRIBED(UISlider)

namespace {

void RunAll(const std::vector<OperationCall>& calls, const Component& caller) {
    // An operation may destroy the slider and the list with it; the reference then turns empty and
    // the loop ends.
    const Ref<const Component> self = &caller;
    for (size_t i = 0; self && i < calls.size(); i++)
        calls[i].Run(caller);
}

} // namespace

void UISlider::SetValue(float newValue) {
    newValue = Clamp01(newValue);
    // With 5 steps, 0.6 becomes 2.4, rounds to 2 and gives 0.5.
    if (steps > 1)
        newValue = std::round(newValue * static_cast<float>(steps - 1)) / static_cast<float>(steps - 1);
    // Also ends the circle when a listener sets the same value again.
    if (value == newValue) return;
    value = newValue;
    Place();
    changed(value);
    RunAll(onChange, *this);
}

// The thumb stays inside the track, the fill ends under its middle.
void UISlider::Place() {
    const Widget* track = HasOwner() ? Get<Widget>() : nullptr;
    if (!track) return;
    const Rect rect = track->LocalRect();
    const float half = thumb ? static_cast<float>(thumb->Width()) / 2 : 0;
    // On a track of 200 from 0 with a thumb of 20, the value 0.5 gives 10 + 180 * 0.5 = 100.
    const float x = rect.x + half + (rect.width - 2 * half) * value;
    if (thumb) {
        const Vector3 now = thumb->GetTransform().LocalPosition();
        // The thumb's pivot need not be its middle, so the distance between them is taken off.
        const float middle = thumb->LocalRect().Center().x;
        thumb->GetTransform().SetLocalPosition({x - middle, now.y, now.z});
    }
    if (fill) {
        fill->SetWidth(static_cast<int>(std::lround(x - rect.x)));
        fill->SetOn(value > 0 || thumb);
    }
}

void UISlider::FollowFinger() {
    const Widget* track = Get<Widget>();
    const InterfaceRoot* root = InterfaceRoot::Current();
    if (!track || !root) return;
    const Vector3 point = GetTransform().PointToLocal(root->ScreenToWorld(Pointer::Current().position));
    const Rect rect = track->LocalRect();
    const float half = thumb ? static_cast<float>(thumb->Width()) / 2 : 0;
    // The exact inverse of Place, so the thumb's middle comes to the finger.
    SetValue(InverseLerp(rect.x + half, rect.xMax() - half, point.x));
}

void UISlider::OnPress(bool pressed) {
    if (pressed) return FollowFinger();
    dragFinished();
    RunAll(onDragFinished, *this);
}

void UISlider::OnDrag(Vector2) { FollowFinger(); }
