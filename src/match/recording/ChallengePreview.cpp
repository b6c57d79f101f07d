/*
 * Shows a challenge's strike on the table of the menu hall at any moment asked for. SetTime
 * simulates the whole shot only when the kept motion no longer fits the challenge; otherwise it
 * just places the balls from their key frames. CreateTableMotion runs that simulation in the
 * hall's own world, and OnCollision closes the track of a ball that is potted. The world is
 * emptied before and after, so a hall with an unfinished match is not used.
 */
#include "match/recording/ChallengePreview.h"

#include "match/actions/RecordedCollisions.h"
#include "play/PoolMatch.h"
#include "play/PoolMatchUI.h"
#include "play/PoolStarter.h"
#include "play/shots/PocketContact.h"
#include "play/stages/PoolChallenges.h"
#include "table/BallTable.h"
#include "table/MenuSceneController.h"
#include "table/PocketPutManager.h"
#include "table/PoolBall.h"
#include "table/world/KoruPWorld.h"

#include <algorithm>

using KoruPhysics::Collision;

DESCRIBED(ChallengePreview)

namespace {

// Returned by reference, so the empty state has to be static. With it a challenge without table
// states can be compared and read like the others, as a strike with default values.
const TableState& StrikeOf(const Challenge& challenge) {
    static const TableState none;
    return challenge.tableStates.empty() ? none : challenge.tableStates.front();
}

size_t BallsOf(const Challenge& challenge) {
    return challenge.startBalls().size() + (challenge.startCueBall() ? 1 : 0);
}

} // namespace

PoolStarter* ChallengePreview::Hall() const {
    const MenuSceneController* menu = MenuSceneController::instance();
    PoolStarter* hall = menu ? menu->starter.Get() : nullptr;
    // A match that is done does not stand in the way, only one still being played.
    return hall && hall->ui && !(hall->match && !hall->match->gameDone) ? hall : nullptr;
}

void ChallengePreview::SetTime(float time) {
    const auto challenge = PoolChallenges::instance()->GetChallenge(challengeName);
    if (!challenge || !Hall()) return;
    if (IsRecreateNeeded(*challenge)) CreateTableMotion(*challenge);
    motion.SetTransformsToTime(time);
}

// A new motion is needed for another challenge, another number of balls, another strike, or when a
// ball of the kept motion no longer exists.
bool ChallengePreview::IsRecreateNeeded(const Challenge& challenge) const {
    const TableState& strike = StrikeOf(challenge);
    return shownName != challengeName || motion.balls.size() != BallsOf(challenge) ||
           motion.velocity != strike.velocity || motion.angularVelocity != strike.angleVelocity ||
           std::ranges::any_of(motion.balls, [](const BallMotion& ball) { return !ball.poolBall; });
}

void ChallengePreview::CreateTableMotion(const Challenge& challenge) {
    constexpr float longest = 10; // seconds
    PoolStarter& hall = *Hall();
    const TableConfig& config = hall.GetTableConfig(challenge.tableConfigIndex);
    KoruPWorld& world = *hall.ui->world;
    const std::vector<PoolBall*> balls = MenuSceneController::instance()->SetUpChallenge(challenge);
    shownName = challengeName;
    timesPlayed++;
    motion.Clear();
    // The first ball is the one that gets struck, and front() needs it to exist.
    if (balls.empty()) return;

    world.world.ClearAllBodies();
    config.table->CreateTable(world, *balls.front(), *hall.pocketManager);
    for (PoolBall* ball : balls) {
        motion.balls.push_back({.body = &ball->body(), .poolBall = ball});
        ball->body().isActive = true;
        world.world.AddPhysicsBody(&ball->body());
    }
    config.ApplyPhysicsDefinitionsToWorld(world.world);
    // Throw is switched on for the struck ball alone.
    for (PoolBall* ball : balls)
        ball->body().physicsDefinitions->applyThrow = ball == balls.front();
    motion.velocity = StrikeOf(challenge).velocity;
    motion.angularVelocity = StrikeOf(challenge).angleVelocity;
    balls.front()->body().ApplyForce(KoruPhysics::MotionParams{motion.velocity, motion.angularVelocity});

    ballY = config.ballY();
    world.world.onCollision.Add<&ChallengePreview::OnCollision>(*this);
    const auto isMoving = [](const PoolBall* ball) {
        return ball->body().isActive && ball->body().myMotion.isMoving();
    };
    const float step = world.koruTimestep();
    // The time is a member because OnCollision needs it while the world is being stepped.
    for (now = 0; now < longest; now += step) {
        for (BallMotion& ball : motion.balls)
            ball.AddCurrentState(now, ballY, false);
        // Tested after the frames were added, so the place where the balls come to rest is stored
        // as well.
        if (std::ranges::none_of(balls, isMoving)) break;
        world.KoruUpdate(step);
    }
    world.world.onCollision.Remove<&ChallengePreview::OnCollision>(*this);
    world.world.ClearAllBodies();
}

// Only balls that meet a pocket are handled; other collisions keep their ordinary outcome.
void ChallengePreview::OnCollision(Collision& collision) {
    const PocketContact pot = PocketContact::Of(collision);
    if (!pot.body) return;
    PoolBall* ball = pot.body->GetUserData<PoolBall>();
    BallMotion* track = motion.GetMotion(ball);
    if (!track) return;
    collision.isCanceled = true;
    PoolStarter& hall = *Hall();
    // The body belongs to the pocket world just while LetFall runs. It is taken out again right
    // after, so neither world moves it in the steps that follow.
    hall.ui->world->world.RemovePhysicsBody(pot.body);
    hall.ui->pocketWorld->world.AddPhysicsBody(pot.body);
    // The impact counts as a share of the step: with now at 1.0, a step of 0.02 and an impact at
    // 0.5, the fall begins at 1.01.
    const float time = now + collision.timeOfImpact * hall.ui->world->koruTimestep();
    RecordedCollisions::LetFall(hall, *ball, *track, time, ballY);
    hall.pocketManager->RemoveFallingBody(*pot.body);
    hall.ui->pocketWorld->world.RemovePhysicsBody(pot.body);
    pot.body->Stop();
    pot.body->isActive = false;
    // An invisible last frame closes the track: AddCurrentState then refuses more, so the loop can
    // go on offering frames for this ball. lastState returns a copy, which has to be written back.
    BallMotion::BallState last = track->lastState();
    last.isVisible = false;
    track->SetLastState(last);
}
