/*
 * Compares the position with that of the last frame and turns the ball about the level axis across
 * its way. Each frame ends by storing position and rotation for the next; disabling forgets them,
 * so a move made meanwhile causes no turn.
 */
#include "table/effects/SphereRotator.h"

#include "base/Vector3Ex.h"

#include <numbers>

DESCRIBED(SphereRotator)

void SphereRotator::OnEnabled() {
    prevRot = GetTransform().Rotation();
    prevPos = GetTransform().Position();
    prevPosKnown = true;
}

void SphereRotator::OnFrame(float) {
    if (!prevPosKnown) return;
    const Vector3 way = Vector3Ex::OnGround(GetTransform().Position() - prevPos);
    if (!Vector3Ex::IsZero(way)) {
        // Slower than a ball that really rolls: numbers stay readable in small pictures.
        const float angle = way.Magnitude() * radiansToDegrees * 0.5f / (radius * std::numbers::pi_v<float>);
        const Vector3 axis = Cross(way.Normalized(), Axis::up);
        GetTransform().SetRotation(Quaternion::AngleAxis(-angle, axis) * prevRot);
    }
    OnEnabled();
}
