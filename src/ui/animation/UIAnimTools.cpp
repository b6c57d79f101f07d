/*
 * Builds routines that carry a fill, scale, position, alpha or number over time. Each ends up in
 * Carry, which adds up the time steps, passes the curved part to one callback and calls another
 * once at the end. Counting labels go through Count, which turns the part into a whole number
 * first. The callbacks hold copies of their arguments, because the routine outlives the call that
 * made it.
 */
#include "ui/animation/UIAnimTools.h"

#include "engine/core/GameClock.h"
#include "engine/core/Noise.h"
#include "foundation/core/KoruFormat.h"
#include "foundation/core/RealTime.h"
#include "ui/tools/UITools.h"

namespace {

using TimeStep = float (*)();
float RealStep() { return RealTime::deltaTime(); }
float GameStep() { return GameClock::Current().Delta(); }

// What all have in common: the first frame is one step in, the end comes in the frame after the time has
// passed.
Routine Carry(TimeStep step, float duration, Curve curve, std::function<void(float part)> show,
              std::function<void()> showEnd, float speed = 1) {
    // With a duration of 0.1 and steps of 0.04 the curve is asked for 0.4, 0.8 and 1.2, so it must
    // cope with a part above 1. A duration of 0 skips the loop and goes straight to the end.
    for (float elapsed = 0; elapsed < duration; co_await NextFrame{}) {
        elapsed += step() * speed;
        show(curve(elapsed / duration));
    }
    showEnd();
}

// In double precision: a large balance must not jump while it counts.
int64_t Between(int64_t from, int64_t to, float t) {
    // Subtracting as doubles also keeps ends that lie far apart from overflowing. The cast drops
    // the fraction, so 0 to 10 at 0.55 gives 5, and the clamp keeps the number between its ends.
    return from + static_cast<int64_t>((static_cast<double>(to) - static_cast<double>(from)) *
                                       static_cast<double>(Clamp01(t)));
}

using ShowNumber = std::function<void(int64_t number, bool isEnd)>;
Routine Count(TimeStep step, int64_t from, int64_t to, float duration, Curve curve, ShowNumber show,
              float speed = 1) {
    // The end shows `to` itself, not a computed number, so neither rounding nor the curve can
    // leave the label short of it.
    return Carry(
        step, duration, std::move(curve), [=](float t) { show(Between(from, to, t), false); },
        [=] { show(to, true); }, speed);
}

ShowNumber ShowCurrency(Ref<Label> label, std::string pattern, bool skipShortNotation) {
    return [=](int64_t number, bool isEnd) {
        const bool isShort = !skipShortNotation || isEnd;
        UITools::ChangeText(
            label, Text::Format(pattern, isShort ? KoruFormat::FormatWinnings(number, 1'000'000, 1000)
                                                 : std::to_string(number)));
    };
}

} // namespace

Routine UIAnimTools::DoFillFromTo(Ref<UISprite> sprite, float from, float to, float duration,
                                  Curve fillCurve) {
    return Carry(
        RealStep, duration, std::move(fillCurve),
        [=](float t) { UITools::SetFill(sprite, Lerp(from, to, t)); }, [=] { UITools::SetFill(sprite, to); });
}

Routine UIAnimTools::DoScaleFromTo(Ref<Widget> widget, Vector3 from, Vector3 to, float duration,
                                   Curve curve) {
    // Unclamped, so a curve may overshoot: from 1 to 2, a curve value of 1.1 gives 2.1. The widget
    // is tested at each step, as it may go while the routine runs.
    const auto show = [=](float t) {
        if (widget) widget->GetTransform().SetLocalScale(LerpUnclamped(from, to, t));
    };
    // show(1) goes round the curve, so the scale ends at `to` even if the curve ends elsewhere.
    return Carry(RealStep, duration, std::move(curve), show, [=] { show(1); });
}

Routine UIAnimTools::DoMoveFromTo(Ref<SceneObject> transform, Vector3 from, Vector3 to, float duration,
                                  Curve curve) {
    const auto show = [=](float t) {
        if (transform) transform->transform.SetLocalPosition(LerpUnclamped(from, to, t));
    };
    return Carry(RealStep, duration, std::move(curve), show, [=] { show(1); });
}

Routine UIAnimTools::DoFadeFromTo(Ref<Widget> widget, float from, float to, float duration) {
    return Carry(
        RealStep, duration, {}, [=](float t) { UITools::SetAlpha(widget, Lerp(from, to, t)); },
        [=] { UITools::SetAlpha(widget, to); });
}

Routine UIAnimTools::DoShakeAndScaleFromTo(Ref<SceneObject> transform, float from, float to, float amplitude,
                                           float speed, float duration) {
    const auto show = [=](float scale) {
        if (transform) transform->transform.SetLocalScale({scale, scale, 1});
    };
    // The noise is sampled along t, so the tremble runs smoothly, and a higher speed makes it
    // quicker. From 1 to 1.2 with amplitude 0.1, halfway with a noise of 0.5, the scale is 1.1 +
    // 0.05 = 1.15.
    return Carry(
        RealStep, duration, {},
        [=](float t) { show(Lerp(from, to, t) + amplitude * PerlinNoise(t * speed, 0)); },
        [=] { show(from); });
}

Routine UIAnimTools::DoFillLabelFromTo(Ref<Label> label, int64_t from, int64_t to, L10NString stringTemplate,
                                       float duration, Curve fillCurve) {
    return Count(RealStep, from, to, duration, std::move(fillCurve),
                 [=](int64_t number, bool) { Loc::ChangeText(label, Loc::Format(stringTemplate, number)); });
}

Routine UIAnimTools::DoFillCurrencyFromTo(Ref<Label> label, int64_t from, int64_t to,
                                          std::string stringTemplate, float duration, Curve fillCurve,
                                          float timeScale, bool skipShortNotation) {
    // timeScale multiplies each step, so 2 halves the time taken. It must be above 0, or the count
    // never reaches its end.
    return Count(RealStep, from, to, duration, std::move(fillCurve),
                 ShowCurrency(label, std::move(stringTemplate), skipShortNotation), timeScale);
}

Routine UIAnimTools::DoFillCurrencyLongFromToScaledTime(Ref<Label> label, int64_t from, int64_t to,
                                                        std::string stringTemplate, float duration,
                                                        Curve fillCurve) {
    return Count(GameStep, from, to, duration, std::move(fillCurve), [=](int64_t number, bool) {
        UITools::ChangeText(label, Text::Format(stringTemplate, KoruFormat::FormatPriceLong(number)));
    });
}

Routine UIAnimTools::DoWaitRealTime(float duration) {
    // With nothing to show, only the passing of time in Carry is left.
    return Carry(
        RealStep, duration, {}, [](float) {}, [] {});
}
Routine UIAnimTools::DoWaitScaledTime(float duration) {
    return Carry(
        GameStep, duration, {}, [](float) {}, [] {});
}
