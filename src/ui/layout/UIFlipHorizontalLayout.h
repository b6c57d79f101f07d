#pragma once

#include "engine/core/Component.h"
#include "engine/data/Fields.h"

class Widget;

// Mirrors what lies on its widget from left to right, so that one card serves both sides of a screen.
class UIFlipHorizontalLayout : public Component {
public:
    enum class Orientation { Left, Right };
    friend ENUM_NAMES(Orientation, Left, Right);
    Orientation orientation = Orientation::Left; // as it is laid out now

    void SetOrientation(Orientation wanted);

    FIELDS(UIFlipHorizontalLayout, Component, orientation)

private:
    void Mirror();
    static void FlipSprite(Widget& widget);
    static void FlipPivotPreserveChildPositions(Widget& widget);
};
