#pragma once

#include "play/display/NewsTicker.h"
#include "ui/animation/UIAnimationElement.h"

// A strip that slides in once and stays.
class NewsTicker : public Component, public MatchDisplay::NewsTicker {
public:
    Ref<UIAnimationElement> inAnimation;
    FIELDS(NewsTicker, Component, inAnimation)

    void ShowWithAnimationIfNotVisible() override;
    void Hide() override;
};
