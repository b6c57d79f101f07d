#include "display/messages/UIScoreCounter.h"

#include "base/MathEx.h"
#include "foundation/core/RealTime.h"
#include "ui/tools/UITools.h"

DESCRIBED(UIScoreCounter)

void UIScoreCounter::SetScore(int value) {
    score = currentScore = scoreAtStartOfAnim = value;
    time = duration;
    UITools::ChangeText(scoreLabel, value);
}

void UIScoreCounter::AnimateScore(int value) {
    if (value == score) return; // it is there, or on its way
    score = value;
    scoreAtStartOfAnim = currentScore;
    time = 0;
}

void UIScoreCounter::OnFrame(float) {
    if (time > duration) return;
    time += RealTime::deltaTime();
    const double way = Clamp01(time / duration);
    const int now = MathEx::RoundToInt(scoreAtStartOfAnim + way * (score - scoreAtStartOfAnim));
    if (now == currentScore) return;
    currentScore = now;
    UITools::ChangeText(scoreLabel, now);
}
