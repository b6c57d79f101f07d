#pragma once

#include "base/Quaternion.h"
#include "cameras/CameraTypes.h"
#include "engine/core/Ref.h"
#include "engine/data/Fields.h"

#include <memory>
#include <vector>

class Camera;
class ShotCameraController;
struct TableConfig;

namespace KoruPhysics {
struct Collision;
}

// Shows balls that roll. An entry of the content stays as it was read: whoever shows a shot with it has a
// clone, and that one's state.
class ShotCameraBehaviour {
public:
    virtual ~ShotCameraBehaviour() = default;
    virtual std::shared_ptr<ShotCameraBehaviour> Clone() const = 0;

    float moveSpeed = 4, rotationSpeed = 4; // parts of the way, a second
    float fov = 50;
    bool isOrtographic = false;
    SnookerCameraType gameIntervalType = SnookerCameraType::FlyAroundCamera;
    std::vector<SnookerCameraType> additionalTypes;
    std::vector<CameraGroupType> supportedGroups; // none: found only when no other serves
    // Otherwise the view cuts to it. In this time it comes to its full speed.
    float startEasing = 0;

    FIELDS(ShotCameraBehaviour, NoBase, moveSpeed, rotationSpeed, fov, isOrtographic, gameIntervalType,
           additionalTypes, supportedGroups, startEasing)

    bool isEnded = false; // has nothing more to show
    ShotCameraController* controller = nullptr;

    bool IsTypeSupported(SnookerCameraType type) const;
    bool IsGroupSupported(CameraGroupType group) const;

    // Whether it can show the shot that is about to run: the struck ball has its motion. May come again.
    virtual bool ProbeAppropriate(ShotCameraController& forController);
    virtual void OnCollision(const KoruPhysics::Collision&) {}
    virtual void Start(ShotCameraController& startedBy);
    virtual void Update(); // one frame
    virtual Quaternion DesiredRotation() { return {}; }
    virtual Vector3 DesiredPosition() { return {}; }

protected:
    Camera* camera() const;
    void TakeCamera(ShotCameraController& startedBy); // and leave it where it is
    void Ease(float moveRate, float rotationRate);

private:
    float secondsShown = 0;
};

// Stands still and shows the whole table.
class StaticShotCamera : public ShotCameraBehaviour {
public:
    Vector3 position, lookAtPosition;
    // Instead it goes to the side from which the table was seen, as near as it can with all of it in view;
    // the two points only say how steeply it looks down. So the view hardly swings round after a strike.
    bool keepsSide = false;
    FIELDS(StaticShotCamera, ShotCameraBehaviour, position, lookAtPosition, keepsSide)

    std::shared_ptr<ShotCameraBehaviour> Clone() const override {
        return std::make_shared<StaticShotCamera>(*this);
    }
    void Start(ShotCameraController& startedBy) override;
    Quaternion DesiredRotation() override { return shownRotation; }
    Vector3 DesiredPosition() override { return shownPosition; }

private:
    void StandWhereTheViewWas(const TableConfig& table, const Camera& view);

    Vector3 shownPosition;
    Quaternion shownRotation;
};
