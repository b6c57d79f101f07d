#pragma once

#include "base/Quaternion.h"

#include <algorithm>

// Finds the nearest place from which a camera that looks a given way sees all that is to be seen, in the
// middle of the room there is.
class ViewFit {
public:
    // Parts of the picture's half that may be filled; along the upper edge there are boards.
    struct Room {
        float sides, above, below;
    };

    ViewFit(Quaternion viewRotation, float fov, float aspect, Room room)
        : rotation(viewRotation), toCamera(viewRotation.Inverse()) {
        const float half = std::tan(fov * 0.5f * degreesToRadians);
        across = half * aspect * room.sides;
        up = half * room.above;
        down = half * room.below;
    }

    void Include(Vector3 point) {
        const Vector3 seen = toCamera * point;
        right = std::max(right, seen.x - across * seen.z);
        left = std::max(left, -seen.x - across * seen.z);
        top = std::max(top, seen.y - up * seen.z);
        bottom = std::max(bottom, -seen.y - down * seen.z);
    }

    Vector3 Position() const {
        const float back = std::max((right + left) / (2 * across), (top + bottom) / (up + down));
        const float lowest = top - up * back, highest = down * back - bottom;
        return rotation * Vector3{(right - left) / 2, (lowest + highest) / 2, -back};
    }

private:
    Quaternion rotation, toCamera;
    float across, up, down; // seen a metre away
    float right = -1e9f, left = -1e9f, top = -1e9f,
          bottom = -1e9f; // where the edges would cut the eye's plane
};
