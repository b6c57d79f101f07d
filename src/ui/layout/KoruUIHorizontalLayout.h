#pragma once

#include "engine/core/Component.h"
#include "engine/data/Fields.h"

#include <vector>

class Widget;

// A row of equal places across a widget.
class KoruUIHorizontalLayout : public Component {
public:
    Ref<Widget> container;
    bool sorted = true;       // by name, as people sort
    bool hideInactive = true; // hidden children leave no gap
    int padding = 0;          // between the places
    bool keepOriginalWidth = false;

    void Layout();
    void LayoutTimes(int times); // now, and again in the frames that follow
    std::vector<Widget*> children() const;

    FIELDS(KoruUIHorizontalLayout, Component, container, sorted, hideInactive, padding, keepOriginalWidth)

private:
    void OnCreated() override;
    void OnEnabled() override { LayoutTimes(2); }
    void OnLateFrame(float seconds) override;
    void OnScreenResize();
    Routine DoLayout(int times);

    int laidWidth = -1; // of the container
};
