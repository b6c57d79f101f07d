#include "modes/practice/PhysicsTestGameType.h"

#include "base/Range.h"
#include "engine/core/GameClock.h"
#include "match/recording/TableSituationPreviewCreator.h"
#include "play/PoolMatch.h"
#include "play/PoolMatchUI.h"
#include "play/PoolStarter.h"
#include "table/PoolBall.h"

DESCRIBED(PhysicsTestGameType)

void PhysicsTestGameType::BackupParams::BackupCurrent() {
    transform = body->currentTransform;
    motion = body->myMotion;
}

void PhysicsTestGameType::BackupParams::RestoreCurrent() const {
    body->currentTransform = transform;
    body->myMotion = motion;
}

void PhysicsTestGameType::OnPlayerHitBall(PoolPlayerBase& player, const HitBallParams& hitParams) {
    before.clear();
    for (const Ref<PoolBall>& ball : match->balls)
        if (ball->inGame) before.emplace_back(&ball->body()).BackupCurrent();
    match->shotRecording->StartRecording(hitParams, *match->starter->selectedTableConfig, *match);
    PoolHitGameType::OnPlayerHitBall(player, hitParams);
}

void PhysicsTestGameType::OnFrame(float seconds) {
    if (match && currentHit->isMoving) {
        TableSituationPreviewCreator& recording = *match->shotRecording;
        recording.totalTime = recording.currentTime += seconds;
        recording.StoreBallMotionState(recording.currentTime);
    }
    PoolHitGameType::OnFrame(seconds);
}

void PhysicsTestGameType::OnShotComplete() {
    constexpr float slow = 0.25f;
    Start(DoPlayRange({0, match->shotRecording->totalTime}, slow));
}

Routine PhysicsTestGameType::DoPlayRange(FloatRange timeRange, float speedFactor) {
    BoardState after;
    after.RecordStatesFromMatch(*match);
    match->ui->ShowStaticCamera();
    match->dontUpdateBodies = true;
    for (float time = timeRange.min; time < timeRange.max;) {
        time += GameClock::Current().RealDelta() * speedFactor;
        normalizedTime = timeRange.InverseLerp(time);
        match->shotRecording->SetVisualStateForTime(time);
        co_await NextFrame{};
    }
    match->dontUpdateBodies = false;
    after.SetState(*match);
    if (currentHit->GetEventsOfType(CollisionEvent::Type::BallPotted, true).empty())
        for (const BackupParams& ball : before)
            ball.RestoreCurrent();
    match->StopAllBalls();
    StartTurn();
}
