/*
 * Finds where a ball in hand may lie. A wanted position is first pulled into the area that the
 * turn allows; if another ball takes that place, the ball is swept through it from several
 * directions, and the nearest valid spot beside a ball it touches wins. Heights are left out of
 * the comparisons, as only the place on the cloth matters.
 */
#include "players/CueBallPlacement.h"

#include "aiming/StrikeMotion.h"
#include "base/Quaternion.h"
#include "base/Vector3Ex.h"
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

// The table must have a position for this ball.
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
    // The table is centred on the origin and its size is measured from there to the cushion. A
    // size of 1.8 and a radius of 0.026 leave 1.7714 to either side, a tenth of a radius short of
    // touching.
    const Vector3 room = table.innerTableSize() - Vector3{1, 0, 1} * (1.1f * ballRadius);
    return {Clamp(position.x, -room.x, room.x), position.y, Clamp(position.z, -room.z, room.z)};
}

Vector3 KeepInD(Vector3 position, const BallTable& table) {
    const Vector3 brown = Spot(table, PoolBallType::BrownBall);
    // The yellow spot lies on the rim of the D, so its distance from the brown one is the radius.
    const float radius = OnGround(Spot(table, PoolBallType::YellowBall) - brown).Magnitude();
    const Vector3 way = OnGround(position - brown);
    Vector3 nearest = position;
    if (way.Magnitude() > radius) nearest = brown + way.Normalized() * radius;
    // The line comes after the circle: moving x to the brown spot's x only brings the place nearer
    // to the centre, so it stays inside the circle.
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
        // Judged by the x that was asked for, not by the clamped one.
        nearest.x = BehindLine(nearest.x, position.x, table);
        return nearest;
    }
    case PositionBoundsType::KeepInTable:
    case PositionBoundsType::CantMove:
        break;
    }
    // A ball that cannot be moved gets the same limits as one that is free on the whole table.
    return KeepInTable(position, table, ballRadius);
}

bool CanPlaceBallAt(Vector3 position, const PoolBall& ball, const PoolBalls& balls) {
    // The squared distance of two touching balls, taking both to be of the same size. Equal counts
    // as taken.
    const float room = 4 * ball.radius() * ball.radius();
    return std::ranges::none_of(balls, [&](const Ref<PoolBall>& other) {
        // Potted balls take no room, and the ball being placed does not block itself.
        return other->inGame && other != &ball &&
               OnGround(other->body().currentTransform.position - position).SqrMagnitude() <= room;
    });
}

namespace {

// Looks for the nearest free place to a wanted one.
class FreePlace {
public:
    FreePlace(const PoolPlayerBase& player, const std::optional<CueBallRepositionBounds>& bounds)
        : player(player), bounds(bounds), ball(*player.aimingBall()), radius(ball.radius()),
          table(*player.match->starter->selectedTableConfig->table) {}

    Vector3 Allowed(Vector3 position) const {
        return bounds ? GetClosestPosition(*bounds, position, table, radius) : position;
    }
    bool IsFree(Vector3 position) const { return CanPlaceBallAt(position, ball, player.match->balls); }

    // Rolls the ball through the wanted place and considers where it would first touch each other one.
    void LookBesideBalls(Vector3 wanted, Vector3 way) {
        // The sweep starts three metres before the wanted place, so that balls on the near side
        // are met as well.
        for (const Collision& hit : SphereCastAll(player, radius, {wanted - way * 3, way})) {
            if (hit.ContainsBody(&ball.body()) || hit.collidingBody2()->tag != PoolGameType::PoolBallTag)
                continue;
            const Vector3 other = hit.collidingBody2PositionAtCollision();
            const Vector3 aside = OnGround(hit.collidingBody1PositionAtCollision() - other).Normalized();
            // Slightly more than the two radii of a touch, which IsFree would refuse: for a radius
            // of 0.026 the centres are 0.0533 apart instead of 0.052.
            Consider(OnGround(other + aside * (2.05f * radius), wanted.y), wanted);
        }
    }
    std::optional<Vector3> best;

private:
    void Consider(Vector3 place, Vector3 wanted) {
        const float distance = Vector3Ex::HorizontalDistance(place, wanted);
        if (best && distance >= bestDistance) return;
        // A place outside the bounds is dropped and not pulled inside, because there it could
        // overlap a ball again.
        if (!IsFree(place) || Distance(Allowed(place), place) > 1e-4f ||
            !BallTable::IsBallPositionInTable(place, radius, table.innerTableSize()))
            return;
        best = place;
        bestDistance = distance;
    }

    const PoolPlayerBase& player;
    // Kept by reference, so the bounds must outlive the search.
    const std::optional<CueBallRepositionBounds>& bounds;
    const PoolBall& ball;
    const float radius;
    const BallTable& table;
    // Means something only once best is set.
    float bestDistance = 0;
};

} // namespace

std::optional<Vector3> FindPlaceForBall(const PoolPlayerBase& player, Vector3 desired,
                                        const std::optional<CueBallRepositionBounds>& bounds,
                                        int directions) {
    FreePlace search(player, bounds);
    const Vector3 wanted = search.Allowed(desired);
    if (search.IsFree(wanted)) return wanted;

    const Vector3 from =
        OnGround(wanted - player.aimingBall()->body().currentTransform.position).Normalized();
    // A ball that already lies at the wanted place gives no direction, so any fixed one will do.
    const Vector3 first = Vector3Ex::IsZero(from) ? Axis::forward : from;
    // Eight directions are 45 degrees apart; with none, a taken place yields no result.
    for (int i = 0; i < directions; i++) {
        const float turn = 360 * static_cast<float>(i) / static_cast<float>(directions);
        search.LookBesideBalls(wanted, Quaternion::AngleAxis(turn, Axis::up) * first);
    }
    return search.best;
}
