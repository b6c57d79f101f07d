#pragma once

#include "base/Quaternion.h"

#include <algorithm>

// How far a camera must step back, along the way it looks, until it sees all that is to be seen.
class ViewFit {
public:
    // Parts of the picture's half that may be filled; above there are boards.
    struct Room {
        float sides, above, below;
    };

    // The camera looks at the pivot.
    ViewFit(Vector3 viewPivot, Quaternion viewRotation, float fov, float aspect, Room room)
        : pivot(viewPivot), rotation(viewRotation), toCamera(viewRotation.Inverse()),
          up(std::tan(fov * 0.5f * degreesToRadians)), across(up * aspect), used(room) {}

    // The distance from the pivot at which this point reaches the edge of the room.
    float DistanceFor(Vector3 point) const {
        const Vector3 seen = toCamera * (point - pivot);
        const float upright = seen.y > 0 ? seen.y / (up * used.above) : -seen.y / (up * used.below);
        return std::max(std::fabs(seen.x) / (across * used.sides), upright) - seen.z;
    }
    void Include(Vector3 point) { distance = std::max(distance, DistanceFor(point)); }
    Vector3 Position(float least) const {
        return pivot - rotation * Axis::forward * std::max(least, distance);
    }

private:
    Vector3 pivot;
    Quaternion rotation, toCamera;
    float up, across;
    Room used;
    float distance = 0;
};
