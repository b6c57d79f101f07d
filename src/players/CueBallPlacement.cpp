#include "players/CueBallPlacement.h"

#include "base/Quaternion.h"
#include "base/Vector3Ex.h"
#include "physics/PhysicsWorld.h"
#include "play/PoolGameType.h"
#include "play/PoolMatch.h"
#include "play/PoolStarter.h"
#include "table/BallTable.h"
#include "table/PoolBall.h"

#include <algorithm>

using KoruPhysics::Collision;

namespace {

using Vector3Ex::OnGround;

float SideOf(float value) { return MathEx::SignZeroPositive(value); }

Vector3 Spot(const BallTable& table, PoolBallType ball) {
    return table.BallPositionForBallType(ball)->positionTransform->transform.Position();
}

// Not beyond the line through the brown spot: the balls wait on the blue spot's side.
float BehindLine(float x, float wantedX, const BallTable& table) {
    const float line = Spot(table, PoolBallType::BrownBall).x;
    const bool isBeyond = SideOf(wantedX - line) == SideOf(Spot(table, PoolBallType::BlueBall).x - line);
    return isBeyond ? line : x;
}

Vector3 KeepInTable(Vector3 position, const BallTable& table, float ballRadius) {
    const Vector3 room = table.innerTableSize() - Vector3{1, 0, 1} * (1.1f * ballRadius);
    return {Clamp(position.x, -room.x, room.x), position.y, Clamp(position.z, -room.z, room.z)};
}

Vector3 KeepInD(Vector3 position, const BallTable& table) {
    const Vector3 brown = Spot(table, PoolBallType::BrownBall);
    const float radius = OnGround(Spot(table, PoolBallType::YellowBall) - brown).Magnitude();
    const Vector3 way = OnGround(position - brown);
    Vector3 nearest = position;
    if (way.Magnitude() > radius) nearest = brown + way.Normalized() * radius;
    return {BehindLine(nearest.x, nearest.x, table), position.y, nearest.z};
}

} // namespace

Vector3 GetClosestPosition(const CueBallRepositionBounds& bounds, Vector3 position, const BallTable& table,
                           float ballRadius) {
    switch (bounds.boundsType) {
    case PositionBoundsType::RestrictInBulk:
        return KeepInD(position, table);
    case PositionBoundsType::FirstBreak: {
        Vector3 nearest = KeepInTable(position, table, ballRadius);
        nearest.x = BehindLine(nearest.x, position.x, table);
        return nearest;
    }
    case PositionBoundsType::KeepInTable:
    case PositionBoundsType::CantMove:
        break;
    }
    return KeepInTable(position, table, ballRadius);
}

bool CanPlaceBallAt(Vector3 position, const PoolBall& ball, const PoolBalls& balls) {
    const float room = 4 * ball.radius() * ball.radius();
    return std::ranges::none_of(balls, [&](const Ref<PoolBall>& other) {
        return other->inGame && other != &ball &&
               OnGround(other->body().currentTransform.position - position).SqrMagnitude() <= room;
    });
}

std::optional<Vector3> FindPlaceForBall(const PoolPlayerBase& player, Vector3 desired,
                                        const std::optional<CueBallRepositionBounds>& bounds,
                                        int directions) {
    const PoolBall& ball = *player.aimingBall();
    const PoolBalls& balls = player.match->balls;
    const BallTable& table = *player.match->starter->selectedTableConfig->table;
    const float radius = ball.radius();
    const auto allowed = [&](Vector3 position) {
        return bounds ? GetClosestPosition(*bounds, position, table, radius) : position;
    };

    const Vector3 wanted = allowed(desired);
    if (CanPlaceBallAt(wanted, ball, balls)) return wanted;

    const Vector3 from = OnGround(wanted - ball.body().currentTransform.position).Normalized();
    const Vector3 first = from.SqrMagnitude() > 0 ? from : Axis::forward;
    std::optional<Vector3> best;
    float bestDistance = 0;
    for (int i = 0; i < directions; i++) {
        const Vector3 way =
            Quaternion::AngleAxis(360.0f * static_cast<float>(i) / static_cast<float>(directions), Axis::up) *
            first;
        for (const Collision& hit : player.world()->SphereCastAll({.ray = {wanted - way * 5, way},
                                    .maxDistance = 10,
                                    .radius = radius,
                                    .mass = ball.body().shape->mass,
                                    .definitions = ball.body().physicsDefinitions})) {
            if (hit.ContainsBody(&ball.body()) || hit.collidingBody2()->tag != PoolGameType::PoolBallTag)
                continue;
            const Vector3 blocker = hit.collidingBody2PositionAtCollision();
            Vector3 place =
                blocker +
                OnGround(hit.collidingBody1PositionAtCollision() - blocker).Normalized() * (2.05f * radius);
            place.y = wanted.y;
            const float distance = OnGround(place - wanted).Magnitude();
            if ((best && distance >= bestDistance) || !CanPlaceBallAt(place, ball, balls) ||
                !BallTable::IsBallPositionInTable(place, radius, table.innerTableSize()) ||
                Distance(allowed(place), place) > 1e-4f)
                continue;
            best = place;
            bestDistance = distance;
        }
    }
    return best;
}
