#include "play/shots/ShotWriter.h"

#include "base/Vector3Ex.h"
#include "play/shots/HitInfo.h"
#include "play/shots/PocketContact.h"
#include "table/BallTable.h"
#include "table/PoolBall.h"

using KoruPhysics::Collision;

CollisionEvent* ShotWriter::Write(HitInfo& book, Collision& collision) const {
    auto *ball1 = collision.body1.body->GetUserData<PoolBall>(),
         *ball2 = collision.body2.body->GetUserData<PoolBall>();
    PoolBall* ball = ball1 ? ball1 : ball2;
    CollisionEvent* event = nullptr;
    if (const PocketContact pot = PocketContact::Of(collision)) {
        collision.isCanceled = true;
        if (ball && pot.body->isDynamic())
            event = &book.BallPotted(*ball, *pot.pocket);
        else
            pot.body->Stop();
    } else if (ball) {
        KoruPhysics::PhysicsBody& other = ball1 ? *collision.body2.body : *collision.body1.body;
        if (isResolving) collision.ResolveCollision();
        if (ball1 && ball2)
            event = &book.BallHitBall(*ball1, *ball2, collision);
        else if (!other.isDynamic())
            event = &book.BallHitSide(*ball, other);
    }
    if (!event) return nullptr;
    event->collision = collision;
    event->time = collision.currentWorldTimeOfImpact;
    // In the order of happening, so that playback keeps it, whatever a rounding does at the end of a window.
    if (event->index > 0)
        event->time = MathEx::Max(event->time, book.events[static_cast<size_t>(event->index) - 1]->time);
    return event;
}

bool ShotWriter::IsEscape(const Collision& collision, const BallTable& table, float jaws) {
    const bool isLip = collision.ContainsTag(PoolGameType::LipTag);
    if (!isLip && !collision.ContainsTag(PoolGameType::CushionsTag)) return false;
    const PocketDefinition* pocket = table.GetClosestPocket(collision.collisionPoint);
    if (!pocket) return false;
    const Transform& place = pocket->GetTransform();
    if (!isLip && Vector3Ex::HorizontalDistance(place.Position(), collision.collisionPoint) >= jaws)
        return false;
    const KoruPhysics::CollidingBody& ball = collision.CollidingBodyForTag(PoolGameType::PoolBallTag);
    const auto outwards = [&](Vector3 velocity) {
        return Dot(place.Forward(), Vector3Ex::OnGround(velocity));
    };
    return outwards(ball.motionBeforeCollision.velocity) <= 0 && outwards(ball.motionResolution.velocity) > 0;
}
