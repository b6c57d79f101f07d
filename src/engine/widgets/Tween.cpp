/*
 * Advances tweens by real time and writes their eased part through Show, which the value tweens
 * turn into a colour, alpha, scale or position of their object.
 */
#include "engine/widgets/Tween.h"

#include "engine/core/GameClock.h"
#include "engine/core/SceneObject.h"
#include "engine/widgets/Widget.h"

#include <algorithm>

DESCRIBED(Tween)
DESCRIBED(AlphaTween)
DESCRIBED(ColorTween)
DESCRIBED(ScaleTween)
DESCRIBED(PositionTween)

void Tween::Restart() {
    SetOn(true);
    time = 0;
    // The beginning shows at once rather than a frame later; with a delay the object keeps its
    // look until that is over.
    if (delay <= 0) Show(Ease(easing, 0, 1, 0));
}

void Tween::OnFrame(float) {
    time += GameClock::Current().RealDelta();
    if (time < delay) return;
    // A duration of 0 ends in the first frame after the delay, without a division.
    const float part = duration > 0 ? std::min((time - delay) / duration, 1.0f) : 1;
    // The end is exactly 1, whatever the easing returns.
    Show(part < 1 ? Ease(easing, 0, 1, part) : 1);
    if (part < 1) return;
    // Switched off before the event, so that a listener can restart this tween and it stays on.
    SetOn(false);
    onFinished();
}

float AlphaTween::Now() const {
    const Box* box = Get<Box>();
    return box ? box->Alpha() : 1;
}
void AlphaTween::Set(float value) {
    if (Box* box = Get<Box>()) box->SetAlpha(value);
}

Color ColorTween::Now() const {
    const Widget* widget = Get<Widget>();
    return widget ? widget->GetColor() : Color{};
}
void ColorTween::Set(Color value) {
    if (Widget* widget = Get<Widget>()) widget->SetColor(value);
}

Vector3 ScaleTween::Now() const { return GetTransform().LocalScale(); }
void ScaleTween::Set(Vector3 value) { GetTransform().SetLocalScale(value); }

Vector3 PositionTween::Now() const { return GetTransform().LocalPosition(); }
void PositionTween::Set(Vector3 value) { GetTransform().SetLocalPosition(value); }
