#pragma once

#include "engine/core/Component.h"
#include "engine/data/Fields.h"
#include "play/display/UIScoreCounter.h"

class Label;

// A score that counts up to each new value, however slowly the game runs meanwhile.
class UIScoreCounter : public Component, public MatchDisplay::UIScoreCounter {
public:
    Ref<Label> scoreLabel;
    float duration = 1; // seconds
    FIELDS(UIScoreCounter, Component, scoreLabel, duration)

    void SetScore(int value) override; // at once
    void AnimateScore(int value) override;

private:
    void OnFrame(float seconds) override;
    int score = 0, currentScore = 0, scoreAtStartOfAnim = 0; // where it goes, what it shows
    float time = 1;                                          // since it began to count
};
