#pragma once

#include "play/shots/HitInfo.h"

// How a ball came to its pocket, told from the book of the shot. Angles in degrees. The events need the
// motion that their collisions left: whoever writes the book resolves them first.
namespace ShotGeometry {

// One side of a contact, and how the ball came out of a cushion: 0 straight back, 180 as if nothing were
// there.
const KoruPhysics::CollidingBody& SideOf(const PoolBall& ball, const CollisionEvent& event);
float Reflection(const CollisionEvent& cushion);

// Off a cushion, which it then leaves for some way. The length is a part of the table's.
bool IsBankShotSpecificBall(HitInfo& hit, const PoolBall& ball, Vector3 tableInnerSize, float lengthThreshold,
                            float angleThreshold);
// Hit by a cue ball that came off a cushion.
bool IsOffBankShotSpecificBall(HitInfo& hit, const PoolBall& ball, float angleThreshold);
// Pushed by a faster ball that is not the cue ball.
bool IsCannonSpecificBall(HitInfo& hit, const PoolBall& ball);

// All its turns together. Jaws do not count.
bool isTotalTrajectoryAngleOverThreshold(HitInfo& hit, const PoolBall& ball, float totalAngleThreshold);

} // namespace ShotGeometry
