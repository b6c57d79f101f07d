#pragma once

#include "base/Range.h"
#include "engine/core/Component.h"
#include "engine/core/Curve.h"
#include "engine/data/Fields.h"

// An element of a list of cards that grows and brightens towards the list's middle.
class ScalingButton : public Component {
public:
    enum class Side { Left, Right, Center };

    Ref<SceneObject> scrollWidget; // the middle; none: the origin of its own parent
    Curve curve;                   // over the distance
    FloatRange scaleRange, distanceRange;
    bool useAlpha = false;
    FloatRange alphaRange;
    bool separateLeftAndRight = false; // with their own ranges on the left
    FloatRange alphaRangeLeft, scaleRangeLeft, distanceRangeLeft;

    Side side() const;

    FIELDS(ScalingButton, Component, scrollWidget, curve, scaleRange, distanceRange, useAlpha, alphaRange,
           separateLeftAndRight, alphaRangeLeft, scaleRangeLeft, distanceRangeLeft)

private:
    void OnFrame(float seconds) override;
    float X() const;
};

// Names what the cue's page moves and scales when a card slides.
class TransformDisplacer : public Component {
public:
    Ref<SceneObject> transformToDisplace;
    FIELDS(TransformDisplacer, Component, transformToDisplace)
};
