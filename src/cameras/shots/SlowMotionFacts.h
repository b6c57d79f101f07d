#pragma once

#include "cameras/shots/DramaticShotCameraManager.h"
#include "play/shots/HitInfo.h"
#include "table/BallTable.h"
#include "table/TableConfig.h"

// What slow-motion cameras ask of a shot that is known to its end.
namespace SlowMotionFacts {

const KoruPhysics::CollidingBody& BodyOf(const CollisionEvent& event, const PoolBall& ball);

// None when the shot begins with anything but a ball that hits a ball.
const CollisionEvent* FirstHit(const HitInfo& hitInfo);

// The pocket that a ball on this way ends at, no more than so many radii beside it.
const PocketDefinition* PocketAhead(const TableConfig& table, Vector3 position, Vector3 way, float radiuses);

// After the hit nothing else is potted and balls touch at most once.
bool IsCalmAfter(const HitInfo& hitInfo, float time, const CollisionEvent* expectedPot);

// From `position`, looking at `seen`.
DramaticShotCameraBase::CameraSettings View(Vector3 position, Vector3 seen, float fov, float speed);

} // namespace SlowMotionFacts
