/*
 * Turns the collisions of the stepped world into events and key frames that playback reads later.
 * Between Begin and End two handlers listen: one takes the motion with which bodies come into a
 * touch, the other the motion with which they leave it, and writes the event. A pot branches off
 * to OnPot, which moves the ball into the pocket world and has LetFall run its whole drop within
 * the same call. The hit is held by a plain pointer, so it must live as long as the listening
 * lasts.
 */
#include "match/actions/RecordedCollisions.h"

#include "base/Vector3Ex.h"
#include "match/actions/SpecialBalls.h"
#include "match/recording/TableSituationPreviewCreator.h"
#include "play/PoolMatch.h"
#include "play/PoolMatchUI.h"
#include "play/PoolStarter.h"
#include "play/shots/PocketContact.h"
#include "play/shots/ShotWriter.h"
#include "rules/framework/Judge.h"
#include "table/BallTable.h"
#include "table/PocketPutManager.h"
#include "table/PoolBall.h"
#include "table/world/KoruPWorld.h"

#include <algorithm>

using KoruPhysics::Collision;
using Vector3Ex::OnGround;

void RecordedCollisions::Begin(PoolMatch& shownMatch, HitInfo& currentHit,
                               TableSituationPreviewCreator& previewCreator) {
    // Stops listening to the earlier world first, while `world` still points to it. Otherwise its
    // handlers would stay behind.
    End();
    match = &shownMatch;
    hit = &currentHit;
    preview = &previewCreator;
    world = shownMatch.ui->world;
    world->world.onCollision.Add<&RecordedCollisions::OnCollision>(*this);
    world->world.onCollisionGroup.Add<&RecordedCollisions::OnCollisionGroup>(*this);
}

void RecordedCollisions::End() {
    // `world` doubles as the mark of listening: it is set in Begin and cleared here, which makes a
    // second call do nothing.
    if (!world) return;
    world->world.onCollision.Remove<&RecordedCollisions::OnCollision>(*this);
    world->world.onCollisionGroup.Remove<&RecordedCollisions::OnCollisionGroup>(*this);
    world = nullptr;
}

void RecordedCollisions::OnCollision(Collision& collision) {
    CollisionEvent* event = ShotWriter{}.Write(*hit, collision);
    // Pots leave before the test for cancelled collisions, so a cancelled one is still handled as
    // a pot.
    if (event && event->pot) return OnPot(collision, *event);
    if (collision.isCanceled) return; // at a pocket, but not a ball in play

    // Key frames are stored even when the writer made no event of the touch.
    for (const KoruPhysics::CollidingBody* side : {&collision.body1, &collision.body2})
        StoreKeyFrame(*side, side->motionResolution, collision.currentWorldTimeOfImpact);
    if (!event) return;
    if (event->ball2) {
        if (!hasSpecialBalls) return;
        SpecialBalls::TryFrozen(collision, event->frozenRemoved);
        SpecialBalls::TryBomb(*match, collision);
        return;
    }
    constexpr float jaws = 0.15f;
    // The ball that was struck cannot escape; only another ball that touches something other than
    // a ball is tested.
    event->isEscape = event->ball1 != match->getBallByIndex(hit->hitBallParams.aimingBall) &&
                      ShotWriter::IsEscape(collision, *match->starter->selectedTableConfig->table, jaws);
}

void RecordedCollisions::OnCollisionGroup(KoruPhysics::KoruBetterList<Collision>& group) {
    for (const Collision& collision : group)
        for (const KoruPhysics::CollidingBody* side : {&collision.body1, &collision.body2})
            StoreKeyFrame(*side, side->motionBeforeCollision, collision.currentWorldTimeOfImpact);
}

void RecordedCollisions::StoreKeyFrame(const KoruPhysics::CollidingBody& side,
                                       const KoruPhysics::MotionParams& motion, float time) {
    // A body without a track, which has no recorded motion, is skipped.
    if (BallMotion* track = preview->GetBallMotion(side.body->GetUserData<PoolBall>()))
        track->AddCurrentState(time, match->starter->selectedTableConfig->ballY(), side.transformAtCollision,
                               motion, true);
}

// -- Pots

void RecordedCollisions::OnPot(const Collision& collision, CollisionEvent& event) {
    const PocketContact pot = PocketContact::Of(collision);
    PoolBall& ball = *event.ball1;
    KoruPhysics::PhysicsBody& body = *pot.body;
    const KoruPhysics::CollidingBody& side = collision.CollidingBodyForBody(&body);
    body.currentTransform.position = side.transformAtCollision.position;
    // The direction comes from the pocket contact and is scaled by the ball's speed, but by no
    // less than the minimum. With a minimum of 0.5, a ball at 0.2 goes on with 0.5, and one at 3
    // keeps its 3.
    body.myMotion.velocity =
        pot.direction * MathEx::Max(match->starter->minPocketVelocity, body.myMotion.velocity.Magnitude());
    // The ball has to change worlds before LetFall, which steps only the pocket world.
    match->world->RemovePhysicsBody(&body);
    match->pocketWorld->AddPhysicsBody(&body);
    event.isFoul = Judge::AskFoulRules(*hit, {.isRolling = true}).isFoul;

    BallMotion* motion = preview->GetBallMotion(&ball);
    if (motion)
        LetFall(*match->starter, ball, *motion, event.time, match->starter->selectedTableConfig->ballY());
    match->RemoveFallingBody(body);
    body.Stop();
    ball.MoveOutOfGame(*match, true); // playback hides it at the end of its fall
    // Without a track the ball still leaves the game; there is just no last state to hide.
    if (!motion) return;
    BallMotion::BallState last = motion->lastState();
    last.isVisible = false;
    motion->SetLastState(last);
}

// Runs the fall ahead in steps of a thirtieth of a second, for two seconds at the longest. The
// ball's object is borrowed for it: it is set to the height of the cloth, its height is read after
// each step, and at the end it returns to where the screen still shows it.
void RecordedCollisions::LetFall(PoolStarter& hall, PoolBall& ball, BallMotion& motion, float time,
                                 float ballY) {
    constexpr float step = 1.0f / 30, longest = 2; // seconds
    PocketPutManager& pockets = *hall.pocketManager;
    Transform& object = ball.GetTransform();
    const Vector3 shown = object.Position(); // playback is not there yet
    object.SetPosition(OnGround(shown, ballY));
    motion.AddCurrentState(time, object.Position().y, true);
    pockets.AddBody({.body = &ball.body(), .bodyObject = &ball.Owner()});
    for (const float end = time + longest; time < end;) {
        hall.ui->pocketWorld->KoruUpdate(step);
        pockets.DoUpdate(step);
        time += step;
        // The step in which the pocket lets go of the ball is not recorded. A fall that starts at
        // 3 s and ends in the fourth step has frames at 3, 3.03, 3.07 and 3.1.
        if (!pockets.ContainsBody(ball.body())) break;
        motion.AddCurrentState(time, object.Position().y,
                               {pockets.PlaceShown(ball.body()), ball.body().currentTransform.rotation},
                               ball.body().myMotion, true);
    }
    object.SetPosition(shown);
}
