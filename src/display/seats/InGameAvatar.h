#pragma once

#include "play/display/InGameAvatar.h"
#include "ui/animation/UIAnimationElement.h"

#include <vector>

class Label;
class UISprite;
class Widget;

// The opponent's picture in the corner, for matches without boards, and what he says.
class InGameAvatar : public Component, public MatchDisplay::InGameAvatar {
public:
    Ref<Widget> messageContainer;
    Ref<Label> messageLabel;
    Ref<UIAnimationElement> bubbleInAnimation, bubbleOutAnimation;
    std::vector<Ref<UIAnimationElement>> animations; // stopped before another bubble
    Ref<UISprite> avatarSprite;
    FIELDS(InGameAvatar, Component, messageContainer, messageLabel, bubbleInAnimation, bubbleOutAnimation,
           animations, avatarSprite)

    void Init(const std::string& spriteName) override;
    void SetActive(bool active) override { Owner().SetActive(active); }
    void ShowMessage(const std::string& message, float duration) override;
    void ShowBubble(float duration); // with the same words

private:
    void OnDisabled() override;
    Routine DoShowBubble(float duration);
};
