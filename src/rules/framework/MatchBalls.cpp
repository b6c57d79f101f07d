/*
 * Brings balls into play, back onto the table and down into pockets, keeping body, transform and
 * match in step. New balls and the cue ball go through Lay, which ends in PutInGame; PutBack uses
 * PutInGame too and adds a small movement. On the way out DropPotted recognises a pot and
 * DropIntoPocket hands the ball to the pocket's world. LayChallenge and Settle work on whole
 * tables.
 */
#include "rules/framework/MatchBalls.h"

#include "base/Log.h"
#include "base/Random.h"
#include "base/Vector3Ex.h"
#include "engine/render/MeshRenderer.h"
#include "engine/widgets/Tween.h"
#include "physics/PhysicsWorld.h"
#include "play/PoolMatch.h"
#include "play/PoolStarter.h"
#include "play/shots/PocketContact.h"
#include "play/stages/PoolChallenges.h"
#include "table/BallTable.h"
#include "table/PocketPutManager.h"
#include "table/PoolBall.h"

#include <algorithm>

namespace {

// The type and the looks of the selected table are set before the ball enters the game, so it is
// complete when it gets there.
void Lay(PoolMatch& match, PoolBall& ball, PoolBallType type, Vector3 place) {
    ball.Init(type, &match);
    ball.SetBallLooks(&match.starter->BallLooksOn(*match.starter->selectedTableConfig));
    ball.ChangeType(type, true);
    MatchBalls::PutInGame(match, ball, place);
}

} // namespace

Vector3 MatchBalls::SpotOf(const PoolMatch& match, PoolBallType type) {
    const TableConfig& config = *match.starter->selectedTableConfig;
    const BallTable::BallPosition* spot = config.table->BallPositionForBallType(type);
    // A missing spot is logged and play goes on: the result is then the origin, at the height of a
    // ball.
    if (!spot) Log::Error("The table has no spot for " + EnumText(type));
    return Vector3Ex::OnGround(spot ? spot->positionTransform->transform.Position() : Vector3{},
                               config.ballY());
}

void MatchBalls::PlaceCueBall(PoolMatch& match, Vector3 place) {
    // The match already has its cue ball, so this sets up that one again and creates none.
    Lay(match, *match.cueBall, PoolBallType::CueBall, place);
}

PoolBall& MatchBalls::Add(PoolMatch& match, PoolBallType type, Vector3 place, float scale) {
    PoolBall& ball = match.CreateBall(scale);
    Lay(match, ball, type, place);
    return ball;
}

void MatchBalls::LayChallenge(PoolMatch& match, const Challenge& challenge) {
    // One generator serves the whole table, so the same seed turns the balls the same way. The
    // draws depend on order, the white first and then the list; another draw in between would
    // change the sides shown by the balls after it.
    Random chance(static_cast<uint64_t>(challenge.randomSeedForRotations));
    const auto turn = [&](PoolBall& ball) { // so that no two show the same side
        if (!challenge.shouldRandomizeRotations) return;
        // Braces make the three draws run from left to right, which the arguments of a function
        // call would not promise.
        const Vector3 axis{chance.Range(-1.0f, 1.0f), chance.Range(-1.0f, 1.0f), chance.Range(-1.0f, 1.0f)};
        ball.body().currentTransform.rotation =
            Quaternion::AngleAxis(chance.Range(0.0f, 360.0f), axis.Normalized());
    };
    if (const auto& white = challenge.startCueBall()) {
        PlaceCueBall(match, white->position);
        turn(*match.cueBall);
    }
    for (const BallSetting& setting : challenge.startBalls()) {
        PoolBall& ball = Add(match, setting.type, setting.position, setting.realScale());
        turn(ball);
        // Each ball gets its own copy of the setting, so it does not depend on the challenge
        // staying alive.
        ball.ballSetting = std::make_shared<BallSetting>(setting);
        ball.returnToBallSettingPos = challenge.useOriginalPositionForColors;
    }
    match.starter->selectedTableConfig->ApplyPhysicsDefinitionsToWorld(*match.world);
}

void MatchBalls::PutInGame(PoolMatch& match, PoolBall& ball, Vector3 place) {
    // The height comes from the table, so the caller's y does not matter.
    place.y = match.starter->selectedTableConfig->ballY();
    // The ball may still be falling into a pocket. It is taken out of that fall and stopped first,
    // or its old speed would carry it away from the new place.
    match.RemoveFallingBody(ball.body());
    ball.body().Stop();
    ball.body().currentTransform.position = place;
    // Body and transform are both set, so that the ball is not drawn at its old place.
    ball.GetTransform().SetPosition(place);
    ball.MoveInGame(match);
}

void MatchBalls::PutBack(PoolMatch& match, PoolBall& ball, Vector3 place) {
    PutInGame(match, ball, place);
    if (!ball.ballRenderer) return;
    // Just the renderer is lowered, from 0.15 above to its place in 0.4 seconds; the body already
    // lies there. A ball without a renderer is simply put in place.
    auto& lowered = BeginTween<PositionTween>(ball.ballRenderer->Owner(), 0.4f, Vector3{});
    lowered.from = Axis::up * 0.15f;
    // Sets the start at once, so that the ball is not seen lying on the table before the movement
    // begins.
    lowered.Set(lowered.from);
}

void MatchBalls::DropIntoPocket(PoolMatch& match, PoolBall& ball, Vector3 direction) {
    KoruPhysics::PhysicsBody& body = ball.body();
    // The ball keeps its speed but turns towards the given direction, and a slow one is raised to
    // the minimum: with a minimum of 0.5, a speed of 0.1 becomes 0.5 and 2 stays 2.
    body.myMotion.velocity =
        direction * MathEx::Max(match.starter->minPocketVelocity, body.myMotion.velocity.Magnitude());
    // Leaving takes two calls: this one with true as the fall begins, and one with false when the
    // pocket manager is done, provided that match and ball still exist.
    ball.MoveOutOfGame(match, true);
    match.pocketWorld->AddPhysicsBody(&body);
    match.starter->pocketManager->AddBody(
        {.body = &body, .bodyObject = &ball.Owner(), .onDone = [playing = Ref(&match), fallen = Ref(&ball)] {
             if (playing && fallen) fallen->MoveOutOfGame(*playing, false);
         }});
}

void MatchBalls::DropPotted(PoolMatch& match, KoruPhysics::Collision& collision) {
    const PocketContact pot = PocketContact::Of(collision);
    if (!pot) return;
    // The contact is cancelled, so that the ball falls and does not also bounce. Contacts that are
    // no pot returned above untouched.
    collision.isCanceled = true;
    if (auto* ball = pot.body->GetUserData<PoolBall>())
        DropIntoPocket(match, *ball, pot.direction);
    else
        pot.body->Stop();
}

void MatchBalls::Settle(PoolMatch& match, float speed) {
    for (const Ref<PoolBall>& ball : match.balls) {
        if (ball == match.cueBall) continue;
        // Each ball gets the same small speed in a direction of its own, turned about the vertical
        // by a random angle, so the push stays level. The cue ball is not pushed.
        const Quaternion turn =
            Quaternion::AngleAxis(static_cast<float>(Chance::Play().Range(0, 360)), Axis::up);
        ball->body().ApplyForce(KoruPhysics::MotionParams{turn * Axis::right * speed, {}});
    }
    // One step is usual. The limit counts steps and not time, so that the same rack lies the same everywhere.
    constexpr int mostSteps = 20;
    for (int step = 0; match.IsAnyBallMoving(); step++) {
        // At most twenty calls of Step are made; if a ball still moves then, all are stopped.
        // Either way the rack is at rest for the caller.
        if (step == mostSteps) {
            Log::Warning("CreateBalls: Timeout");
            return match.StopAllBalls();
        }
        match.world->Step(3, 0.01f, 0);
    }
}
