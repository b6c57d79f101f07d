/*
 * Places a touch mark over a point of the table, by way of the main camera's pixels, and plays it
 * once before it hides itself.
 */
#include "display/controls/TouchAnimation.h"

#include "display/TableMarker.h"

DESCRIBED(TouchAnimation)

void TouchAnimation::SetToWorldPosition(Vector3 place) {
    const Camera* eye = Camera::Main();
    if (!eye) return;
    const Vector3 pixel = TableMarker::ScreenPoint(*eye, place);
    GetTransform().SetLocalPosition(TableMarker::LocalPoint(*this, pixel));
}

void TouchAnimation::Show() {
    // Otherwise the routine of an earlier touch could hide the mark in the middle of this showing.
    StopRoutines();
    animations.Reset();
    Owner().SetActive(true);
    Start(DoAnimationAndHide());
}

Routine TouchAnimation::DoAnimationAndHide() {
    if (inAnimation) co_await inAnimation->PlayAndWaitTillOver();
    Owner().SetActive(false);
}
