#pragma once

#include "base/Range.h"
#include "engine/core/Curve.h"
#include "engine/data/Fields.h"

// How a person who walks around the table sees it from one height. A view between two heights blends two of
// these.
struct CameraSettings {
    Vector3 cameraDisplace; // y above the balls, z behind the rail
    // Instead, by how squarely the view faces a long rail: 0 along it, 1 across.
    bool useCameraDisplaceNormal = false;
    Vector3Range cameraDisplaceNormal;
    bool useCurveForNormal = false;
    Curve curveForNormal;

    Vector3 viewDisplace; // of the point looked at
    bool useViewDisplaceRange = false;
    Vector3Range viewDisplaceRange;

    float fovDisplace = 0; // the field of view, in degrees
    bool useFovNormal = false;
    FloatRange fovNormal;
    bool useFovDisplaceRange = false;
    FloatRange fovDisplaceRange;

    float maxAngleDiff = 45; // between the near and the far rail, before the view settles on the far one
    bool useMaxAngleDiffRange = false;
    FloatRange maxAngleDiffRange;
    Curve maxAngleDiffCurve;

    float roundedCornerRadiusFactor = 0.25f; // of the way around the table
    float heightFar = 0;                     // of the point seen at the far rail
    // Parts, 0 to 1.
    float lookWhereWalkingOffset = 0; // look ahead instead of at the middle
    float useNormal = 0;              // stand square to the rail
    float useViewNormal = 0;          // look square to it
    float origPosOffset = 0;          // from the table's middle towards the ball
    float useCenterOfAttentionForView = 0;
    float useCuePosition = 0; // walk around the ball instead of the table's middle
    bool sideOfTableNormal = false;
    bool useActiveBall = false;
    bool centerOnView = false; // look at where the cue ball will meet something

    FIELDS(CameraSettings, NoBase, cameraDisplace, useCameraDisplaceNormal, cameraDisplaceNormal,
           useCurveForNormal, curveForNormal, viewDisplace, useViewDisplaceRange, viewDisplaceRange,
           fovDisplace, useFovNormal, fovNormal, useFovDisplaceRange, fovDisplaceRange, maxAngleDiff,
           useMaxAngleDiffRange, maxAngleDiffRange, maxAngleDiffCurve, roundedCornerRadiusFactor, heightFar,
           lookWhereWalkingOffset, useNormal, useViewNormal, origPosOffset, useCenterOfAttentionForView,
           useCuePosition, sideOfTableNormal, useActiveBall, centerOnView)

    Vector3 GetCameraDisplace(float normal) const {
        return useCameraDisplaceNormal ? cameraDisplaceNormal.Lerp(normal) : cameraDisplace;
    }
    float GetFovDisplace(float normal) const { return useFovNormal ? fovNormal.Lerp(normal) : fovDisplace; }
    float GetMaxAngleDiff(float n) const {
        return useMaxAngleDiffRange ? maxAngleDiffRange.Lerp(maxAngleDiffCurve(n)) : maxAngleDiff;
    }
};
