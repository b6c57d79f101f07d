#pragma once

#include "play/display/CentreGameMessage.h"
#include "ui/animation/ResetAnimations.h"

class Label;

// Two lines over the table for some seconds, however slowly the game runs meanwhile.
class CentreGameMessage : public Component, public MatchDisplay::CentreGameMessage {
public:
    ResetAnimations reset;
    Ref<UIAnimationElement> inAnimation, outAnimation;
    Ref<Label> mainLabel, sublabel;
    FIELDS(CentreGameMessage, Component, reset, inAnimation, outAnimation, mainLabel, sublabel)

    void Show(const std::string& mainText, const std::string& subtext, float seconds) override;
    void Hide() override;

private:
    Routine ShowText(float seconds);
};
