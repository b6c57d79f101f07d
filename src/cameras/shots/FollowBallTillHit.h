#pragma once

#include "base/Range.h"
#include "cameras/shots/DramaticShotCameraManager.h"
#include "cameras/shots/FollowedBall.h"
#include "engine/data/Fields.h"

class PocketDefinition;
struct HitInfo;

// Runs along with the struck ball until it hits a ball that is heading for a pocket.
class FollowBallTillHit : public DramaticShotCameraBase {
public:
    struct Settings {
        FloatRange directionOffset; // from the pocket's side of the ball (0) to the player's (1)
        Vector3Range positionOffsetRange, lookOffsetRange; // over the time until the hit
        float ballRadiusesCloseToPocket = 5;
        float fov = 0;
        float timeScale = 0.5f, timeScaleAfterHit = 1, timeScaleTransitionDuration = 0.1f;
        bool useContinuousTransition = false; // of the time scale, from the start on
        float durationAfterHit = 0;
        float useObjectPosition = 0; // after the hit: 1 looks after the ball that was hit
        float moveSpeed = 0;
        FIELDS(Settings, NoBase, directionOffset, positionOffsetRange, lookOffsetRange,
               ballRadiusesCloseToPocket, fov, timeScale, timeScaleAfterHit, timeScaleTransitionDuration,
               useContinuousTransition, durationAfterHit, useObjectPosition, moveSpeed)
    };

    bool InitForFirstHitBall(const Settings& used, const HitInfo& hitInfo, const PoolBall& struckBall,
                             const TableConfig& table, Vector3 shotDirection);
    const PocketDefinition* GetPocketDefinition() const { return pocketDefinition; }

    float GetDesiredTimeScale(float symTime) const override;
    CameraSettings Update(const UpdateParams& up) override;

private:
    const Settings* settings = nullptr;
    FollowedBall followed;
    const PocketDefinition* pocketDefinition = nullptr;
    Vector3 forward;
};
