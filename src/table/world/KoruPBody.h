#pragma once

#include "engine/core/SceneObject.h"
#include "engine/data/Fields.h"
#include "table/world/PhysicsFields.h"

// Ties a body of the physics to its scene object, which follows it every frame. The object keeps its own
// height: balls roll on a plane.
class KoruPBody : public Component {
public:
    KoruPhysics::PhysicsBody body;
    bool updateTransform = true;
    Ref<SceneObject> positionUpdateTransform,
        rotationUpdateTransform;      // what follows, unless it is this object
    bool skipUpdateForAFrame = false; // somebody else has placed it

    FIELDS(KoruPBody, Component, body, updateTransform, positionUpdateTransform, rotationUpdateTransform,
           skipUpdateForAFrame)

    // With the shape that stands beside it; none when there is none.
    KoruPhysics::PhysicsBody* GetBodyWithShape();
    void TakePoseFromScene();

    void SyncSceneTransform() { Show(body.currentTransform); }
    // Between two steps: t is the fraction of the next one that has passed.
    void SyncSceneTransformWithTime(float fixedDelta, float t);

protected:
    void OnLateFrame(float seconds) override;

private:
    void Show(const KoruPhysics::Transform& pose);
};
