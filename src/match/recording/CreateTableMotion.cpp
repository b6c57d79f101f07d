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

void TableSituationPreviewCreator::CreateTableMotionFromMatch(HitInfo& shot, PoolMatch& match) {
    constexpr float longest = 60; // seconds
    const HitBallParams& hit = shot.hitBallParams;
    const float ballY = match.starter->selectedTableConfig->ballY();
    const StrikeSteps steps = StrikeSteps::Of(hit).value_or(StrikeSteps{});
    KoruPWorld& world = *match.ui->world;
    shot.Clear();

    match.StopAllBalls();
    match.ApplyThrowToNewAimingBall(*match.getBallByIndex(hit.aimingBall));
    match.world->onCollision.Remove<&PoolMatch::OnKoruPhysicsCollision>(match); // the game knows this shot
    RecordedCollisions collisions;
    collisions.hasSpecialBalls = false;
    collisions.Begin(match, shot, *this);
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
