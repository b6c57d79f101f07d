#pragma once

#include "engine/core/Component.h"
#include "engine/data/Fields.h"

#include <functional>
#include <vector>

class Panel;
class UIRotateFromToAnimation;
class Widget;

// Turns its sprite clockwise in steps, like the hand of a clock.
class ClickAroundAxis : public Component {
public:
    float intervalDegree = 90;
    float speed = 1;            // seconds for a whole turn
    float intervalDelay = 0.5f; // of game time, between two steps
    Ref<UIRotateFromToAnimation> rotationAnimation;

    FIELDS(ClickAroundAxis, Component, intervalDegree, speed, intervalDelay, rotationAnimation)

private:
    void OnEnabled() override;
    Routine DoTurn();
};

// Tells when its widget scrolls into the window of a panel, and out of it.
class HiddableScrollingWidget : public Component {
public:
    Ref<Panel> panel;
    std::vector<std::function<void(bool isVisible)>> visibilityCallbacks;

    bool IsWidgetVisible() const; // edges that touch count
    void UpdateCallbacks();

    FIELDS(HiddableScrollingWidget, Component, panel)

private:
    void OnEnabled() override { wasVisible = false; }
    void OnFrame(float) override { UpdateCallbacks(); }
    bool wasVisible = false;
};
