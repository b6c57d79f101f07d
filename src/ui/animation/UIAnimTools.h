#pragma once

#include "engine/core/Curve.h"
#include "engine/core/Routine.h"
#include "foundation/localisation/L10NString.h"
#include "ui/widgets/UISprite.h"

#include <cstdint>

// Small routines for screens that animate from code: each carries one value from a start to an end. Start
// one, wait for it in a routine of your own, or add it to an EnumeratorsList. They run on real time; those
// that end in ScaledTime run on game time.
class UIAnimTools {
public:
    static Routine DoFillFromTo(Ref<UISprite> sprite, float from, float to, float duration,
                                Curve fillCurve = {});
    static Routine DoScaleFromTo(Ref<Widget> widget, Vector3 from, Vector3 to, float duration,
                                 Curve curve = {});
    static Routine DoMoveFromTo(Ref<SceneObject> transform, Vector3 from, Vector3 to, float duration,
                                Curve curve = {});
    static Routine DoFadeFromTo(Ref<Widget> widget, float from, float to, float duration);
    // Grows and trembles, as while something is poured in, then stands at `from` again.
    static Routine DoShakeAndScaleFromTo(Ref<SceneObject> transform, float from, float to, float amplitude,
                                         float speed, float duration);

    // Labels that count. The number takes the place of "{0}".
    static Routine DoFillLabelFromTo(Ref<Label> label, int64_t from, int64_t to, L10NString stringTemplate,
                                     float duration, Curve fillCurve = {});
    // Money in its short form, "25k". With skipShortNotation it counts in full, and only the end is short.
    static Routine DoFillCurrencyFromTo(Ref<Label> label, int64_t from, int64_t to,
                                        std::string stringTemplate, float duration, Curve fillCurve = {},
                                        float timeScale = 1, bool skipShortNotation = false);
    // "1,250,000"
    static Routine DoFillCurrencyLongFromToScaledTime(Ref<Label> label, int64_t from, int64_t to,
                                                      std::string stringTemplate, float duration,
                                                      Curve fillCurve = {});

    static Routine DoWaitRealTime(float duration);
    static Routine DoWaitScaledTime(float duration);
};
