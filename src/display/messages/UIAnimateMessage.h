#pragma once

#include "engine/animation/Sequence.h"
#include "play/display/UIAnimateMessage.h"
#include "ui/widgets/UISprite.h"

class Label;

// A text, a reward or a star in the middle of the screen, each with a sequence of the screen. It stays until
// it is hidden.
class UIAnimateMessage : public Component, public MatchDisplay::UIAnimateMessage {
public:
    Ref<Sequence> labelAnimationIn; // gets the text as "labelText"
    Ref<Sequence> inAnimation;      // of a reward; gets where its two parts begin
    Ref<Sequence> showStarWidget;
    Ref<UISprite> sprite;
    Ref<Label> scoreLabel;
    Ref<SceneObject> labelSprites, rewardSprites; // what belongs to a text, and to a reward
    Ref<Widget> starWidget;
    Ref<UISprite> starSprite;
    FIELDS(UIAnimateMessage, Component, labelAnimationIn, inAnimation, showStarWidget, sprite, scoreLabel,
           labelSprites, rewardSprites, starWidget, starSprite)

    void ShowLabel(const std::string& text, Completion<> onComplete) override;
    void ShowAnimation(const std::string& spriteName, int score, Completion<> onComplete) override;
    void ShowStar(bool isElite) override;
    void Hide() override { Owner().SetActive(false); }

private:
    enum class Look { Text, Reward, Star };
    void ShowOnly(Look look);
    void HideAll();
    void PlaceReward(const std::string& spriteName);
    void StartCinemaAnimation(const Ref<Sequence>& animation, Completion<> onComplete);
    Routine DoCinemaAnimation(Sequence& animation, Completion<> onComplete);
};
