/*
 * Holds small effects that advance a little in each frame and write the result straight to
 * colours, alpha, scale, shine or fill. Most keep their own time and start a new cycle or turn
 * back when it runs out. ThereAndBack gives the colour and size effects their rise and fall.
 */
#include "ui/animation/WidgetEffects.h"

#include "base/Range.h"
#include "engine/core/GameClock.h"
#include "ui/tools/UITools.h"

#include <algorithm>
#include <cmath>

DESCRIBED(ColorRotatorAnimation)
DESCRIBED(CrossFade)
DESCRIBED(MoveShine)
DESCRIBED(PresentTween)
DESCRIBED(BlinkWidget)
DESCRIBED(WaitingAnimation)

namespace {

// Up to 1 while t grows by 1, then back to 0.
float ThereAndBack(float t) { return 1 - std::fabs(1 - (t - 2 * std::floor(t / 2))); }

constexpr FloatRange presentRests{0.5f, 3}; // seconds

} // namespace

void ColorRotatorAnimation::OnEnabled() {
    currentTime = 0;
    // Draws the first colours at once, without waiting for a frame.
    OnFrame(0);
}

void ColorRotatorAnimation::OnFrame(float) {
    UITools::SetAlpha(Ref(&Owner()), Clamp01(currentTime / alphaInTime));
    const float phase = std::fmod(currentTime, cycleDuration) / cycleDuration;
    const auto count = static_cast<float>(spriteList.size());
    // Each sprite lags by its share of the list, so the colour travels along it. With four sprites
    // at phase 0.5, the first gets 1 and the third 2 * 0.5 - 2 / 4 = 0.5.
    for (size_t i = 0; i < spriteList.size(); i++)
        if (const Ref<UISprite>& sprite = spriteList[i])
            sprite->SetColor(Lerp(lowColor, hiColor,
                                  Clamp01(curve(ThereAndBack(2 * phase - static_cast<float>(i) / count)))));
    currentTime += GameClock::Current().RealDelta();
}

void CrossFade::OnFrame(float seconds) {
    if (!fadeIn || !fadeOut) return;
    // A new text is picked only as a fade cycle starts.
    if (time == 0 && !texts.empty() && changeTextLabel && fadeIn.Get() == changeTextLabel.Get())
        changeTextLabel->SetText(
            texts[static_cast<size_t>(Chance::Looks().Range(0, static_cast<int>(texts.size())))]);
    time += seconds;
    // Negative during the initial delay, which the clamps hold at 0. With a delay of 1 and a fade
    // of 0.5, a time of 1.25 leaves both at half.
    const float fades = (time - initialDelay) / crossFadeDuration;
    fadeIn->SetAlpha(Clamp01(fades));
    fadeOut->SetAlpha(1 - Clamp01(fades));
    if (fades <= delay + initialDelay + crossFadeDuration) return;
    // The one now visible fades out next, and time 0 allows a new text.
    std::swap(fadeIn, fadeOut);
    time = 0;
}

void MoveShine::OnFrame(float seconds) {
    if (!panel && panelList.empty()) return;
    state.time += seconds;
    state.cycleTime += seconds;
    // Keeps the division below from meeting 0.
    duraiton = std::max(0.01f, duraiton);
    float part = state.time / duraiton;
    // Holds the shine at its end during the delay after a pass.
    if (state.cycleTime < duraiton + delayAfterCycle) {
        part = Clamp01(part);
    } else if (part >= 1) {
        state.cycleTime = std::fmod(state.cycleTime, duraiton + delayAfterCycle);
        state.time = part = 0;
        state.cycle++;
        state.direction = -state.direction;
    }
    // The direction flips after each pass, so every second one runs from 1 to 0.
    if (mode == Mode::PingPong && state.direction <= 0) part = 1 - part;
    if (panel) panel->shinyOffset1 = part;
    for (const Ref<Panel>& each : panelList)
        if (each) each->shinyOffset1 = part;
}

void PresentTween::OnEnabled() {
    timer = 0;
    timeBetweenCycles = presentRests.Random(Chance::Looks());
}

void PresentTween::OnFrame(float seconds) {
    timer += seconds;
    // Starts the next cycle with a fresh random rest.
    if (timer >= timeBetweenCycles + tweenCycleTime) return OnEnabled();
    if (timer > tweenCycleTime) return;
    // The size peaks halfway: with a cycle of 1 second, 0.5 gives maxSize and 1 gives minSize
    // again.
    const float size = Lerp(minSize, maxSize, ThereAndBack(2 * timer / tweenCycleTime));
    GetTransform().SetLocalScale({size, size, size});
}

void BlinkWidget::OnStarted() {
    if (!widget) widget = Get<Widget>();
    OnFrame(0);
}

void BlinkWidget::OnFrame(float seconds) {
    if (!widget) return;
    time += seconds * direction / duration;
    // Turns round at either end, and the clamp below drops any overshoot.
    if (time >= 1) direction = -1;
    if (time <= 0) direction = 1;
    time = Clamp01(time);
    widget->SetAlpha(Lerp(startAlpha, endAplha, time));
}

void WaitingAnimation::OnFrame(float) {
    // Taken from the shared clock, so sprites of equal speed fill in step.
    UITools::SetFill(fillSprite, std::fmod(GameClock::Current().Time() * speed, 1.0f));
}
