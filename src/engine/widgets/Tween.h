#pragma once

#include "base/Color.h"
#include "engine/core/Easing.h"
#include "engine/core/Event.h"
#include "engine/core/SceneObject.h"
#include "engine/data/Fields.h"

// Carries one value of its object from `from` to `to`, on real time, while it is switched on; at the end it
// switches itself off. One that content leaves on plays whenever its object is shown.
class Tween : public Component {
public:
    float duration = 0.2f, delay = 0;
    Easing easing = Easing::QuadOut;
    Event<> onFinished;

    void Restart(); // from the beginning
    void Stop() { SetOn(false); }

    FIELDS(Tween, Component, duration, delay, easing)

protected:
    virtual void Show(float part) = 0; // 0 to 1, a little beyond for some easings
    void OnEnabled() override { time = 0; }

private:
    void OnFrame(float seconds) override;
    float time = 0;
};

template<class Value> class ValueTween : public Tween {
public:
    Value from{}, to{};

    virtual Value Now() const = 0;
    virtual void Set(Value value) = 0; // writes it at once; a running tween goes on

protected:
    void Show(float part) override { Set(from + (to + from * -1.0f) * part); }
};

class AlphaTween : public ValueTween<float> {
public:
    float Now() const override;
    void Set(float value) override; // of the object's widget or panel
    FIELDS(AlphaTween, Tween, from, to)
};

class ColorTween : public ValueTween<Color> {
public:
    Color Now() const override;
    void Set(Color value) override;
    FIELDS(ColorTween, Tween, from, to)
};

class ScaleTween : public ValueTween<Vector3> {
public:
    Vector3 Now() const override;
    void Set(Vector3 value) override;
    FIELDS(ScaleTween, Tween, from, to)
};

class PositionTween : public ValueTween<Vector3> { // the local one
public:
    Vector3 Now() const override;
    void Set(Vector3 value) override;
    FIELDS(PositionTween, Tween, from, to)
};

// On the object's own tween of that kind, which is made when there is none: from the present value to
// another. No time at all sets it and stops.
template<class Kind, class Value> Kind& BeginTween(SceneObject& object, float duration, Value to) {
    Kind* tween = object.Get<Kind>();
    if (!tween) tween = &object.Add<Kind>([](Kind& made) { made.SetOn(false); });
    tween->from = tween->Now();
    tween->to = to;
    tween->duration = duration;
    tween->delay = 0;
    if (duration > 0) {
        tween->Restart();
    } else {
        tween->Set(to);
        tween->Stop();
    }
    return *tween;
}
