#pragma once

#include "base/Range.h"
#include "engine/data/Fields.h"

// How one walks around a shot that is shown again and again: from low at the rail up to high above it.
struct LookAroundSettings {
    struct ShootCameraSettings {
        Vector3 cameraDisplace; // y above the balls, z behind the rail
        Vector3 viewDisplace;   // y above the balls
        float fov = 45;
        float normalViewInfluence = 0; // 0 looks at the middle of the table, 1 straight across it
        float roundedCornerRadius = 0.25f;
        FIELDS(ShootCameraSettings, NoBase, cameraDisplace, viewDisplace, fov, normalViewInfluence,
               roundedCornerRadius)
    };
    ShootCameraSettings look1, look2, look3;
    FloatRange zoomRange{45, 25};  // of the view's angle
    float xAngle = 0, yHeight = 0; // degrees and metres that the eye on the screen adds
    FIELDS(LookAroundSettings, NoBase, look1, look2, look3, zoomRange, xAngle, yHeight)
};
