#pragma once

#include "physics/PhysicsBody.h"
#include "play/shots/AimedWay.h"
#include "play/shots/HitBallParams.h"

class PoolGameType;
class PoolPlayerBase;

// What a strike does to the ball, and how high the cue must rise for it. The same for every seat, and the
// same bits everywhere: opponents and aim lines rely on it.

// The strike of all seats but the person's own (players/PersonStroke.cpp): a hit off the centre costs speed.
// The direction has length 1, spin is the tip's place on the ball, x to the right and y up.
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
