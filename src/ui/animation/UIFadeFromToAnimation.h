#pragma once

#include "engine/core/Easing.h"
#include "ui/animation/UIAnimationElement.h"

// Fades the widget or panel of its target, and with it all below. The start shows at once, before any delay.
class UIFadeFromToAnimation : public UIFromToAnimation {
public:
    float fadeFrom = 0, fadeTo = 0;
    bool useEasingFunction = false;
    Easing easingFunctionEnum = Easing::QuadIn;

    void SetToEndState() override { SetAlpha(AlphaAt(useCurve ? curve(1) : 1)); }
    void SetToInitState() override { SetAlpha(AlphaAt(useCurve ? curve(0) : 0)); }
    void SetDelay(float seconds) override { delay = seconds; }
    void SetDuration(float seconds) override { duration = seconds; }

    void SetAlpha(float alpha) const;

    FIELDS(UIFadeFromToAnimation, UIFromToAnimation, fadeFrom, fadeTo, useEasingFunction, easingFunctionEnum)

private:
    void Begin() override { SetAlpha(fadeFrom); }
    void Show(float part) override;
    void ShowEnd() override { SetToEndState(); }
    float AlphaAt(float t) const { return Lerp(fadeFrom, fadeTo, t); }
};
