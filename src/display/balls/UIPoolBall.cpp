/*
 * Dresses a small ball by its type and lets it appear in place or fly in from the table. Init sets
 * the look, while the animations work on animationContainer and leave the ball's own place alone.
 */
#include "display/balls/UIPoolBall.h"

#include "display/TableMarker.h"
#include "ui/animation/UIAnimTools.h"
#include "ui/tools/UITools.h"

DESCRIBED(UIPoolBall)

void UIPoolBall::Init(PoolBallType ballType, bool isBallActive) {
    const int number = static_cast<int>(ballType) - static_cast<int>(PoolBallType::PoolBall1) + 1;
    const bool hasNumber = number >= 1 && number <= 15;
    if (hasNumber) {
        UITools::SetActive(stripesContainer, number > 8);
        UITools::ChangeText(numberLabel, number);
        // Solids and stripes share eight sprites: 9 uses that of 1 and 15 that of 7, with the
        // stripes container telling them apart.
        UITools::ChangeSprite(ballColorSprite, "p_ball" + std::to_string((number - 1) % 8 + 1));
    } else if (ballType == PoolBallType::CueBall) {
        UITools::SetActive(stripesContainer, false);
        UITools::ClearText(numberLabel);
        UITools::ChangeSprite(ballColorSprite, "button_circle");
    }
    // Types without a number, other than the cue ball, keep their former sprite and stripes; they
    // lose the label and take the style.
    UITools::SetActive(numberLabel, hasNumber);
    (isBallActive ? ballActive : ballMissing).Apply();
}

void UIPoolBall::SetAlpha(float alpha) { UITools::SetAlpha(mainWidget, alpha); }

void UIPoolBall::StopAnimations() {
    UITools::StopAnimations(inAnimation);
    StopRoutines();
    UITools::ResetAlphaScalePos(animationContainer);
}

void UIPoolBall::StartAnimation() {
    StopAnimations();
    UITools::PlayAnimation(inAnimation);
}

void UIPoolBall::StartMoveInAnimation(Vector3 worldPosition, const Camera& mainCamera) {
    const Vector3 start =
        TableMarker::LocalPoint(*animationContainer, TableMarker::ScreenPoint(mainCamera, worldPosition));
    // Must come before the move is started, because it stops this component's routines and would
    // end the move as well.
    StartAnimation();
    Start(UIAnimTools::DoMoveFromTo(&animationContainer->Owner(), start, {}, moveInDuration, moveInCurve));
}
