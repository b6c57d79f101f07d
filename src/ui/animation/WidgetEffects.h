#pragma once

#include "engine/core/Curve.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/Widget.h"

#include <string>
#include <vector>

class Label;
class UISprite;

// Small motions of widgets that go on for as long as their object is shown. Content places them; no code
// knows them. `picture pictures/Motions` shows them all.

// A wave of colour that runs along a row of sprites, as while something loads.
class ColorRotatorAnimation : public Component {
public:
    std::vector<Ref<UISprite>> spriteList;
    float cycleDuration = 1; // seconds of real time
    Curve curve;             // from the place in the wave to the colour
    Color lowColor, hiColor;
    float alphaInTime = 0.1f; // the widget on this object fades in so long
    FIELDS(ColorRotatorAnimation, Component, spriteList, cycleDuration, curve, lowColor, hiColor, alphaInTime)

private:
    void OnEnabled() override;
    void OnFrame(float seconds) override;

    float currentTime = 0;
};

// Two widgets take turns in the same place; a label among them says something else each time.
class CrossFade : public Component {
public:
    Ref<Widget> fadeIn, fadeOut;
    Ref<Label> changeTextLabel;
    std::vector<std::string> texts;
    float crossFadeDuration = 0.25f, initialDelay = 0.5f; // seconds
    float delay = 1;                                      // between two changes, in fades
    FIELDS(CrossFade, Component, fadeIn, fadeOut, changeTextLabel, texts, crossFadeDuration, initialDelay,
           delay)

private:
    void OnFrame(float seconds) override;

    float time = 0;
};

// A shine that crosses panels whose material knows one, rests and comes again.
class MoveShine : public Component {
public:
    enum class Mode { Repeat, PingPong };
    friend ENUM_NAMES(Mode, Repeat, PingPong);
    Ref<Panel> panel;
    std::vector<Ref<Panel>> panelList;
    float duraiton = 1, delayAfterCycle = 0; // seconds
    Mode mode = Mode::Repeat;
    FIELDS(MoveShine, Component, panel, panelList, duraiton, delayAfterCycle, mode)

private:
    void OnFrame(float seconds) override;

    struct State {
        float time = 0, cycleTime = 0;
        int cycle = 0;
        float direction = 1;
    } state;
};

// A present that swells now and then, as if something moved in it.
class PresentTween : public Component {
public:
    float minSize = 1, maxSize = 1.25f;
    float tweenCycleTime = 1; // seconds
    FIELDS(PresentTween, Component, minSize, maxSize, tweenCycleTime)

private:
    void OnEnabled() override;
    void OnFrame(float seconds) override;

    float timeBetweenCycles = 0, timer = 0;
};

class BlinkWidget : public Component {
public:
    Ref<Widget> widget; // none: the one on this object
    float startAlpha = 0.5f, endAplha = 1;
    float duration = 1; // seconds, one way
    FIELDS(BlinkWidget, Component, widget, startAlpha, endAplha, duration)

private:
    void OnStarted() override;
    void OnFrame(float seconds) override;

    float time = 0, direction = 1;
};

// A filled sprite that fills again and again.
class WaitingAnimation : public Component {
public:
    float speed = 0; // times a second
    Ref<UISprite> fillSprite;
    FIELDS(WaitingAnimation, Component, speed, fillSprite)

private:
    void OnFrame(float seconds) override;
};
