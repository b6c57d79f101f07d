#pragma once

#include "ui/animation/UIAnimationElement.h"
#include "ui/navigation/UILayer.h"

#include <functional>
#include <string>
#include <vector>

struct CareerPoolAIPlayer;
class Label;
class UISprite;
class Widget;

// The opponent of earlier versions: a face, a name and a word before the match.
class OpponentAnimation : public UILayer {
public:
    Ref<UISprite> opponentAvatarSprite;
    Ref<Label> opponentNameLabel, speechBubbleLabel;
    Ref<Widget> speechBubble;
    std::vector<Ref<UIAnimationElement>> animations;
    FIELDS(OpponentAnimation, UILayer, opponentAvatarSprite, opponentNameLabel, speechBubbleLabel,
           speechBubble, animations)

    // Leaving the screen is the business of `onEnd`.
    static void Show(const CareerPoolAIPlayer& player, const std::string& introMessage,
                     std::function<void()> onEnd);
    void SkipAnimatons();
    void ListOperations(OperationList& list) override;

private:
    void Init(const CareerPoolAIPlayer& player, const std::string& introMessage, std::function<void()> onEnd);
    Routine DoPlay();
    std::function<void()> whenOver;
};
