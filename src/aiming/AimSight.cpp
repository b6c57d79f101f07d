/*
 * Sends the struck ball along the aim until it meets something, and works out that contact once,
 * in the constructor: where both bodies are then, and how fast and which way they leave. The line
 * lengths are later taken from the stored speeds. The fields for the contact are filled only when
 * isColliding() is true.
 */
#include "aiming/AimSight.h"

#include "aiming/StrikeMotion.h"
#include "base/Vector3Ex.h"
#include "play/PoolGameType.h"
#include "play/PoolMatch.h"
#include "play/PoolPlayerBase.h"
#include "play/shots/HitInfo.h"
#include "table/PoolBall.h"

using Vector3Ex::OnGround;

Vector3 CentreOf(const PoolBall& ball) {
    return OnGround(ball.body().currentTransform.position, ball.GetTransform().Position().y);
}

AimSight::AimSight(const PoolPlayerBase& player, float aimAngle) {
    const KoruPhysics::PhysicsBody& struck = player.aimingBall()->body();
    origin = CentreOf(*player.aimingBall());
    direction = AimDirection(aimAngle);
    radius = struck.shape->GetDistanceToSurface();
    contact = SphereCastBall(player, struck, {origin, direction});
    if (!isColliding()) return;

    // The velocities read below are those after the contact, so it has to be resolved first.
    contact.ResolveCollision();
    ghost = OnGround(contact.collidingBody1PositionAtCollision());
    object = OnGround(contact.collidingBody2PositionAtCollision());
    distance = Vector3Ex::HorizontalDistance(origin, ghost);
    const Vector3 cueVelocity = contact.body1.motionResolution.velocity;
    const Vector3 objectVelocity = contact.body2.motionResolution.velocity;
    cueDirection = cueVelocity.Normalized();
    objectDirection = objectVelocity.Normalized();
    cueSpeed = cueVelocity.Magnitude();
    objectSpeed = objectVelocity.Magnitude();

    const std::string& tag = contact.collidingBody2()->tag;
    const HitInfo& shot = *player.match->gameType->currentHit;
    if (tag == PoolGameType::PoolBallTag) {
        target = Target::Ball;
        ball = contact.collidingBody2()->GetUserData<PoolBall>();
    } else if (tag == PoolGameType::CushionsTag && (shot.isSnookered || shot.isReplayingMiss)) {
        target = Target::Rail;
    }
}

float AimSight::CutAngle() const { return AngleBetween(direction, objectDirection); }

float AimSight::CueLineLength(float longest) const {
    // Equal speeds give the full length; 1 against 3 gives 1.01 / 3.01, about a third. The 0.01
    // prevents a division by zero when the other ball stays still.
    return Lerp(0, longest, (cueSpeed + 0.01f) / (objectSpeed + 0.01f));
}
float AimSight::ObjectLineLength(float longest) const {
    return Lerp(0, longest, (objectSpeed + 0.01f) / (cueSpeed + 0.01f));
}
