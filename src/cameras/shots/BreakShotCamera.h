#pragma once

#include "base/Range.h"
#include "cameras/shots/DramaticShotCameraManager.h"
#include "engine/data/Fields.h"

struct HitInfo;

// Watches a break from the far end of the table, where the balls are scattered.
class BreakShotCamera : public DramaticShotCameraBase {
public:
    struct Settings {
        // Over the time until the hit, seen from the far cushion: z is into the table.
        Vector3Range positionOffsetRange, lookOffsetRange;
        float fov = 0;
        float timeScale = 0.5f, timeScaleAfterHit = 0.5f;
        float timeToIncreaseTimeScale = 0.2f; // from the one to the other
        float moveSpeed = 0;
        FIELDS(Settings, NoBase, positionOffsetRange, lookOffsetRange, fov, timeScale, timeScaleAfterHit,
               timeToIncreaseTimeScale, moveSpeed)
    };

    // Whether the struck ball meets another one first.
    bool InitForFirstHitBall(const Settings& used, const HitInfo& hitInfo, const PoolBall& cueBall,
                             const TableConfig& table);

    float GetDesiredTimeScale(float symTime) const override;
    CameraSettings Update(const UpdateParams& up) override;

private:
    const Settings* settings = nullptr;
    const PoolBall* trackedBall = nullptr;
    float firstHit = 0; // its time
    Vector3 firstHitPosition, backSideOfTablePos, backSideOfTableFwd;
};
