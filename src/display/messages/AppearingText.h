#pragma once

#include "play/display/AppearingText.h"
#include "ui/animation/UIAnimationElement.h"

class Label;
class Widget;

// A short text beside play: for some seconds, or until it is no longer true.
class AppearingText : public Component, public MatchDisplay::AppearingText {
public:
    Ref<Widget> mainBck; // fades
    Ref<Label> label;
    float inDuration = 0.5f, outDuration = 0.5f;
    Ref<UIAnimationElement> inAnimation, outAnimation; // of a text that stays
    FIELDS(AppearingText, Component, mainBck, label, inDuration, outDuration, inAnimation, outAnimation)

    void Show(const std::string& text, float seconds) override;
    void ShowPermanent(const std::string& text) override;
    void OnHide(); // lets a text that stays go
    void Hide() override;

private:
    void ShowText(const std::string& text);
    Routine DoShow(float seconds);
    Routine DoHide();
    bool canHide = false;
};
