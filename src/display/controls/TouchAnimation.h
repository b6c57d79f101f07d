#pragma once

#include "play/display/TouchAnimation.h"
#include "ui/animation/ResetAnimations.h"

// Marks where a finger has touched the table.
class TouchAnimation : public Component, public MatchDisplay::TouchAnimation {
public:
    ResetAnimations animations;
    Ref<UIAnimationElement> inAnimation;
    FIELDS(TouchAnimation, Component, animations, inAnimation)

    void SetToWorldPosition(Vector3 place) override; // on the table
    void Show() override;

private:
    void OnDisabled() override { Owner().SetActive(false); }
    Routine DoAnimationAndHide();
};
