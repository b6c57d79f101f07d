#pragma once

#include "cameras/shots/DramaticShotCameraManager.h"
#include "engine/data/Fields.h"

struct CollisionEvent;

// A close view of a pocket while a ball drops into it.
class SlowdownPocketShotCamera : public DramaticShotCameraBase {
public:
    struct Settings {
        float distanceFromPocket = 0, heightAbovePocket = 0; // above the balls, towards the middle
        float useRightDirection = 0, useFwdDirection = 0; // along the table; the second by where the view was
        Vector3 ballViewOffset;
        float fov = 0;
        float timeScale = 0.5f;
        float timeBeforePocket = 0, timeAfterPocket = 0;
        FIELDS(Settings, NoBase, distanceFromPocket, heightAbovePocket, useRightDirection, useFwdDirection,
               ballViewOffset, fov, timeScale, timeBeforePocket, timeAfterPocket)
    };

    void Init(const Settings& used, const CollisionEvent& pot);

    float GetDesiredTimeScale(float) const override { return settings->timeScale; }
    void Start(DramaticShotCameraManager& startedBy, const UpdateParams& up) override;
    CameraSettings Update(const UpdateParams& up) override;

private:
    const Settings* settings = nullptr;
    Vector3 pocketPos, fwdDirectionOfCamera;
};
