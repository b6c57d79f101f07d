#include "match/actions/AttemptedPot.h"

#include "play/PoolMatch.h"
#include "play/PoolStarter.h"
#include "play/shots/HitInfo.h"
#include "table/PoolBall.h"

AttemptedPot::AttemptedPot(const HitInfo& hit, const PoolMatch& match) {
    const PoolBall* struck = match.getBallByIndex(hit.hitBallParams.aimingBall);
    contact = hit.GetFirstEventOfTypeInvolvingBall(CollisionEvent::Type::BallHitBall, struck);
    if (!contact) return;
    ball = contact->GetOtherBall(struck);
    resolved = contact->collision;
    resolved.ResolveCollision();
    const KoruPhysics::CollidingBody& sent = resolved.CollidingBodyForBody(&ball->body());
    const TableConfig& config = *match.starter->selectedTableConfig;
    pocket = config.table
                 ->GetPocketDefinitionWithDirection(sent.transformAtCollision.position,
                                                    sent.motionResolution.velocity, config.ballRadius())
                 .pocket;
}
