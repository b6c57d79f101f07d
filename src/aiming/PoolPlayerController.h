#pragma once

#include "cameras/CameraTypes.h"
#include "cameras/aiming/AimedView.h"
#include "cues/SpreadDefinition.h"
#include "table/BallTable.h"
#include "ui/widgets/InputControl.h"

class Camera;
class CameraBehavioursDB;
class PoolMatch;
class PoolMatchUI;
class PoolPlayerBase;
class SnookerCameraBehaviour;
struct TableConfig;

// A view that a person can play from, and how the aim is steered in it.
struct CameraDefinition {
    ControllerType controllerType = ControllerType::Touch;
    CameraGroupType groupType = CameraGroupType::Group0;
    bool isTopView = false;

    FIELDS(CameraDefinition, NoBase, controllerType, groupType, isTopView)
    bool operator==(const CameraDefinition&) const = default;
};

// Turns what fingers do into the aim of a player and into moves of the match's camera. A person's seat has
// one component for each scheme, enters the one that its view names, and drives it once a frame while it
// plays.
//
// Angles are in degrees: 0 looks along +z, positive ones turn towards -x; they may run past 360.
class PoolPlayerController : public AimedView {
public:
    FIELDS(PoolPlayerController, Component)

    struct Persona {                              // whoever holds the cue
        BallTable::CollisionPoint collisionPoint; // at the rail
    };

    CameraDefinition definition;
    std::shared_ptr<SnookerCameraBehaviour> cameraBeh; // of the present view; may be none
    Vector3 centerOfAttention;                         // on the table
    Vector3 centerOfAttentionLooking;                  // while looking around
    Persona persona;
    bool isSpectating = false;

    PoolBall& aimingBall() const;
    bool canMoveBall() const;
    PoolMatch& match() const;

    virtual void StopMoveInAnimation() {}
    virtual bool isInMoveInAnimation() const { return false; }
    virtual bool isInTopView() const { return false; }
    virtual bool canAim() const { return true; }
    virtual bool showAvailableBalls() const { return false; }
    virtual bool isMoving() const { return false; } // a finger steers
    virtual bool isMovingHorizontal() const { return false; }
    virtual bool isMovingVertical() const { return false; }
    virtual void SetYOffset(float) {} // the camera's height
    virtual float GetYOffset() const { return 0; }
    virtual void SetAimAngle(float angle); // nothing before there is a player
    bool isControllingLookSpin() const override;
    bool isOnlooker() const override { return isSpectating; }
    std::optional<Vector3> attention() const override { return centerOfAttention; }

    // Always at once: no scheme eases from the view before.
    virtual void StartTurnWithControl(PoolPlayerBase& newPlayer, const CameraDefinition& view, bool instant) {
        EnterControl(newPlayer, view, instant);
    }
    virtual void EnterControl(PoolPlayerBase& newPlayer, const CameraDefinition& view, bool instant);
    virtual void StartTurn() {}
    virtual void UpdateControls() {}                                // once a frame
    virtual void UpdateCamera() {}                                  // likewise, without reading fingers
    virtual void CueBallPositionChanged(Vector3 /*newPosition*/) {} // by hand

protected:
    // What every scheme needs of the match.
    PoolMatchUI& ui() const;
    Camera* perspectiveCamera() const;
    const TableConfig& table() const;
    CameraBehavioursDB& cameras() const;
    void TakeCamera(CameraGroupType group, SnookerCameraType type);
    InputControl::InputControlData& touchInput() const;
    bool isMovingCueBall() const; // with the handle
    bool isControllingSpin() const;
    // A cue ball that would hit one of the balls that may be hit.
    bool AimTouchesAvailableBall() const;

    // A finger's speed, smoothed: `influence` of the old one is left after a sixtieth of a second.
    static float SmoothSpeed(float old, float now, float influence, float seconds);

    // Where the ray of a screen point meets the plane that fingers move on; the middle when it does not.
    static constexpr Vector3 movePlanePoint{0, 7.9f, 0};
    static Vector3 ToWorldPosition(const Camera& camera, Vector3 screenPoint);
};
