#pragma once

#include "ui/animation/UIAnimationElement.h"

#include <vector>

// Plays its elements at once. It ends when none of them plays any more.
class UIParalelAnimation : public UIAnimationElement {
public:
    std::vector<Ref<UIAnimationElement>> elements; // their onEnd belongs to the group
    void CreateFromChildren();                     // one of each child that has any

    bool isPlaying() const override;
    void Play() override;
    void Stop() override;
    void SetToEndState() override;
    void SetToInitState() override;
    void SetTransformToChange(SceneObject* target) override;

    FIELDS(UIParalelAnimation, UIAnimationElement, elements)

private:
    void OnElementEnded();
    bool isStarting = false;
};

// Plays its elements one after another.
class UISerialAnimation : public UIAnimationElement {
public:
    std::vector<Ref<UIAnimationElement>> elements;

    void Play() override;
    void Stop() override; // the element that plays goes on to its own end

    FIELDS(UISerialAnimation, UIAnimationElement, elements)

private:
    Routine DoSerial();
};

// Does nothing for a while of game time, a frame at least.
class UIDelayAnimation : public UIAnimationElement {
public:
    float duration = 0;

    void Play() override;
    void Stop() override;

    FIELDS(UIDelayAnimation, UIAnimationElement, duration)

private:
    Routine DoWait();
};

// Puts its target somewhere, at once.
class UISetAnimation : public UIAnimationElement {
public:
    Vector3 position; // in its parent's space
    Ref<SceneObject> transformToChange;

    void Play() override;

    FIELDS(UISetAnimation, UIAnimationElement, position, transformToChange)
};
