/*
 * Carries poses both ways between a physics body and the scene: TakePoseFromScene reads the
 * starting pose in, and Show writes later ones out, position and rotation each to its own object
 * where one is set.
 */
#include "table/world/KoruPBody.h"

#include "base/Log.h"
#include "table/world/KoruPShape.h"

DESCRIBED(KoruPBody)

KoruPhysics::PhysicsBody* KoruPBody::GetBodyWithShape() {
    auto* collider = Get<KoruPShape>();
    body.shape = collider ? collider->shape() : nullptr;
    if (body.shape) return &body;
    Log::Error(Owner().name + " has not got any shape");
    return nullptr;
}

void KoruPBody::TakePoseFromScene() {
    const Transform& position = positionUpdateTransform ? positionUpdateTransform->transform : GetTransform();
    const Transform& rotation = rotationUpdateTransform ? rotationUpdateTransform->transform : GetTransform();
    body.currentTransform = {position.Position(), rotation.Rotation()};
}

void KoruPBody::SyncSceneTransformWithTime(float fixedDelta, float t) {
    Show(KoruPhysics::Transform::Lerp(body.currentTransform, body.TransformAfterDelta(fixedDelta), t));
}

void KoruPBody::Show(const KoruPhysics::Transform& pose) {
    Transform& position = positionUpdateTransform ? positionUpdateTransform->transform : GetTransform();
    Transform& rotation = rotationUpdateTransform ? rotationUpdateTransform->transform : GetTransform();
    // The height comes from this component's own object, so a separate follower is put at that
    // height too.
    position.SetPosition({pose.position.x, GetTransform().Position().y, pose.position.z});
    rotation.SetRotation(pose.rotation);
}

void KoruPBody::OnLateFrame(float) {
    // The flag is used up by one late frame, even while updateTransform is off.
    if (skipUpdateForAFrame)
        skipUpdateForAFrame = false;
    else if (updateTransform)
        SyncSceneTransform();
}
