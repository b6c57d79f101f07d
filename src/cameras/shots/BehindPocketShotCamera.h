#pragma once

#include "base/Range.h"
#include "cameras/shots/DramaticShotCameraManager.h"
#include "cameras/shots/FollowedBall.h"
#include "engine/data/Fields.h"

class PocketDefinition;
struct HitInfo;

// Waits behind the pocket that the first ball is heading for.
class BehindPocketShotCamera : public DramaticShotCameraBase {
public:
    struct Settings {
        // By how far the ball is from the pocket. Seen from the pocket, z is towards the ball.
        FloatRange distanceRangeForHeight{2, 0};
        Vector3Range positionOffsetRange, lookOffsetRange;
        float minDistanceFromPocket = 0.5f; // of the point that it looks at
        float ballRadiusesCloseToPocket = 10;
        float fov = 0;
        float timeScale = 0.5f;
        // Seconds before the ball is at the pocket; until then time runs as usual, and nobody waits for it.
        float timeBeforeSlowdown = 1000;
        float timeBeforeHit = 1000; // that it takes over; the strike itself is best seen from behind the cue
        float durationAfterHit = 0, durationAfterPot = 0.5f;
        float moveSpeed = 0;
        FIELDS(Settings, NoBase, distanceRangeForHeight, positionOffsetRange, lookOffsetRange,
               minDistanceFromPocket, ballRadiusesCloseToPocket, fov, timeScale, timeBeforeSlowdown,
               timeBeforeHit, durationAfterHit, durationAfterPot, moveSpeed)
    };

    // Whether the shot has something to show from there.
    bool InitForFirstHitBall(const Settings& used, const HitInfo& hitInfo, const PoolBall& cueBall,
                             const TableConfig& table);
    // Only long ways to a corner, with nothing else going on.
    bool StrictInitForFirstHitBall(const Settings& used, const HitInfo& hitInfo, const PoolBall& cueBall,
                                   const TableConfig& table);

    const PocketDefinition* GetPocketDefinition() const { return pocketDefinition; }
    bool HasTheSamePocket(const BehindPocketShotCamera& camera) const {
        return pocketDefinition && pocketDefinition == camera.pocketDefinition;
    }

    float GetDesiredTimeScale(float symTime) const override;
    CameraSettings Update(const UpdateParams& up) override;

protected:
    virtual bool IsStruckBallFollowed() const { return false; }

private:
    bool FindPocket(const Settings& used, const HitInfo& hitInfo, const PoolBall& cueBall,
                    const TableConfig& table);
    bool WaitForPot(const TableConfig& table);

    const Settings* settings = nullptr;
    FollowedBall followed;
    const PocketDefinition* pocketDefinition = nullptr;
};

// The same for the struck ball, where that may be potted.
class GlanceShotCamera : public BehindPocketShotCamera {
protected:
    bool IsStruckBallFollowed() const override { return true; }
};
