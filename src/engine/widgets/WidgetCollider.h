#pragma once

#include "base/Rect.h"
#include "engine/core/Component.h"
#include "engine/data/Fields.h"

// Lets pointers find an object: it is as large as the widget on the object, unless it has a size of its own.
// Without one, presses go through to what lies behind.
class WidgetCollider : public Component {
public:
    Vector2 center, size; // of its own; a size of 0 follows the widget
    float margin = 0;     // answers this far outside too, for small buttons

    Rect LocalRect() const;

    FIELDS(WidgetCollider, Component, center, size, margin)

protected:
    void OnEnabled() override;
    void OnDisabled() override;
};
