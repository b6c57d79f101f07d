/*
 * Sets the alpha of the target's widget, or of its panel if it has none, passing time through the
 * curve and then the easing.
 */
#include "ui/animation/UIFadeFromToAnimation.h"

#include "engine/widgets/Panel.h"
#include "engine/widgets/Widget.h"

DESCRIBED(UIFadeFromToAnimation)

void UIFadeFromToAnimation::SetAlpha(float alpha) const {
    Box* box = Target().Get<Widget>();
    if (!box) box = Target().Get<Panel>();
    if (box) box->SetAlpha(alpha);
}

void UIFadeFromToAnimation::Show(float t) {
    t = OnCurve(t);
    if (useEasingFunction) t = Ease(easingFunctionEnum, 0, 1, t);
    SetAlpha(AlphaAt(t));
}
