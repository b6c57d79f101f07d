#include "table/PocketDefinition.h"

#include "base/Vector3Ex.h"
#include "engine/data/Copy.h"
#include "table/world/KoruPShape.h"

DESCRIBED(PocketEdgeDefinition)
DESCRIBED(PocketDefinition)

Vector3 PocketDefinition::GetOpeningPos(float ballRadius) const {
    const float away = pocket->sphere->radius + (oppeningOffset + 1) * ballRadius;
    return GetTransform().Position() + GetTransform().Forward() * away;
}

Vector3 PocketDefinition::GetOpeningPosFromPosition(Vector3 position, float ballRadius) const {
    const Vector3 opening = GetOpeningPos(ballRadius);
    const bool isAtOpening = Vector3Ex::HorizontalDistance(position, opening) <= 2 * ballRadius;
    return isAtOpening ? Vector3Ex::OnGround(GetTransform().Position()) : opening;
}

void PocketDefinition::SetAngle(float angle) {
    Transform& transform = GetTransform();
    transform.SetLocalRotation(Quaternion::AngleAxis(angle, Axis::up));
    const Vector3 place = transform.Position(), look = transform.Forward();
    transform.SetPosition({-std::fabs(place.x) * MathEx::SignZeroPositive(look.x), place.y,
                           -std::fabs(place.z) * MathEx::SignZeroPositive(look.z)});
}

void PocketDefinition::CreateBothEdges() {
    DestroyLeftEdge();
    PocketEdgeDefinition& left = Copy(*rightEdge, rightEdge->Owner().Parent());
    left.Owner().name = "LeftEdge";
    left.GetTransform().SetLocalScale({-1, 1, 1});
    leftEdge = &left;
}

void PocketDefinition::DestroyLeftEdge() {
    if (leftEdge) leftEdge->Owner().Destroy();
}
