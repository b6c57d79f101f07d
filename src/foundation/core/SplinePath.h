#pragma once

#include "base/EnumNames.h"
#include "engine/core/Transform.h"
#include "engine/data/Fields.h"

#include <vector>

// A timed path of places and of the points looked at from there, with handles like a drawing program's.
class SplinePath {
public:
    enum class ControlPointMode { Free, Aligned, Mirrored };
    friend ENUM_NAMES(ControlPointMode, Free, Aligned, Mirrored);

    struct SplineControlPoint {
        Vector3 pos;
        Vector3 c1, c2;               // handles on the way in and out, relative to pos
        float c1Time = 0, c2Time = 0; // their offsets in time, as shares of the stretch; c1Time is negative
        ControlPointMode mode = ControlPointMode::Free;
        FIELDS(SplineControlPoint, NoBase, pos, c1, c2, c1Time, c2Time, mode)

        Vector3 c1Absolute() const { return pos + c1; }
        Vector3 c2Absolute() const { return pos + c2; }
        // Bring the other handle in line with the one that was moved.
        void EnforceFromC1() { c2 = EnforceModeCounterpart(c1, c2); }

        static Vector3 Lerp(const SplineControlPoint& a, const SplineControlPoint& b, float t);
        static Vector3 Velocity(const SplineControlPoint& a, const SplineControlPoint& b, float t);

    private:
        Vector3 EnforceModeCounterpart(Vector3 given, Vector3 other) const;
    };

    struct SplineControlTransform {
        SplineControlPoint pos, lookAt;
        float t = 0; // seconds
        FIELDS(SplineControlTransform, NoBase, pos, lookAt, t)
    };

    struct SplineTransform {
        Vector3 pos, lookAtPos, posVelocity, lookAtPosVelocity;
    };

    std::vector<SplineControlTransform> controls; // in order of time
    FIELDS(SplinePath, NoBase, controls)

    const SplineControlTransform* GetControl(int index) const; // none beyond the ends
    SplineTransform TransformForTime(float time) const;        // held at both ends
    void SetTransformForTime(Transform* transform, float time) const;
};
