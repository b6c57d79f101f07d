#pragma once

#include "base/Bounds.h"

#include <optional>
#include <utility>

// A half-line. The Hit operations answer how far along it the nearest point of a thing lies, if it is met.
struct Ray {
    Vector3 origin, direction; // of length 1
    Vector3 At(float distance) const { return origin + direction * distance; }

    // From either side of the plane.
    std::optional<float> HitPlane(Vector3 pointOnPlane, Vector3 normal) const {
        const float approach = Dot(direction, normal);
        if (std::fabs(approach) < 1e-6f) return {};
        const float distance = Dot(pointOnPlane - origin, normal) / approach;
        return distance >= 0 ? std::optional(distance) : std::nullopt;
    }

    // 0 from inside.
    std::optional<float> HitSphere(Vector3 center, float radius) const {
        const Vector3 away = origin - center;
        const float outside = away.SqrMagnitude() - radius * radius;
        if (outside <= 0) return 0.0f;
        const float along = -Dot(away, direction), reach = along * along - outside;
        return along >= 0 && reach >= 0 ? std::optional(along - std::sqrt(reach)) : std::nullopt;
    }

    // 0 from inside.
    std::optional<float> HitBox(const Bounds& box) const {
        float enter = 0, leave = INFINITY;
        const bool meets = Cut(origin.x, direction.x, box.min.x, box.max.x, enter, leave) &&
                           Cut(origin.y, direction.y, box.min.y, box.max.y, enter, leave) &&
                           Cut(origin.z, direction.z, box.min.z, box.max.z, enter, leave);
        return meets ? std::optional(enter) : std::nullopt;
    }

private:
    // Narrows the stretch to what lies between two parallel planes.
    static bool Cut(float origin, float direction, float min, float max, float& enter, float& leave) {
        if (direction == 0) return min <= origin && origin <= max;
        float a = (min - origin) / direction, b = (max - origin) / direction;
        if (a > b) std::swap(a, b);
        enter = std::max(enter, a);
        leave = std::min(leave, b);
        return enter <= leave;
    }
};
