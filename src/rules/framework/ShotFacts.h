#pragma once

#include "play/shots/HitInfo.h"

// What all rules ask about a shot. The match's cue ball counts here, even when another ball was struck.
namespace ShotFacts {

CollisionEvent* FirstContact(const HitInfo& hit); // of the cue ball with another ball
PoolBall* FirstObjectBall(const HitInfo& hit);    // that it met; none when it met none
const HitInfo::Events& Potted(HitInfo& hit, bool includeCueBall);

} // namespace ShotFacts
