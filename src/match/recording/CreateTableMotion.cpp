#include "match/StrikeSteps.h"
#include "match/actions/RecordedCollisions.h"
#include "match/recording/TableSituationPreviewCreator.h"
#include "physics/PhysicsWorld.h"
#include "play/PoolGameType.h"
#include "play/PoolMatch.h"
#include "play/PoolMatchUI.h"
#include "play/PoolStarter.h"
#include "table/TableConfig.h"
#include "table/world/KoruPWorld.h"

void TableSituationPreviewCreator::CreateTableMotionFromMatch(const HitBallParams& hit, PoolMatch& match) {
    constexpr float longest = 60; // seconds
    const float ballY = match.starter->selectedTableConfig->ballY();
    const StrikeSteps steps = StrikeSteps::Of(hit).value_or(StrikeSteps{});
    KoruPWorld& world = *match.ui->world;
    HitInfo book; // nobody reads it
    book.Init(*match.gameType);
    book.hitBallParams = hit;

    match.StopAllBalls();
    match.ApplyThrowToNewAimingBall(*match.getBallByIndex(hit.aimingBall));
    match.world->onCollision.Remove<&PoolMatch::OnKoruPhysicsCollision>(match); // the game knows this shot
    RecordedCollisions collisions;
    collisions.hasSpecialBalls = false;
    collisions.Begin(match, book, *this);
    match.ApplyForceToCue(hit);
    StartRecording(hit, *match.starter->selectedTableConfig, match);
    world.ClearWorldEnumerator();
    float time = 0;
    for (int step = 0; time < longest && match.IsAnyBallMoving(); step++) {
        time = static_cast<float>(step) * steps.subStep;
        world.UpdateWorldEnumerator(steps.subStep, steps.window, time);
        StoreBallMotionState(time + steps.subStep, ballY, true);
    }
    world.ClearWorldEnumerator();
    collisions.End();
    match.world->onCollision.Add<&PoolMatch::OnKoruPhysicsCollision>(match);
    totalTime = CalculateMaxTime();
}

bool TableSituationPreviewCreator::IsOf(const HitBallParams& hit) const {
    const HitBallParams& recorded = tableMotion.hitBallParams;
    return recorded.newVelocity == hit.newVelocity && recorded.cueBallPosition == hit.cueBallPosition &&
           !tableMotion.balls.empty();
}
