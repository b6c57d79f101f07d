#pragma once

#include "engine/data/Fields.h"
#include "ui/animation/UIAnimationElement.h"

#include <vector>

class Widget;

// Puts what a screen has animated back to where it was.
struct ResetAnimations {
    std::vector<Ref<Widget>> resetAlphaScale, resetAlphaScalePos;
    std::vector<Ref<UIAnimationElement>> animations; // stopped
    FIELDS(ResetAnimations, NoBase, resetAlphaScale, resetAlphaScalePos, animations)

    void Reset() const;
};
