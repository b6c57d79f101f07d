#pragma once

#include "cameras/shots/ShotCameraBehaviour.h"
#include "engine/core/Curve.h"
#include "play/PoolBallType.h"

// Moves from the present view towards a pocket and back. It belongs to a plan, which notes the view at the
// beginning and, in every frame, sets how far it has come and calls Start and Update.
class PocketShotCameraZoomIn : public ShotCameraBehaviour {
public:
    float distanceFromPocket = 0, heightAbovePocket = 0;
    Curve animationWithTime;      // part of the way, over 0 to 0.5; then the same back
    float offsetFromOriginal = 0; // part of the way that it never goes
    bool instant = false;         // stands there from the beginning
    FIELDS(PocketShotCameraZoomIn, ShotCameraBehaviour, distanceFromPocket, heightAbovePocket,
           animationWithTime, offsetFromOriginal, instant)

    struct State {
        Ref<PoolBall> trackedBall;
        Vector3 pocketPosition, hitPosition;
        Quaternion originalRotation;
        Vector3 originalPosition;
        float normTime = 0; // 0 to 1
    };
    State state;

    std::shared_ptr<ShotCameraBehaviour> Clone() const override {
        return std::make_shared<PocketShotCameraZoomIn>(*this);
    }
    void Start(ShotCameraController& startedBy) override { TakeCamera(startedBy); }
    void Update() override;
    Quaternion DesiredRotation() override;
    Vector3 DesiredPosition() override;
};
