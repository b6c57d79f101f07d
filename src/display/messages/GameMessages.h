#pragma once

#include "play/display/GameMessages.h"
#include "ui/animation/ResetAnimations.h"
#include "ui/animation/UIAnimationElement.h"
#include "ui/style/UIStyledItem.h"

class Label;
class Widget;

// Whose turn it is, and what was wrong with the last shot. A new message takes the place of the one before,
// whose callbacks then never come.
class GameMessages : public Component, public MatchDisplay::GameMessages {
public:
    std::vector<Ref<Label>> titleLabel;
    Ref<Label> subtitleLabel;
    ResetAnimations resetable; // before each message
    Ref<UIAnimationElement> inAnimationGood, inAnimationBad, outAnimationGood, outAnimationBad;
    std::vector<Ref<Widget>> itemsToHide;
    UIStyledItem::StyleSet titleSubtitleStyle, titleStyle, foulStyle, goodStyle, badStyle;

    FIELDS(GameMessages, Component, titleLabel, subtitleLabel, resetable, inAnimationGood, inAnimationBad,
           outAnimationGood, outAnimationBad, itemsToHide, titleSubtitleStyle, titleStyle, foulStyle,
           goodStyle, badStyle)

    void Show(const std::string& title, const std::string& subtitle, const std::string& foul,
              Conotation conotation, float duration, Completion<> onShowComplete,
              Completion<> onComplete) override;
    void Hide() override;

private:
    void OnEnabled() override;
    Routine DoShow(float duration);
    Routine DoLeave();

    int messages = 0; // so far
    bool isBad = false;
    Completion<> onRead, onGone;
};
