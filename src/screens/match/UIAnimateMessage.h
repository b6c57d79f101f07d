#pragma once

#include "engine/animation/Sequence.h"
#include "play/MatchDisplay.h"

// A text in the middle of the screen, as a sequence of the screen shows it. It stays until it is hidden.
class UIAnimateMessage : public Component, public MatchDisplay::UIAnimateMessage {
public:
    Ref<Sequence> labelAnimationIn; // gets the text as "labelText"
    FIELDS(UIAnimateMessage, Component, labelAnimationIn)

    void ShowLabel(const std::string& text, Completion<> onComplete) override;
    void Hide() override { Owner().SetActive(false); }

private:
    Routine DoCinemaAnimation(Ref<Sequence> animation, Completion<> onComplete);
};
