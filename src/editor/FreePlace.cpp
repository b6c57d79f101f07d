#include "editor/FreePlace.h"

#include "base/MathEx.h"
#include "play/PoolChallenges.h"

#include <algorithm>
#include <cmath>

namespace {

// What a ball keeps away from: the distance is that of the two middles.
struct Obstacle {
    Vector2 middle;
    float distance;
};

constexpr float gap = 0.0002f; // so that rounding never lets two balls overlap

std::vector<Obstacle> ObstaclesOn(const TableShape& table, const Challenge& position,
                                  const BallSetting* moved) {
    std::vector<Obstacle> all;
    for (const float x : {-1.0f, 0.0f, 1.0f})
        for (const float z : {-1.0f, 1.0f}) {
            const TableShape::Pocket& pocket = x == 0 ? table.side : table.corner;
            all.push_back({{x * (table.half.x + pocket.outside), z * (table.half.y + pocket.outside)},
                           pocket.radius + table.ballRadius / 2});
        }
    const auto add = [&](const BallSetting& ball) {
        if (&ball != moved) all.push_back({{ball.position.x, ball.position.z}, 2 * table.ballRadius + gap});
    };
    if (position.cueBall) add(*position.cueBall);
    std::ranges::for_each(position.balls, add);
    return all;
}

} // namespace

TableShape TableOf(const Challenge& position) {
    return position.tableConfigIndex == 1 ? TableShape::Snooker() : TableShape::Pool();
}

// The nearest free place touches the cushion or something that is in the way, so those rings are all there is
// to search.
std::optional<Vector3> FreePlace(const Challenge& position, const BallSetting* moved, Vector3 wish) {
    const TableShape table = TableOf(position);
    const Vector2 room = table.half - Vector2{1, 1} * (table.ballRadius + gap);
    const auto onCloth = [&](Vector2 place) {
        return Vector2{std::clamp(place.x, -room.x, room.x), std::clamp(place.y, -room.y, room.y)};
    };
    const std::vector<Obstacle> obstacles = ObstaclesOn(table, position, moved);
    const auto isFree = [&](Vector2 place) {
        return std::ranges::none_of(
            obstacles, [&](const Obstacle& one) { return Distance(one.middle, place) < one.distance; });
    };
    const Vector2 wanted = onCloth({wish.x, wish.z});
    if (isFree(wanted)) return Vector3{wanted.x, 0, wanted.y};

    std::optional<Vector2> best;
    constexpr int steps = 72;
    for (const Obstacle& one : obstacles)
        for (int i = 0; i < steps; i++) {
            const float angle = 2 * MathEx::pi * static_cast<float>(i) / steps;
            const Vector2 place =
                onCloth(one.middle + Vector2{std::cos(angle), std::sin(angle)} * (one.distance + gap));
            if ((!best || Distance(place, wanted) < Distance(*best, wanted)) && isFree(place)) best = place;
        }
    if (!best) return {};
    return Vector3{best->x, 0, best->y};
}
