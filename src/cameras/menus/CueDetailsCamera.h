#pragma once

#include "base/Quaternion.h"
#include "base/Range.h"
#include "engine/data/Fields.h"

#include <cmath>

// Circles a cue that is looked at closely.
struct CueDetailsCamera {
    float speed = 10; // of the finger that turns it
    FloatRange angleRange;
    float fov = 0;
    Vector3 centerOfRotation, lookAtPosition;
    float lookAtAngle = 0;
    Vector3 cameraPlaneNormal;
    float distanceFromCenter = 0;
    FloatRange heightRange; // lowest and highest
    FIELDS(CueDetailsCamera, NoBase, speed, angleRange, fov, centerOfRotation, lookAtPosition, lookAtAngle,
           cameraPlaneNormal, distanceFromCenter, heightRange)

    // Degrees, and -1 to 1; a finger pulls it higher for a while.
    Vector3 DesiredPosition(float angle, float height) const {
        return centerOfRotation +
               Quaternion::AngleAxis(angle, cameraPlaneNormal) * Axis::forward * distanceFromCenter +
               Axis::up * std::fabs(height) * (height > 0 ? heightRange.max : heightRange.min);
    }
    Quaternion DesiredRotation(float angle, float height) const {
        return Quaternion::LookRotation(lookAtPosition - DesiredPosition(angle, height));
    }
};
