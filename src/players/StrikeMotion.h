#pragma once

#include "base/Ray.h"
#include "physics/Collision.h"
#include "physics/KoruBetterList.h"
#include "play/HitBallParams.h"

class PoolGameType;
class PoolPlayerBase;

// What a strike does to the ball, how high the cue must rise for it, and what a ball would meet on its way.
// The same for every seat, and the same bits everywhere: opponents and aim lines rely on it.

// The way of a shot on the table: 0 is +z, 90 is -x. AngleForAim is the way back, in -180 to 180.
Vector3 AimDirection(float aimAngle);
float AngleForAim(Vector3 direction);

// The strike of all seats but the person's own (PlayerStroke.h): a hit off the centre costs speed. The
// direction has length 1, spin is the tip's place on the ball, x to the right and y up.
KoruPhysics::MotionParams GetNewMotion(const KoruPhysics::PhysicsBody& ball, Vector3 pointingDirection,
                                       float speed, Vector3 spinSetting);
// A computer's break at plain eight-ball is so many times as hard as the cue alone would make it.
float BreakBoost(const PoolGameType& gameType);
// Which part of the speed is left: for showing a strike before it happens.
float GetSpeedFactorBecauseOfSpin(Vector3 spinSetting);

// Raises the cue over balls and cushions behind the struck ball. Where it would have to rise above the limit,
// the tip moves up the ball instead.
AngleSpinResult FindAngleSpin(const PoolPlayerBase& player, Vector3 spin, float maxAngleDeg, float aimAngle);
AngleSpinResult FindAngleSpin(const PoolPlayerBase& player, Vector3 spin, float maxAngleDeg, float aimAngle,
                              Vector3 cuePosition);

// Everything that a sphere touches on its straight way over the table. The list is good until the next cast;
// it holds the struck ball too.
using Collisions = KoruPhysics::KoruBetterList<KoruPhysics::Collision>;
const Collisions& SphereCastAll(const PoolPlayerBase& player, float radius, const Ray& ray);
const Collisions& SphereCastAll(const PoolPlayerBase& player, const KoruPhysics::PhysicsBody& ball,
                                const Ray& ray);
const Collisions& SphereCastAll(const PoolPlayerBase& player); // the struck ball along the aim
// The first thing that the ball would touch; not colliding when there is none.
KoruPhysics::Collision SphereCastBall(const PoolPlayerBase& player, const KoruPhysics::PhysicsBody& ball,
                                      const Ray& ray);
KoruPhysics::Collision SphereCastCueBall(const PoolPlayerBase& player);

// Where a line that starts on the table leaves it, if it does.
Vector3 MappingReboundEndInTable(const PoolPlayerBase& player, Vector3 start, Vector3 end);
