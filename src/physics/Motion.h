#pragma once

#include "base/Quaternion.h"

namespace KoruPhysics {

// Metres, seconds and radians. The cloth is the x-z plane, y is up.

struct MotionParams {
    Vector3 velocity;
    Vector3 angularVelocity; // along the axis of turning; its length is the rate

    void Stop() { *this = {}; }
    // Any speed or spin but exact zero counts: a ball that has stopped has exact zeros.
    bool isMoving() const {
        return velocity.x != 0 || velocity.y != 0 || velocity.z != 0 || angularVelocity.x != 0 ||
               angularVelocity.y != 0 || angularVelocity.z != 0;
    }
};

struct Transform {
    Vector3 position;
    Quaternion rotation;

    Vector3 TransformLocalToWorld(Vector3 point) const { return position + rotation * point; }
    // For showing a pose between two steps; t is clamped to 0..1.
    static Transform Lerp(const Transform& a, const Transform& b, float t) {
        return {::Lerp(a.position, b.position, t), ::Lerp(a.rotation, b.rotation, t)};
    }
};

struct TransformAndMotion {
    MotionParams motion;
    Transform transform;
};

} // namespace KoruPhysics
