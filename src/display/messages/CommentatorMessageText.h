/*
 * Shows a line of text for a given time, framed by animations that may each be missing; Hide ends
 * it at once.
 */
#pragma once

#include "play/display/CommentatorMessageText.h"
#include "ui/animation/UIAnimationElement.h"

class Label;

class CommentatorMessageText : public Component, public MatchDisplay::CommentatorMessageText {
public:
    Ref<Label> textLabel;
    Ref<UIAnimationElement> inAnimation, outAnimation;
    FIELDS(CommentatorMessageText, Component, textLabel, inAnimation, outAnimation)

    void ShowForAWhile(float duration, const std::string& text) override;
    void Hide() override;

private:
    Routine DoShow(float duration);
};
