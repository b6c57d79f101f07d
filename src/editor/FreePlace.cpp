/*
 * Finds the place nearest to a wish where a thing can lie on the table without touching anything.
 * The moved thing is shrunk to a point: its size is taken off the cloth and added to every
 * obstacle, so a place needs only one distance test for each. If the wished place is blocked,
 * FreePlace tries points just outside the obstacles and keeps the nearest free one. Vector2 holds
 * x and z of the table here.
 */
#include "editor/FreePlace.h"

#include "base/MathEx.h"
#include "play/stages/PoolChallenges.h"
#include "table/LevelPropsDB.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr float gap = 0.0002f; // so that rounding never lets two things overlap

// What the middle of the moved thing keeps away from: a rectangle, and so much more all round.
struct Obstacle {
    // Both already include the size of the moved thing.
    Vector2 middle, half;
    float distance;

    // Measures how far the place lies outside the rectangle, 0 on an axis where it is within. With
    // half {0.1, 0.05} and distance 0.03, a place 0.12 to the right is 0.02 beyond and blocked;
    // one 0.14 to the right is 0.04 beyond and free.
    bool Blocks(Vector2 place) const {
        const Vector2 beyond{std::max(0.0f, std::abs(place.x - middle.x) - half.x),
                             std::max(0.0f, std::abs(place.y - middle.y) - half.y)};
        return beyond.Magnitude() < distance;
    }
};

// `moved` is compared by address, so it must point at the thing inside `position`; a copy would be
// blocked by its own original.
std::vector<Obstacle> ObstaclesOn(const TableShape& table, const Challenge& position, const void* moved,
                                  Footprint size) {
    std::vector<Obstacle> all;
    for (const float x : {-1.0f, 0.0f, 1.0f})
        for (const float z : {-1.0f, 1.0f}) {
            const TableShape::Pocket& pocket = x == 0 ? table.side : table.corner;
            // Only half the radius is added, so a ball may reach over the rim of a pocket by that
            // much.
            all.push_back({{x * (table.half.x + pocket.outside), z * (table.half.y + pocket.outside)},
                           size.half,
                           pocket.radius + size.radius / 2});
        }
    const auto add = [&](const auto& thing, Footprint room) {
        // The gap also keeps the distance above 0 between two rectangles, without which a place
        // inside would not count as blocked.
        if (&thing != moved)
            all.push_back({{thing.position.x, thing.position.z},
                           size.half + room.half,
                           size.radius + room.radius + gap});
    };
    if (position.cueBall) add(*position.cueBall, Footprint::OfBall(position));
    for (const BallSetting& ball : position.balls)
        add(ball, Footprint::OfBall(position));
    for (const LevelItemDescription& prop : position.props)
        add(prop, Footprint::OfProp(prop));
    return all;
}

} // namespace

TableShape TableOf(const Challenge& position) {
    return position.tableConfigIndex == 1 ? TableShape::Snooker() : TableShape::Pool();
}

float BallRadiusOf(const Challenge& position) {
    return TableOf(position).ballRadius * position.realBallScale();
}

Footprint Footprint::OfProp(const LevelItemDescription& prop) {
    const auto* item = LevelPropsDB::instance()->GetItem(prop.name);
    if (!item) return {};
    // A circle stays one when x and z are scaled alike, so its rotation is not looked at.
    if (item->isRound() && prop.scale.x == prop.scale.z)
        return {{}, item->extents.x * std::abs(prop.scale.x)};
    if (prop.rotation == Vector3{} && prop.scale == Vector3{1, 1, 1}) return {item->extents, 0};
    // The upright rectangle around the turned outline, which can be larger than the prop: a square
    // of half size 0.1 turned by 45 degrees takes about 0.14 each way.
    Vector2 half;
    for (const Vector2 point : item->Outline(prop.rotation, prop.scale))
        half = {std::max(half.x, std::abs(point.x)), std::max(half.y, std::abs(point.y))};
    return {half, 0};
}

// The nearest free place touches the cushion or something that is in the way, so that is all there is to
// search.
std::optional<Vector3> FreePlace(const Challenge& position, const void* moved, Footprint size, Vector3 wish) {
    const TableShape table = TableOf(position);
    // How far the middle may go from the centre of the table before the thing meets the cushion.
    const Vector2 room = table.half - size.half - Vector2{1, 1} * (size.radius + gap);
    const auto onCloth = [&](Vector2 place) {
        return Vector2{std::clamp(place.x, -room.x, room.x), std::clamp(place.y, -room.y, room.y)};
    };
    const std::vector<Obstacle> obstacles = ObstaclesOn(table, position, moved, size);
    const auto isFree = [&](Vector2 place) {
        return std::ranges::none_of(obstacles, [&](const Obstacle& one) { return one.Blocks(place); });
    };
    const Vector2 wanted = onCloth({wish.x, wish.z});
    if (isFree(wanted)) return Vector3{wanted.x, 0, wanted.y};

    std::optional<Vector2> best;
    const auto consider = [&](Vector2 candidate) {
        const Vector2 place = onCloth(candidate);
        // The distance is compared first because isFree goes through the obstacles. Of two places
        // equally near, the earlier one stays.
        if ((!best || Distance(place, wanted) < Distance(*best, wanted)) && isFree(place)) best = place;
    };
    for (const Obstacle& one : obstacles) {
        // A little further out than Blocks asks, so that rounding does not make a candidate
        // collide with the very obstacle it goes round.
        const float distance = one.distance + gap;
        constexpr int steps = 72;
        for (int i = 0; i < steps; i++) { // round its corners
            const float angle = 2 * MathEx::pi * static_cast<float>(i) / steps;
            const Vector2 out{std::cos(angle), std::sin(angle)};
            // Steps of 5 degrees, each starting from the corner its direction points to. For a
            // ball or a pocket, when a ball is moved, half is zero and this is a plain circle.
            consider(one.middle +
                     Vector2{std::copysign(one.half.x, out.x), std::copysign(one.half.y, out.y)} +
                     out * distance);
        }
        for (const float side : {-1.0f, 1.0f}) { // along its sides
            // The clamp gives the point of the side nearest to the wish, which the steps round the
            // corners would miss.
            consider({std::clamp(wanted.x, one.middle.x - one.half.x, one.middle.x + one.half.x),
                      one.middle.y + side * (one.half.y + distance)});
            consider({one.middle.x + side * (one.half.x + distance),
                      std::clamp(wanted.y, one.middle.y - one.half.y, one.middle.y + one.half.y)});
        }
    }
    if (!best) return {};
    return Vector3{best->x, 0, best->y};
}
