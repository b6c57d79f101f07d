/*
 * Resets two lists of widgets first, then stops the listed animations.
 */
#include "ui/animation/ResetAnimations.h"

#include "ui/tools/UITools.h"

void ResetAnimations::Reset() const {
    UITools::ResetAlphaScale(resetAlphaScale);
    UITools::ResetAlphaScalePos(resetAlphaScalePos);
    UITools::StopAnimations(animations);
}
