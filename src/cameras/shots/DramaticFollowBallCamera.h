#pragma once

#include "cameras/shots/DramaticShotCameraManager.h"
#include "engine/data/Fields.h"

// Keeps its place behind a ball, wherever that rolls.
class DramaticFollowBallCamera : public DramaticShotCameraBase {
public:
    struct Settings {
        Vector3 offsetFromBall, lookOffset; // along the given direction: x to the side, y up, z ahead
        float fov = 0;
        float timeScale = 1;
        float duration = 0; // seconds of the shot
        FIELDS(Settings, NoBase, offsetFromBall, lookOffset, fov, timeScale, duration)
    };

    void Init(const Settings& used, Vector3 direction, const PoolBall& followed);

    float GetDesiredTimeScale(float) const override { return settings->timeScale; }
    CameraSettings Update(const UpdateParams& up) override;

private:
    const Settings* settings = nullptr;
    const PoolBall* trackedBall = nullptr;
    Vector3 fwdDirection;
};
