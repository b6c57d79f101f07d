/*
 * Plays a short animation at a point of the table and hides itself afterwards.
 */
#include "screens/match/TouchAnimation.h"

#include "screens/match/TablePoint.h"

DESCRIBED(TouchAnimation)

void TouchAnimation::SetToWorldPosition(Vector3 place) {
    GetTransform().SetPosition(TablePointOnScreen(place));
}

void TouchAnimation::Show() {
    // Otherwise the routine of an earlier touch could hide this one halfway.
    StopRoutines();
    animations.Reset();
    Owner().SetActive(true);
    Start(DoAnimationAndHide());
}

Routine TouchAnimation::DoAnimationAndHide() {
    if (inAnimation) co_await inAnimation->PlayAndWaitTillOver();
    Owner().SetActive(false);
}
