#pragma once

#include "display/messages/UIAnimatedScoreLabel.h"
#include "play/display/UIScoreLabelsControl.h"

class Widget;

// Lets the points of every pot fly to the score of whoever made them.
class UIScoreLabelsControl : public Component, public MatchDisplay::UIScoreLabelsControl {
public:
    Ref<UIAnimatedScoreLabel> scoreLabelTemplate; // the first one in use
    std::vector<Ref<Widget>> playerScores;        // where the flights end, by seat
    FIELDS(UIScoreLabelsControl, Component, scoreLabelTemplate, playerScores)

    void Show(const std::string& text, Vector3 place, int player, Completion<> onComplete) override;
    void StopAll() override;
    UIAnimatedScoreLabel& GetScoreLabel(); // one that is free

private:
    std::vector<Ref<UIAnimatedScoreLabel>> scoreLabels;
};
