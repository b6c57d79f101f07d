/*
 * Moves a mark to a ball's position, plays its animation once, hides it and reports completion.
 */
#include "display/balls/UICueBallAnimation.h"

DESCRIBED(UICueBallAnimation)

void UICueBallAnimation::Show(Vector3 worldBallPosition, Completion<> onComplete) {
    Transform& place = GetTransform();
    const float height = place.LocalPosition().z;
    place.SetPosition(worldBallPosition);
    Vector3 onCloth = place.LocalPosition();
    // Taking the world position also changed the local height; putting the old one back keeps the
    // mark in its own plane.
    onCloth.z = height;
    place.SetLocalPosition(onCloth);
    Owner().SetActive(true);
    StopRoutines();
    if (!IsActive() || !animation) return onComplete(); // nobody sees it, but play goes on
    Start(DoShow(std::move(onComplete)));
}

Routine UICueBallAnimation::DoShow(Completion<> onComplete) {
    co_await animation->PlayAndWaitTillOver();
    Owner().SetActive(false);
    onComplete();
}
