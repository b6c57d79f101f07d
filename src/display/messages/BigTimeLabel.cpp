/*
 * Shows the last seconds of a turn as figures that grow with urgency, changing when a whole second
 * is crossed.
 */
#include "display/messages/BigTimeLabel.h"

#include "ui/tools/UITools.h"

#include <algorithm>
#include <cmath>

DESCRIBED(BigTimeLabel)

void BigTimeLabel::SetTimeRemaining(float seconds, float before) {
    SetActive(seconds <= minTime);
    if (seconds > minTime) return;
    if (before > minTime) reset.Reset();
    const float whole = std::floor(before);
    // From 5.02 to 4.98 the floors are 5 and 4: the figure shown is 4, but clicks is searched for
    // 5.
    if (std::floor(seconds) == whole) return;
    if (alwaysShow || std::ranges::count(clicks, whole) > 0)
        ShowFigure(seconds, whole);
    else
        UITools::ClearText(timeLabel);
}

void BigTimeLabel::ShowFigure(float seconds, float whole) {
    reset.Reset();
    // With minTime 6 and whole 3 this is 0.5, which gives scale 1.3 and alpha 0.8 by the default
    // ranges.
    const float urgency = InverseLerp(minTime, 0, whole);
    UITools::SetScale(timeLabel, scaleRange.Lerp(urgency));
    UITools::SetAlpha(timeLabel, alphaRange.Lerp(urgency));
    UITools::ChangeText(timeLabel, static_cast<int64_t>(std::floor(seconds)));
    UITools::PlayAnimation(timeLabelInAnimation);
}
