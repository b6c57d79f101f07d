#pragma once

#include "engine/core/Component.h"
#include "engine/data/Fields.h"

class UISprite;
class Widget;

// Darkens the whole screen but one widget, and rings that.
class Spotlight : public Component {
public:
    Ref<UISprite> hole, ring; // the dark parts around the hole are anchored to it
    float margin = 14;
    FIELDS(Spotlight, Component, hole, ring, margin)

    void Show(Widget& lit);
    void Hide();

private:
    void OnFrame(float) override { Follow(); }
    void Follow();
    Ref<Widget> target;
};
