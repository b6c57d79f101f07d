#pragma once

#include "base/Ray.h"
#include "career/PlayerCareerStages.h"
#include "engine/core/Component.h"
#include "town/AABBBounds.h"

class Camera;
class Career3DWorldPropsRenderer;
class TownGround;

// The land that the career leads through, and the camera that travels over it. How far it has come is one
// number, counted in points of its path: 2.5 is half way between the third and the fourth.
class Career3DWorld : public Component {
public:
    Ref<Career3DWorldPropsRenderer> propsRenderer;
    Ref<Camera> mainCamera;
    Ref<TownGround> ground;
    float moveSpeed = 1;   // of the camera, for a finger that moves over the ground
    bool useSpline = true; // round the bends of the path, not over its corners
    int searchSubdivisionsForOptimalWorldPosition = 100;
    FIELDS(Career3DWorld, Component, propsRenderer, mainCamera, ground, moveSpeed, useSpline,
           searchSubdivisionsForOptimalWorldPosition)

    void Init(PlayerCareerStages& stages);
    void SetWorldCameraActive(bool active);
    // A narrow one shows the land as wide as others do, so smaller, and more to the left: the panel at its
    // right takes more of it.
    void FitToPicture();

    struct CameraTransform {
        Vector3 localPosition;
        Quaternion localRotation;
    };
    CameraTransform CameraTransformOnPath(float progress) const; // runs on straight beyond both ends
    CameraTransform CameraTransformOnPathSpline(float progress) const;
    float PathProgress() const { return pathProgress; }
    float LastProgress() const { return static_cast<float>(std::max<size_t>(Points().size(), 1) - 1); }
    void SetProgress(float progress);
    void MoveAlongPath(float offset) { SetProgress(pathProgress + offset); }

    float ProgressDeltaForWorldDelta(Vector3 worldDelta) const;         // for the camera to go along
    float PathPointClosestToWorldPosition(Vector3 worldPosition) const; // from where one looks straight at it

    float buttonScaleMult() const { return stages ? stages->cameraPath.buttonScaleMult * scale : 1; }
    Vector3 PositionInWorldSpace(Vector3 localPosition) const;
    Vector3 WorldPositionOnGroundFromScreenPosition(Vector2 pixel) const; // zero above the horizon
    AABBBounds WorldCameraBoundsOnGround() const;                         // what it sees

private:
    using PathPoints = std::vector<PlayerCareerStages::CameraPathPoint>;
    const PathPoints& Points() const;
    Vector3 OnGround(const Ray& ray) const;

    PlayerCareerStages* stages = nullptr;
    float pathProgress = 0, scale = 1;
};
