/*
 * Rates a pot by its geometry and speed and hands the sum to PlaySoundType as an intensity. That
 * only queues it, so the guests are heard in the next late frame and not at once.
 */
#include "base/Vector3Ex.h"
#include "cues/PoolCueConfig.h"
#include "play/PoolGameType.h"
#include "play/PoolMatch.h"
#include "play/PoolStarter.h"
#include "play/shots/HitInfo.h"
#include "table/BallTable.h"
#include "table/PoolBall.h"
#include "table/sound/SnookerSounds.h"

// How much a pot moves the guests: by how long, thin and blind it was, and how hard it was played.

namespace {

Vector3 Way(Vector3 from, Vector3 to) { return Vector3Ex::OnGround(to - from).Normalized(); }

} // namespace

void SnookerSounds::OnBallPottedSound(const CollisionEvent& pot, HitInfo& hit, float matchProgress) {
    const PoolBall* ball = pot.ball1.Get();
    const CollisionEvent* touch =
        hit.GetFirstEventOfTypeInvolvingBall(CollisionEvent::Type::BallHitBall, ball);
    const BallState* cueBall = hit.GetCueBallStateAtStart();
    const BallTable* table = hit.game ? hit.game->match->starter->selectedTableConfig->table.Get() : nullptr;
    // Without a touch between this ball and another, a cue ball at the start, a pocket or a table
    // there is nothing to measure, and the guests stay silent.
    if (!touch || !cueBall || !pot.pot || !table) return;

    const Vector3 place = pot.pot->currentTransform.position;
    const KoruPhysics::PhysicsBody* body = &ball->body();
    const Vector3 from = touch->collision.CollidingBodyForBody(body).transformAtCollision.position;
    const Vector3 striking = touch->collision.OtherCollidingBody(body).motionBeforeCollision.velocity;
    const PocketDefinition* pocket = pot.pot->GetUserData<PocketDefinition>();
    if (!pocket) pocket = table->GetClosestPocket(place);
    if (!pocket) return;

    // `in` is the way the striking ball moved just before the touch. 1 - Dot(toPocket, in) is 0
    // for a full hit and 0.5 for a cut of 60 degrees.
    const Vector3 toPocket = Way(from, place), in = Way({}, striking);
    const Vector3 size = table->tableSize();
    const float difficulty =
        GetDifficulty(Clamp01(Vector3Ex::HorizontalDistance(from, place) / (2 * std::max(size.x, size.z))),
                      1 - Dot(toPocket, in), 1 - Dot(in, Way(cueBall->transform.position, place)),
                      1 + Dot(toPocket, Way({}, pocket->GetTransform().Forward())));
    const float speed = Clamp01(striking.Magnitude() / PoolCueConfig::instance()->MaxSpeed());
    // The first part counts however easy the pot was, the second is scaled by difficulty, and the
    // third follows the striking ball's speed as a share of the cue's fastest.
    PlaySoundType(HitObject::Good, addExcitabilityOfTheCrowd.Lerp(matchProgress) +
                                       excitabilityOfTheCrowd.Lerp(matchProgress) * difficulty +
                                       velocityRangeExcitementRange.Lerp(speed));
}
