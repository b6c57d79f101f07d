#pragma once

#include "cameras/shots/ShotCameraBehaviour.h"
#include "play/PoolBallType.h"

// Looks from behind a pocket at a ball on its way to a hit. It belongs to a plan, which fills the state and,
// in every frame, sets its time and calls Start and Update.
class PocketShotCameraTrack : public ShotCameraBehaviour {
public:
    float distanceFromPocket = 0, heightAbovePocket = 0; // behind it, and above the balls
    // 0 follows the ball, 1 keeps to where it will hit: for the way it looks, and for where it stands.
    float offsetScale = 0, offsetScaleHit = 0;
    Vector3 ballViewOffset;
    float minDistance = 0; // to the point that it looks at
    FIELDS(PocketShotCameraTrack, ShotCameraBehaviour, distanceFromPocket, heightAbovePocket, offsetScale,
           offsetScaleHit, ballViewOffset, minDistance)

    struct State {
        Ref<PoolBall> trackedBall, cueBall;
        float hitTime = 0, time = 0; // seconds of the plan
        Vector3 pocketPosition, hitPosition;
    };
    State state;

    std::shared_ptr<ShotCameraBehaviour> Clone() const override {
        return std::make_shared<PocketShotCameraTrack>(*this);
    }
    void Start(ShotCameraController& startedBy) override { TakeCamera(startedBy); }
    void Update() override;
    Quaternion DesiredRotation() override;
    Vector3 DesiredPosition() override;

private:
    Vector3 Target(float towardsHit) const;
};
