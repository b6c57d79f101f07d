#pragma once

#include "engine/core/Component.h"
#include "engine/core/Event.h"
#include "engine/data/Fields.h"

class Widget;

// Another width for its widget where the interface is narrow, as on tablets.
class NarrowWidth : public Component {
public:
    int width = 0;
    FIELDS(NarrowWidth, Component, width)

private:
    void OnCreated() override;
    void OnEnabled() override { Fit(); }
    void Fit();

    Ref<Widget> widget;
    int usualWidth = 0;
    Subscription resizing;
};
