/*
 * Sets an element's scale, and its alpha if wanted, in each frame from its sideways distance to
 * the middle.
 */
#include "ui/widgets/ScalingButton.h"

#include "ui/tools/UITools.h"

#include <cmath>

DESCRIBED(ScalingButton)
DESCRIBED(TransformDisplacer)

float ScalingButton::X() const {
    return scrollWidget ? scrollWidget->transform.PointToLocal(GetTransform().Position()).x
                        : GetTransform().LocalPosition().x;
}

ScalingButton::Side ScalingButton::side() const {
    const float x = X();
    return x > 0 ? Side::Right : x < 0 ? Side::Left : Side::Center;
}

void ScalingButton::OnFrame(float) {
    const bool isLeft = separateLeftAndRight && side() == Side::Left;
    const FloatRange &distance = isLeft ? distanceRangeLeft : distanceRange,
                     &scale = isLeft ? scaleRangeLeft : scaleRange,
                     &alpha = isLeft ? alphaRangeLeft : alphaRange;
    // With distances from 0 to 200, an element at -50 asks the curve at 0.25. Exactly in the
    // middle, the common ranges count even when the sides are separate.
    const float part = curve(distance.InverseLerp(std::fabs(X())));
    const float size = scale.Lerp(part);
    GetTransform().SetLocalScale({size, size, 1});
    if (useAlpha) UITools::SetAlpha(&Owner(), alpha.Lerp(part));
}
