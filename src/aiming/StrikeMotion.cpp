/*
 * Works out how the cue ball moves off after a strike and how steeply the cue must be held to
 * clear what lies behind the ball. Spin costs speed by one shared formula, so GetNewMotion and
 * GetSpeedFactorBecauseOfSpin agree. FindAngleSpin looks back along the cue from the tip, keeps
 * the steepest obstacle, raises the spin if the angle would exceed the limit, and last applies the
 * player's own minimum.
 */
#include "aiming/StrikeMotion.h"

#include "aiming/UICue.h"
#include "base/ExactMaths.h"
#include "base/Quaternion.h"
#include "base/Range.h"
#include "base/Vector3Ex.h"
#include "engine/data/Fields.h"
#include "physics/PhysicsWorld.h"
#include "play/PoolGameType.h"
#include "play/PoolMatch.h"
#include "play/PoolMatchUI.h"
#include "play/PoolPlayerBase.h"
#include "play/PoolStarter.h"
#include "table/BallTable.h"
#include "table/PoolBall.h"

#include <algorithm>

using KoruPhysics::Collision;
using KoruPhysics::MotionParams;
using KoruPhysics::PhysicsBody;
using Vector3Ex::OnGround;

namespace {

constexpr float leverLength = 0.6f;  // of the ball's radius: how far off the centre a strike works
constexpr float verticalSpin = 0.8f; // spin above and below the centre counts less than beside it

// How much of the strike goes past the centre, 0 to 0.36.
float OffCentre(Vector3 spin) {
    // Full spin gives 0.6 * 0.6 = 0.36, for which SpeedLeft returns about 0.80. The cap matters
    // only for settings far beyond the rim.
    return std::min(1.0f, 0.6f * leverLength * Vector2{spin.x, spin.y}.Magnitude());
}

// The speed that is left, as a fraction.
float SpeedLeft(float offCentre) { return 1.3157895f / (2.5f * offCentre * offCentre + 1.3157895f); }

// The cue as it lies behind the ball.
struct CueShape {
    FloatRange radius{0.01f, 0.03f}; // at its tip, and a metre behind it
    float circleRadius = 0.02f;      // on the ball's face, that full spin reaches

    static CueShape Of(const PoolPlayerBase& player) {
        // A match without an interface, or without a cue in it, falls back to the default sizes
        // above.
        const UICue* shown = player.match->ui ? player.match->ui->cue.Get() : nullptr;
        return shown ? CueShape{shown->cueRadius, shown->circleRadius} : CueShape{};
    }
    float RadiusAt(float distance) const { return radius.Lerp(distance); }
};

// What the cue must clear, seen from the point where the tip meets the ball.
struct Obstacle {
    float height = 0, distance = 0;

    // An obstacle lower than the cue has a negative height and asks for no angle.
    float Angle() const { return std::max(0.0f, Exact::Atan2(height, distance)); }
    float AngleDeg() const { return Angle() * radiansToDegrees; }
};

Obstacle FindObstacle(const Collision& hit, Vector3 tip, Vector3 side, float tipHeight, float ballRadius,
                      const CueShape& cue) {
    const Vector3 point = hit.collisionPoint;
    // The tip point lies level with the ball's centre along the cue, so one radius is taken off.
    // The lower bound keeps the distance above zero.
    const float distance = std::max(0.001f, OnGround(point - tip).Magnitude() - ballRadius);
    if (hit.collidingBody2()->tag != PoolGameType::PoolBallTag)
        return {0.36f * ballRadius + cue.RadiusAt(distance) - tipHeight, distance};

    // Past a ball that lies beside the line the cue need not rise to its top.
    const float beside = Dot(side, OnGround(hit.collidingBody2PositionAtCollision() - point));
    // The height of the ball's slice above the cue's line: with radius 5 and 3 beside the line it
    // is 4. Further aside than the radius it is 0.
    const float crest = std::sqrt(std::max(0.0f, ballRadius * ballRadius - beside * beside));
    const float toBall = ballRadius + distance, above = cue.RadiusAt(toBall) - tipHeight;
    const Obstacle top{crest + above, toBall};
    const float angle = top.Angle();
    if (angle <= 0) return top;
    // A raised cue touches the ball before its top.
    const auto [sine, cosine] = Exact::SinCos(1.5707964f - angle);
    // Where a line of that slope touches the round slice. At 30 degrees this is 0.87 of the crest
    // high and half a crest nearer than the middle.
    return {crest * sine + above, std::max(0.001f, toBall - crest * cosine)};
}

} // namespace

MotionParams GetNewMotion(const PhysicsBody& ball, Vector3 pointingDirection, float speed,
                          Vector3 spinSetting) {
    const Vector3 forward = pointingDirection.Normalized();
    const Vector3 side = Cross(-forward, Axis::up).Normalized();
    const Vector3 contact =
        (side * spinSetting.x + Axis::up * (verticalSpin * spinSetting.y) - forward).Normalized();
    // Without spin the lever runs along the strike, so the cross product below is zero and the
    // ball starts without turning.
    const Vector3 lever = contact * (leverLength * ball.shape->GetDistanceToSurface());
    const float newSpeed = speed * SpeedLeft(OffCentre(spinSetting));
    // The ball leaves along the table with the full remaining speed, however steep the cue. The
    // slope enters only the turning.
    return {Vector3{pointingDirection.x, 0, pointingDirection.z}.Normalized() * newSpeed,
            Cross(lever, pointingDirection * newSpeed) / ball.shape->MomentOfInertiaWithoutMass()};
}

float BreakBoost(const PoolGameType& gameType) {
    // Compares the class's name as text, so renaming EightBallGameType without this line would
    // lose the boost.
    const ClassInfo* kind = ClassInfo::Of(gameType);
    return gameType.isBreakShot && kind && std::string_view(kind->name) == "EightBallGameType" ? 1.5f : 1;
}

float GetSpeedFactorBecauseOfSpin(Vector3 spinSetting) { return SpeedLeft(OffCentre(spinSetting)); }

AngleSpinResult FindAngleSpin(const PoolPlayerBase& player, Vector3 spin, float maxAngleDeg, float aimAngle) {
    return FindAngleSpin(player, spin, maxAngleDeg, aimAngle,
                         player.aimingBall()->body().currentTransform.position);
}

AngleSpinResult FindAngleSpin(const PoolPlayerBase& player, Vector3 spin, float maxAngleDeg, float aimAngle,
                              Vector3 cuePosition) {
    const PoolBall& ball = *player.aimingBall();
    const CueShape cue = CueShape::Of(player);
    const Vector3 back = -AimDirection(aimAngle), side = Cross(back, Axis::up);
    const float tipHeight = spin.y * cue.circleRadius;
    // Starts from the table's ball height, not from the height in cuePosition, and is moved aside
    // and up by the spin.
    const Vector3 tip =
        Vector3{cuePosition.x, player.match->starter->selectedTableConfig->ballY(), cuePosition.z} +
        side * (spin.x * cue.circleRadius) + Axis::up * tipHeight;

    std::optional<Obstacle> steepest;
    for (const Collision& hit : SphereCastAll(player, cue.radius.min, {tip, back})) {
        // The cast begins inside the struck ball, which must not count as an obstacle.
        if (hit.ContainsBody(&ball.body())) continue;
        const Obstacle obstacle = FindObstacle(hit, tip, side, tipHeight, ball.radius(), cue);
        if (!steepest || obstacle.AngleDeg() >= steepest->AngleDeg()) steepest = obstacle;
    }

    AngleSpinResult result{.newSpin = spin};
    if (steepest) {
        const float steepestSlope = Exact::Tan(maxAngleDeg * degreesToRadians);
        const float excess = steepest->height - steepestSlope * steepest->distance;
        if (excess > 0) {
            // Striking higher lifts the cue by what is too much. With a circleRadius of 0.02, a
            // tip at 0 and an excess of 0.01, the spin becomes 0.5 and the angle meets the limit.
            // An excess of 0.03 stops at spin 1, and the angle stays above the limit.
            result.newSpin.y = std::min(1.0f, (excess + tipHeight) / cue.circleRadius);
            steepest->height += tipHeight - result.newSpin.y * cue.circleRadius;
        }
        result.angleDeg = steepest->AngleDeg();
        result.height = steepest->height;
        result.distance = steepest->distance;
    }

    const Obstacle floor{player.minHeight - tipHeight, player.minDistance};
    // Angle, height and distance change together, so that they describe one and the same obstacle.
    // This also covers a cast that found nothing, where the angle is still 0.
    if (result.angleDeg < floor.AngleDeg()) {
        result.angleDeg = floor.AngleDeg();
        result.height = floor.height;
        result.distance = floor.distance;
    }
    return result;
}
