#pragma once

#include "base/Range.h"
#include "cameras/shots/ShotCameraBehaviour.h"
#include "play/PoolBallType.h"

namespace KoruPhysics {
class PhysicsBody;
}

// Foresees which pocket the first ball will go to, and looks at it from behind that pocket.
class PocketShotCamera : public ShotCameraBehaviour {
public:
    // Behind the pocket and above the balls; or by how far the ball is from the pocket.
    float distanceFromPocket = 0, heightAbovePocket = 0;
    bool useHeightAbovePocketRange = false;
    FloatRange distanceFromPocketRange, heightAbovePocketRange, distanceRangeForHeight;
    Vector3 ballViewOffset;
    Vector3Range ballViewOffsetRange;

    float offsetScale = 0;                   // 0 follows the ball, 1 looks where it is hit
    float minDistance = 1;                   // to the point that it looks at
    float maxDistance = 0.3f;                // between a pocket and the end of the ball's way
    float minDistanceFromPocketToUpdate = 0; // a ball closer than this is not followed
    bool canAlwaysTrackBall = false;         // also after the hit, at this speed:
    float afterHitSpeed = 1;
    float waitTimeSinceHit = 0.75f; // seconds that it stays after the ball has met something else

    FIELDS(PocketShotCamera, ShotCameraBehaviour, distanceFromPocket, heightAbovePocket,
           useHeightAbovePocketRange, distanceFromPocketRange, heightAbovePocketRange, distanceRangeForHeight,
           ballViewOffset, ballViewOffsetRange, offsetScale, minDistance, maxDistance,
           minDistanceFromPocketToUpdate, canAlwaysTrackBall, afterHitSpeed, waitTimeSinceHit)

    // Of the shot that it was probed for.
    struct ConfigState {
        Vector3 pocketPosition, hitPosition, lastKnownBallPosition; // all at the height of the balls
        Ref<PoolBall> objectBall, trackedBall;
        bool isPossible = false;
        bool isObjectBallHit = false; // again, after the cue ball
        float timeSinceHit = 0;
    };
    ConfigState state;

    std::shared_ptr<ShotCameraBehaviour> Clone() const override {
        return std::make_shared<PocketShotCamera>(*this);
    }
    bool ProbeAppropriate(ShotCameraController& forController) override;
    void OnCollision(const KoruPhysics::Collision& collision) override;
    void Start(ShotCameraController& startedBy) override;
    void Update() override;
    Quaternion DesiredRotation() override;
    Vector3 DesiredPosition() override;

protected:
    void FollowBall(); // until it is close to the pocket
    void EaseToView();

private:
    bool FindPocket(const KoruPhysics::Collision& end);
    Vector3 TrackedPosition() const;
    Vector3 Target() const;
    float RangePart() const;
};
