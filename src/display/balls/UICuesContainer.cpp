/*
 * Shows a player's cue balls as a row of copies and animates the loss of one. Init must build the
 * row before the other calls can find a ball in it. SetNumActiveBalls shows the first so many, and
 * SpendActiveBall plays the loss of the one at the given index.
 */
#include "display/balls/UICuesContainer.h"

#include "base/Log.h"
#include "base/MathEx.h"
#include "engine/data/Copy.h"
#include "ui/animation/UIAnimTools.h"
#include "ui/tools/UITools.h"

DESCRIBED(UICuesContainerBall)
DESCRIBED(UICuesContainer)

void UICuesContainerBall::SetActive(bool active) {
    Log::Info(std::string("Set Active ") + (active ? "True" : "False"));
    UITools::SetActive(ball, active);
    // Spending leaves the ball transparent and three times its size, so it has to be restored
    // before it is shown again.
    UITools::ResetAlphaScalePos(ball);
    StopRoutines();
}

void UICuesContainerBall::AnimateSpend(Completion<> onComplete) {
    StopRoutines();
    if (!IsActive()) return onComplete(); // nobody sees it, but play goes on
    Start(DoSpend(std::move(onComplete)));
}

Routine UICuesContainerBall::DoSpend(Completion<> onComplete) {
    // The fade runs beside the scaling, and both last one second; only the scaling is awaited.
    Start(UIAnimTools::DoFadeFromTo(ball, 1, 0, 1));
    co_await UIAnimTools::DoScaleFromTo(ball, {1, 1, 1}, {3, 3, 3}, 1);
    SetActive(false); // ends this routine at its next wait
    onComplete();
}

void UICuesContainer::Init(int numBalls) {
    for (const Ref<UICuesContainerBall>& old : balls)
        if (old) old->Owner().Destroy();
    balls.clear();
    UITools::SetActive(ballTemplate, false);
    if (numBalls <= 0) return;

    const Rect room = container->LocalRect();
    const auto count = static_cast<float>(numBalls);
    const auto slot = static_cast<float>(ballTemplate->bck->Width());
    // Shrinks the row only when it is too long: eight slots of 50 in a room of 300 get 0.75 and
    // fill it. Four keep their size, and the first is centred 175 left of the right edge.
    const float scale = count * slot > room.width ? room.width / (count * slot) : 1;
    const float length = scale * slot * count;
    for (int i = 0; i < numBalls; i++) {
        UICuesContainerBall& ball = Copy(*ballTemplate, &container->Owner());
        balls.push_back(&ball);
        ball.bck->GetTransform().SetLocalScale({scale, scale, scale});
        ball.GetTransform().SetLocalPosition(
            {room.xMax() - length + scale * slot * (static_cast<float>(i) + 0.5f), room.Center().y, 0});
        ball.Owner().SetActive(true);
    }
    if (!label) return;
    UITools::SetPositionX(label, room.xMax() - length / 2);
    label->SetWidth(MathEx::RoundToInt(length));
}

void UICuesContainer::SetNumActiveBalls(int numActiveBalls) {
    for (size_t i = 0; i < balls.size(); i++)
        balls[i]->SetActive(static_cast<int>(i) < numActiveBalls);
}

void UICuesContainer::SpendActiveBall(int numActiveBalls, Completion<> onComplete) {
    // The index equals the number still left: going from three balls to two passes 2 and spends
    // the third. An index outside the row completes at once, so the caller isn't left waiting.
    if (numActiveBalls >= 0 && numActiveBalls < static_cast<int>(balls.size()))
        balls[static_cast<size_t>(numActiveBalls)]->AnimateSpend(std::move(onComplete));
    else
        onComplete();
}
