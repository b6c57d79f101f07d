#pragma once

#include "base/Quaternion.h"
#include "cameras/CameraTypes.h"
#include "engine/core/Ref.h"
#include "engine/data/Fields.h"

#include <memory>
#include <vector>

class Camera;
class AimedView;

// Moves the camera while somebody aims. An entry of the content stays as it was read: each controller has its
// clone.
class SnookerCameraBehaviour {
public:
    virtual ~SnookerCameraBehaviour() = default;
    virtual std::shared_ptr<SnookerCameraBehaviour> Clone() const = 0;

    // Written by the controller.
    float yOffset = 0; // height: 0 aiming, 1 from above
    float y2Offset = 0;
    Vector3 lookingOffset;
    Ref<AimedView> playerController;
    Ref<Camera> camera;

    SnookerCameraType gameIntervalType = SnookerCameraType::FlyAroundCamera;
    std::vector<SnookerCameraType> additionalTypes;
    std::vector<CameraGroupType> supportedGroups; // none: found only when no other serves
    bool isOrtographic = false;
    float moveSpeed = 4, rotationSpeed = 4; // parts of the way, a second
    float fov = 50;

    FIELDS(SnookerCameraBehaviour, NoBase, gameIntervalType, additionalTypes, supportedGroups, isOrtographic,
           moveSpeed, rotationSpeed, fov)

    bool IsTypeSupported(SnookerCameraType type) const;
    bool IsGroupSupported(CameraGroupType group) const;

    virtual void Start(Camera& cam, AimedView* controller, bool instant);
    virtual void Update(); // one frame
    Vector3 GetDesiredPosition() { return DesiredPosition(); }
    Quaternion GetDesiredRotation() { return DesiredRotation(); }

protected:
    virtual Quaternion DesiredRotation() { return {}; }
    virtual Vector3 DesiredPosition() { return {}; }
    void EaseTo(Vector3 position, Quaternion rotation);
};

class StaticSnookerCamera : public SnookerCameraBehaviour {
public:
    Vector3 position, lookAtPosition;
    FIELDS(StaticSnookerCamera, SnookerCameraBehaviour, position, lookAtPosition)

    std::shared_ptr<SnookerCameraBehaviour> Clone() const override {
        return std::make_shared<StaticSnookerCamera>(*this);
    }

protected:
    Quaternion DesiredRotation() override { return Quaternion::LookRotation(lookAtPosition - position); }
    Vector3 DesiredPosition() override { return position; }
};
