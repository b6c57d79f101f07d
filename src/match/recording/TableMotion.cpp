#include "match/recording/TableMotion.h"

#include "base/Vector3Ex.h"

#include <algorithm>

BallMotion* TableMotion::GetMotion(const PoolBall* ball) {
    const auto found = std::ranges::find_if(
        balls, [=](const BallMotion& motion) { return ball && motion.poolBall == ball; });
    return found == balls.end() ? nullptr : &*found;
}

bool TableMotion::isAnyBallMoving() const {
    return std::ranges::any_of(balls, [](const BallMotion& motion) {
        return motion.body->isActive && motion.body->myMotion.isMoving();
    });
}

void TableMotion::SetTransformsToTime(float time) const {
    for (const BallMotion& motion : balls)
        motion.SetTransformToTime(time);
}

void TableMotion::SetVisualTransformsToTime(float time) const {
    for (const BallMotion& motion : balls)
        motion.SetVisualTransformToTime(time);
}

void TableMotion::AddDistancePosition(const BallMotion& motion) {
    const Vector3 way = Vector3Ex::OnGround(motion.body->currentTransform.position - startPosition);
    const Vector3 distance{Dot(way, velocityOrto), 0, Dot(way, velocityNormal)};
    minEventDistance = isEventDistancePresent ? Vector3Ex::Min(minEventDistance, distance) : distance;
    maxEventDistance = isEventDistancePresent ? Vector3Ex::Max(maxEventDistance, distance) : distance;
    isEventDistancePresent = true;
}
