/*
 * Hands the view of one camera to another. Create switches the source off and remembers the
 * target's pose and field of view. Each Sync works from that start and the source's present view,
 * not from its own last result.
 */
#include "cameras/CameraBinder.h"

std::optional<CameraBinder> CameraBinder::Create(Camera* bindFrom, Camera* bindTo) {
    if (!bindFrom || !bindTo) return {};
    bindFrom->SetOn(false);
    CameraBinder binder;
    binder.bindFrom = bindFrom;
    binder.bindTo = bindTo;
    binder.startPosition = bindTo->GetTransform().Position();
    binder.startRotation = bindTo->GetTransform().Rotation();
    binder.startFieldOfView = bindTo->view.fieldOfView;
    return binder;
}

void CameraBinder::Sync(float arrived) const {
    if (!bindFrom || !bindTo) return;
    // The copy also sets the orthographic flag and size, which have no blend and so switch at
    // once, even at arrived 0.2.
    CopyView(*bindFrom, *bindTo);
    if (arrived >= 1) return;
    const Transform& place = bindFrom->GetTransform();
    bindTo->GetTransform().SetPosition(Lerp(startPosition, place.Position(), arrived));
    bindTo->GetTransform().SetRotation(Lerp(startRotation, place.Rotation(), arrived));
    bindTo->view.fieldOfView = Lerp(startFieldOfView, bindFrom->view.fieldOfView, arrived);
}

void CameraBinder::CopyView(const Camera& from, Camera& to) {
    to.GetTransform().SetPosition(from.GetTransform().Position());
    to.GetTransform().SetRotation(from.GetTransform().Rotation());
    to.view.fieldOfView = from.view.fieldOfView;
    to.view.isOrthographic = from.view.isOrthographic;
    to.view.orthographicSize = from.view.orthographicSize;
}
