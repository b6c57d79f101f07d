#include "cameras/shots/SlowMotionFacts.h"

#include "table/PocketDefinition.h"
#include "table/PoolBall.h"

#include <algorithm>

const KoruPhysics::CollidingBody& SlowMotionFacts::BodyOf(const CollisionEvent& event, const PoolBall& ball) {
    return event.collision.CollidingBodyForBody(&ball.body());
}

const CollisionEvent* SlowMotionFacts::FirstHit(const HitInfo& hitInfo) {
    const bool begins =
        !hitInfo.events.empty() && hitInfo.events.front()->type == CollisionEvent::Type::BallHitBall;
    return begins ? hitInfo.events.front().get() : nullptr;
}

const PocketDefinition* SlowMotionFacts::PocketAhead(const TableConfig& table, Vector3 position, Vector3 way,
                                                     float radiuses) {
    const Vector3 direction = way.Normalized();
    const auto ahead = table.table->GetPocketDefinitionWithDirection(position, direction, table.ballRadius());
    if (!ahead.pocket) return nullptr;
    const PocketDefinition& pocket = *ahead.pocket->definition;
    const auto end = table.table->FindCollisionPointWithTable(position, direction, 0, 0.001f);
    const float beside = BallTable::DistanceFromPocket(pocket.GetTransform().Position(), end);
    return beside <= table.ballRadius() * radiuses ? &pocket : nullptr;
}

bool SlowMotionFacts::IsCalmAfter(const HitInfo& hitInfo, float time, const CollisionEvent* expectedPot) {
    using Type = CollisionEvent::Type;
    int touches = 0;
    for (const auto& event : hitInfo.events) {
        if (event->time <= time) continue;
        if (event->type == Type::BallPotted && event.get() != expectedPot) return false;
        touches += event->type == Type::BallHitBall;
    }
    return touches < 2;
}

DramaticShotCameraBase::CameraSettings SlowMotionFacts::View(Vector3 position, Vector3 seen, float fov,
                                                             float speed) {
    return {position, Quaternion::LookRotation(seen - position), fov, speed, speed};
}
