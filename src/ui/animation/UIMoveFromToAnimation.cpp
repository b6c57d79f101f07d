/*
 * Moves the target in its parent's space, between fixed points or points read from other objects.
 * Follow turns an object's place into such a point, and Place writes it while leaving alone the
 * axis that must not move.
 */
#include "ui/animation/UIMoveFromToAnimation.h"

#include "engine/widgets/Widget.h"

DESCRIBED(UIMoveFromToAnimation)

void UIMoveFromToAnimation::Begin() {
    if (useCurrentValueForStart) moveFrom = Target().transform.LocalPosition();
}

void UIMoveFromToAnimation::Follow(const Ref<SceneObject>& other, Vector3& point) const {
    // Without an object to follow, the point keeps its configured value.
    if (!other) return;
    const SceneObject* parent = Target().Parent();
    point = other->transform.Position();
    if (parent) point = parent->transform.PointToLocal(point);
    if (moveType != MoveType::MoveAll) point.z = 0;
}

void UIMoveFromToAnimation::PlayBetween(Widget& from, Widget& to) {
    from.UpdateAnchors(); // they may have just come into view
    to.UpdateAnchors();
    Follow(&from.Owner(), moveFrom);
    Follow(&to.Owner(), moveTo);
    Play();
}

void UIMoveFromToAnimation::PlayTo(Widget& place) {
    place.UpdateAnchors();
    // Read before Play, which may already move the target to moveFrom.
    moveFrom = Target().transform.LocalPosition();
    Follow(&place.Owner(), moveTo);
    Play();
}

void UIMoveFromToAnimation::StandAt(const Widget& place) {
    Follow(&place.Owner(), moveTo);
    Place(moveTo);
}

void UIMoveFromToAnimation::Place(Vector3 position) const {
    const Vector3 now = Target().transform.LocalPosition();
    // The other axis is read afresh at each step, so whatever else moves it is not overwritten.
    if (moveType == MoveType::MoveX) position.y = now.y;
    if (moveType == MoveType::MoveY) position.x = now.x;
    Target().transform.SetLocalPosition(position);
}

void UIMoveFromToAnimation::ShowStart() {
    Follow(transformToUseForFrom, moveFrom);
    Place(moveFrom);
}

void UIMoveFromToAnimation::Show(float t) {
    // Both ends are read again in every frame, so the path bends towards objects that move.
    Follow(transformToUseForFrom, moveFrom);
    Follow(transformToUseForTo, moveTo);
    t = OnCurve(t);
    if (useEasingFunction) t = Ease(easingFunctionEnum, 0, 1, t);
    Vector3 position = LerpUnclamped(moveFrom, moveTo, useClampLerping ? Clamp01(t) : t);
    // Added after the clamp, so the tremble can pass the end; ShowEnd then places the target
    // without it.
    if (useRandomPos) position += randomPosRange.Random(Chance::Looks());
    Place(position);
}

void UIMoveFromToAnimation::ShowEnd() {
    if (!useLastFrame) Place(moveTo);
}

void UIMoveFromToAnimation::SetToInitState() {
    // A copy, so that the configured moveFrom survives; the target also keeps its present depth.
    Vector3 start = moveFrom;
    Follow(transformToUseForFrom, start);
    start.z = Target().transform.LocalPosition().z;
    Place(start);
}
