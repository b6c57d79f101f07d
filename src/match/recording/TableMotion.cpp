#include "match/recording/TableMotion.h"

#include <algorithm>

BallMotion* TableMotion::GetMotion(const PoolBall* ball) {
    const auto found = std::ranges::find_if(
        balls, [=](const BallMotion& motion) { return ball && motion.poolBall == ball; });
    return found == balls.end() ? nullptr : &*found;
}

void TableMotion::SetTransformsToTime(float time) const {
    for (const BallMotion& motion : balls)
        motion.SetTransformToTime(time);
}

void TableMotion::SetVisualTransformsToTime(float time) const {
    for (const BallMotion& motion : balls)
        motion.SetVisualTransformToTime(time);
}
