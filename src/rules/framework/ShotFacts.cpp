/*
 * Answers questions about a shot from the events recorded in its HitInfo, with the cue ball taken
 * from the match.
 */
#include "rules/framework/ShotFacts.h"

#include "play/PoolGameType.h"
#include "play/PoolMatch.h"
#include "table/PoolBall.h"

CollisionEvent* ShotFacts::FirstContact(const HitInfo& hit) {
    return hit.GetFirstEventOfTypeInvolvingBall(CollisionEvent::Type::BallHitBall,
                                                hit.game->match->cueBall.Get());
}

PoolBall* ShotFacts::FirstObjectBall(const HitInfo& hit) {
    const CollisionEvent* contact = FirstContact(hit);
    // Without a contact there is no event to ask, so the missing event becomes a missing ball.
    return contact ? contact->GetOtherBall(hit.game->match->cueBall.Get()) : nullptr;
}

const HitInfo::Events& ShotFacts::Potted(HitInfo& hit, bool includeCueBall) {
    return hit.GetEventsOfType(CollisionEvent::Type::BallPotted, includeCueBall);
}
