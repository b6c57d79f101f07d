/*
 * Tries directions on the pocket's far side of a ball and scores each place there for a cue ball.
 * The ghost is the cue ball's centre at contact, and all distances are measured from it, in ball
 * widths. For each direction a cast gives the free space, from which a distance is chosen; the
 * angle score less the penalties for cramped spin and aim then decides.
 */
#include "ai/pool/CuePositionSearch.h"

#include "ai/PoolAIPlayers.h"
#include "base/Vector3Ex.h"
#include "table/BallCast.h"

using KoruPhysics::Collision;
using Vector3Ex::OnGround;

// Keeps references only, so the world, the cue ball and the shared settings must outlive the
// search.
CuePositionSearch::CuePositionSearch(KoruPhysics::PhysicsWorld& world,
                                     const KoruPhysics::PhysicsBody& cueBall, float radius)
    : world(world), cueBall(cueBall), radius(radius), info(PoolAIPlayers::instance()->playerPosInfo) {}

CuePositionSearch::Place CuePositionSearch::FindCueballPosition(Vector3 objectBallPosition,
                                                                Vector3 pocketToObjectBallDirection) {
    const Vector3 straight = pocketToObjectBallDirection;
    const Vector3 ghost = objectBallPosition + straight * (2 * radius);
    const Curve& angleScore = PoolAIPlayers::instance()->cuePlaceAngleScoreCurve;
    Place best{ghost, ghost};
    // A direction must score above zero to win. If none does, the ghost place itself is returned.
    float bestScore = 0;
    // Straight behind the ball first, then half way to each side, and so on between those.
    for (float step = 90; step > 10; step /= 2)
        for (float angle = step; angle < 180; angle += 2 * step) {
            // The steps 90, 45, 22.5 and 11.25 give 1, 2, 4 and 8 angles, 15 directions without a
            // repeat: 0, then -45 and 45, then -67.5, -22.5, 22.5 and 67.5, and so on.
            const Vector3 direction = Quaternion::AngleAxis(angle - 90, Axis::up) * straight;
            const AvailableSpace space = getAvailableSpaceInfo(ghost, direction);
            const float distance = findBestCueDistance(space.maxSpace);
            const float score = angleScore(Dot(direction, straight)) * info.angleWeight -
                                (getSpinPenalty(space, distance) + getAimPenalty(distance));
            if (score <= bestScore) continue;
            bestScore = score;
            best.cuePosition = ghost + direction * (distance * 2 * radius);
        }
    return best;
}

CuePositionSearch::AvailableSpace CuePositionSearch::getAvailableSpaceInfo(Vector3 start, Vector3 direction) {
    constexpr float acrossTheTable = 5;
    const Collision* first = GetFirstCollision({{start, direction}, radius, acrossTheTable}, cueBall, world);
    if (!first) return {};
    const float way = Vector3Ex::HorizontalDistance(first->collidingBody1PositionAtCollision(), start);
    const Vector3 toContact = OnGround(first->collisionPoint - start).Normalized();
    // A third of a radius is kept clear of the obstacle. With radius 0.03, a way of 0.33 leaves
    // 0.3201 / 0.06, or about 5.3 balls.
    return {MathEx::Max(0.0f, way - 0.33f * radius) / (2 * radius), Dot(direction, toContact),
            !first->collidingBody2()->isDynamic()};
}

float CuePositionSearch::findBestCueDistance(float space) const {
    if (info.preferedPositionInBalls < space) return info.preferedPositionInBalls;
    const float wanted = info.aimRangeInBalls + info.spinRangeInBalls;
    // Leaves the whole spin range free behind the ball. With an aim range of 4, a spin range of 3
    // and a space of 10, it picks between 4 and 7, so two calls may differ.
    if (space > wanted) return info.aimRangeInBalls + Chance::Search().Range(0.0f, space - wanted);

    // Too little for both: whichever costs less gives way.
    const float forAim = MathEx::Min(info.aimRangeInBalls, space);
    // With the same ranges and a space of 5, forAim is 4 and withSpin is 2. Spin would then cost
    // 2/3 of its weight and aim 1/2, so under equal weights the ball goes to 2.
    const float withSpin = space - MathEx::Min(info.spinRangeInBalls, space);
    const float spin = info.spinPenaltyWeight * InverseLerp(withSpin, space, forAim);
    const float aim = info.aimPenaltyWeight * (1 - InverseLerp(0, forAim, withSpin));
    return MathEx::Min(aim < spin ? withSpin : forAim, space);
}

float CuePositionSearch::getSpinPenalty(const AvailableSpace& space, float distance) const {
    const float free = space.maxSpace - info.spinRangeInBalls;
    // Unlimited space makes free infinite as well, and this return keeps infinity out of
    // InverseLerp.
    if (distance < free) return 0;
    const float penalty = info.spinPenaltyWeight * InverseLerp(free, space.maxSpace, distance);
    if (space.isFirstCollisionLip) return penalty;
    // A ball in the way counts only if it lies almost exactly on the line. Squaring softens a
    // penalty below 1, so that 0.5 becomes 0.25 at full coverage.
    const float covered = space.tangentCoverage < 0.97f ? 0 : penalty * space.tangentCoverage;
    return covered * covered;
}

float CuePositionSearch::getAimPenalty(float distance) const {
    return info.aimPenaltyWeight * (1 - InverseLerp(0, info.aimRangeInBalls, distance));
}
