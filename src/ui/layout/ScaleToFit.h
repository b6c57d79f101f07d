#pragma once

#include "engine/core/Component.h"
#include "engine/data/Fields.h"

class Panel;
class Widget;

// Scales its object, with all widgets below it, to a share of a panel's width, and centres it there. A few
// frames after it is shown it has found its size and rests until the screen changes.
class ScaleToFitHorizontally : public Component {
public:
    Ref<Panel> panel;                // none: the nearest above
    bool centerHorizontally = false; // without it nothing is changed
    float horizontalSpace = 0.9f;
    bool schrinkOnly = false;
    float rightPercent = 0.5f; // where its middle stands: 1 is the left end

    void OnScreenResize() { Fit(); }

    FIELDS(ScaleToFitHorizontally, Component, panel, centerHorizontally, horizontalSpace, schrinkOnly,
           rightPercent)

private:
    void OnCreated() override;
    void OnEnabled() override { timesScaled = 0; }
    void OnFrame(float) override { Fit(); }
    void Fit();
    int timesScaled = 0;
};

// Likewise for the height. It goes on for as long as it is shown, unless the tries are limited.
class ScaleToFitInPanel : public Component {
public:
    Ref<Panel> panel;              // none: the nearest above
    bool centerVertically = false; // without it nothing is changed
    float verticalSpace = 0.9f;
    bool schrinkOnly = false;
    float bottomPercent = 0.5f; // where its middle stands: 1 is the bottom
    bool ignoreScale = false;   // only moves
    int maxTries = 0;           // 0: without a limit

    void OnScreenResize() { Fit(); }

    FIELDS(ScaleToFitInPanel, Component, panel, centerVertically, verticalSpace, schrinkOnly, bottomPercent,
           ignoreScale, maxTries)

private:
    void OnCreated() override;
    void OnEnabled() override { tries = 0; }
    void OnFrame(float) override { Fit(); }
    void Fit();
    int tries = 0;
};

// Stands a quarter of a panel's width to the left of where it was authored.
class FitGridInPanel : public Component {
public:
    Ref<Panel> panel;
    bool doCentre = false;

    FIELDS(FitGridInPanel, Component, panel, doCentre)

private:
    void OnEnabled() override;
    Vector3 initPosition;
    bool started = false;
};

// Keeps a thing in the room as large as a widget is wide.
class ScaleUI3DModel : public Component {
public:
    Ref<Widget> widget;
    Ref<SceneObject> scaleObject;
    float objectSizePercent = 0; // its scale for each unit of the width

    FIELDS(ScaleUI3DModel, Component, widget, scaleObject, objectSizePercent)

private:
    void OnFrame(float seconds) override;
};
