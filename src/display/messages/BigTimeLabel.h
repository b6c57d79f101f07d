#pragma once

#include "base/Range.h"
#include "play/display/BigTimeLabel.h"
#include "ui/animation/ResetAnimations.h"

class Label;

// The last seconds of a turn, one large figure after another, each larger and clearer than the one before.
class BigTimeLabel : public Component, public MatchDisplay::BigTimeLabel {
public:
    ResetAnimations reset; // before the next figure
    Ref<UIAnimationElement> timeLabelInAnimation;
    Ref<Label> timeLabel;
    float minTime = 6;         // seconds left when it begins
    std::vector<float> clicks; // the seconds that show a figure, unless all do
    bool alwaysShow = true;
    FloatRange scaleRange{0.6f, 2}, alphaRange{0.6f, 1};
    FIELDS(BigTimeLabel, Component, reset, timeLabelInAnimation, timeLabel, minTime, clicks, alwaysShow,
           scaleRange, alphaRange)

    void SetActive(bool active) override { Owner().SetActive(active); }
    void SetTimeRemaining(float seconds, float before) override;

private:
    void ShowFigure(float seconds, float whole);
};
