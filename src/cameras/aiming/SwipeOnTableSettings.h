#pragma once

#include "cameras/CameraSettings.h"

// Where the camera stands while a person aims: close behind the cue at the standard height, along the rails
// and above the table higher up. Displacements are y up and z back; of a view, z ahead.
struct SwipeOnTableSettings {
    // Behind the cue.
    struct HumanCameraSettings {
        Vector3 cameraDisplace, viewDisplace; // at the standard height
        Vector3 cameraDisplaceMinShort,
            viewDisplaceMinShort; // lowest, when the aim ends before it meets anything
        Vector3Range cameraDisplaceDelta, viewDisplaceDelta;         // lowest and raised, whole values
        float offsetAngleMaxDistance = 1, offsetAngleHeightMult = 1; // the camera rises with the cue
        float fov = 0;
        FloatRange fovRange;      // lowest and raised
        float fovMultWhenFar = 1; // when the ball that will be hit is so far away
        FloatRange distanceWhenFar{0.8f, 2.2f};
        float maxAngleChange = 0; // degrees by which the view leans along the hit ball's path
        float maxMagnitude = 0;   // how much of the way to what is hit the view moves ahead
        FloatRange cameraDistanceRange;
        float yOffsetFactorAngle = 0.8f;
        FloatRange distanceFromCue;
        bool useCenterPos = false;
        bool centerOnAimBall = false;
        bool moveToEdgeOfTable = false;

        FIELDS(HumanCameraSettings, NoBase, cameraDisplace, viewDisplace, cameraDisplaceMinShort,
               viewDisplaceMinShort, cameraDisplaceDelta, viewDisplaceDelta, offsetAngleMaxDistance,
               offsetAngleHeightMult, fov, fovRange, fovMultWhenFar, distanceWhenFar, maxAngleChange,
               maxMagnitude, cameraDistanceRange, yOffsetFactorAngle, distanceFromCue, useCenterPos,
               centerOnAimBall, moveToEdgeOfTable)
    };

    // While the power is set.
    struct ShootCameraSettings {
        Vector3 cameraDisplace, viewDisplace;
        bool usePowerRange = false; // instead, from little to much power:
        Vector3Range cameraDisplaceRange, viewDisplaceRange;
        FloatRange powerRange;
        float fov = 0;
        bool centerOnView = false;

        FIELDS(ShootCameraSettings, NoBase, cameraDisplace, viewDisplace, usePowerRange, cameraDisplaceRange,
               viewDisplaceRange, powerRange, fov, centerOnView)
    };

    CameraSettings minLcs, middleLcs, maxLcs, max3Lcs, max2Lcs; // by height; max2Lcs is below max3Lcs
    CameraSettings maxLook;                                     // the highest while watching
    CameraSettings look1, look2, look3;                         // looking around: low, middle, high
    ShootCameraSettings shootLcs;
    HumanCameraSettings humanCameraSettings, spinCameraSettings;

    FIELDS(SwipeOnTableSettings, NoBase, minLcs, middleLcs, maxLcs, max3Lcs, max2Lcs, maxLook, look1, look2,
           look3, shootLcs, humanCameraSettings, spinCameraSettings)
};
