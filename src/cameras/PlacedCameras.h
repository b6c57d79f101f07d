#pragma once

#include "engine/core/Component.h"
#include "engine/data/Fields.h"

// For scenes of pictures and films: what stands where its author says, or turns to who looks at it.

// Looks at something, or away from it along the ground.
class FaceCamera : public Component {
public:
    Ref<SceneObject> transformToFace;
    bool onGround = false;
    FIELDS(FaceCamera, Component, transformToFace, onGround)

private:
    void OnLateFrame(float) override;
};

// Puts a camera somewhere, looking at a point.
class PromoCameraSetup : public Component {
public:
    Vector3 position, lookAtPoint;
    Ref<SceneObject> trackedTransform;
    FIELDS(PromoCameraSetup, Component, position, lookAtPoint, trackedTransform)

    void ListOperations(OperationList& list) override;
    void SetTrackedTransform();
};

// Stands around a point: so far to the side, up and back, as seen at an angle.
class ScreenshotCameraController : public Component {
public:
    Vector3 rotCenter, lookAtPointOffset, distance;
    float angle = 0; // degrees
    bool overridePos = false;
    Vector3 pos;
    Quaternion rot;
    FIELDS(ScreenshotCameraController, Component, rotCenter, lookAtPointOffset, distance, angle, overridePos,
           pos, rot)

private:
    void OnStarted() override { OnFrame(0); }
    void OnFrame(float) override;
};
