#pragma once

#include "cameras/shots/ShotCameraBehaviour.h"
#include "engine/core/Curve.h"
#include "play/PoolBallType.h"

// Runs behind the struck ball until it hits another, then looks after that one. It belongs to a plan, which
// gives it the settings before the start and then, in every frame, their time.
class FollowBallCamera : public ShotCameraBehaviour {
public:
    // From the ball, seen along the shot: x to the side, y up; z back for the camera, ahead for what it sees.
    Vector3 cameraOffset, viewOffset;
    Vector3 cameraOffsetAfterHit, viewOffsetAfterHit;
    Curve curve; // how far from the first to the second, over the time until the hit as 0 to 1
    FIELDS(FollowBallCamera, ShotCameraBehaviour, cameraOffset, viewOffset, cameraOffsetAfterHit,
           viewOffsetAfterHit, curve)

    struct Settings {
        Ref<PoolBall> cueBall, objectBall;
        Vector3 collisionPoint, fwdDirection;
        float timeToSwitchToObject = 0, time = 0; // seconds of the plan; at 0 the view cuts
        float ballY = 0;
    };
    Settings settings;

    std::shared_ptr<ShotCameraBehaviour> Clone() const override {
        return std::make_shared<FollowBallCamera>(*this);
    }
    void Start(ShotCameraController& startedBy) override { TakeCamera(startedBy); }
    void Update() override;
    Quaternion DesiredRotation() override;
    Vector3 DesiredPosition() override;

private:
    bool HasHit() const { return settings.time >= settings.timeToSwitchToObject; }
    Vector3 Offset(Vector3 before, Vector3 after) const;
    Vector3 PlaceOf(const Ref<PoolBall>& ball) const;
};
