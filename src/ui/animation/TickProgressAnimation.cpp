/*
 * Runs an endless routine while enabled, which moves a count of turns on by one tick, rests and
 * goes on from there. Fill, invert and pointer angle are all drawn from that count.
 */
#include "ui/animation/TickProgressAnimation.h"

#include "engine/core/GameClock.h"
#include "ui/tools/UITools.h"
#include "ui/widgets/UISprite.h"

#include <cmath>

DESCRIBED(TickProgressAnimation)

void TickProgressAnimation::OnEnabled() {
    UITools::SetActive(widgetToFill, true);
    UITools::SetActive(widgetToRotate, true);
    Start(Tick());
}

void TickProgressAnimation::OnDisabled() {
    StopRoutines();
    UITools::SetActive(widgetToFill, false);
    UITools::SetActive(widgetToRotate, false);
    UITools::SetFill(widgetToFill, 0);
}

void TickProgressAnimation::RenderVisualState(float turns) const {
    UITools::SetFill(widgetToFill, PingPong(turns, 1));
    // The flag changes with each whole turn: 1.25 turns give a fill of 0.75, no invert and the
    // pointer at -90 degrees.
    if (widgetToFill) widgetToFill->SetInvert(static_cast<int>(std::floor(turns)) % 2 == 0);
    if (widgetToRotate)
        widgetToRotate->GetTransform().SetLocalRotation(
            Quaternion::Euler({0, 0, -360 * (turns - std::floor(turns))}));
}

Routine TickProgressAnimation::Tick() {
    const float step = desiredAngleChange / 360;
    // Fill and invert repeat after two turns, so the start wraps at 2.
    for (float from = desiredStartAngle / 360;; from = std::fmod(from + step, 2.0f)) {
        for (float time = 0; time < desiredChangeTime; time += GameClock::Current().Delta()) {
            RenderVisualState(from + step * curve(time / desiredChangeTime));
            co_await NextFrame{};
        }
        RenderVisualState(from + step);
        co_await Seconds{delayInterval};
    }
}
