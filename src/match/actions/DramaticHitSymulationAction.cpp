#include "match/actions/DramaticHitSymulationAction.h"

#include "base/Log.h"
#include "foundation/core/RealTime.h"
#include "foundation/switches/KoruTest.h"
#include "match/recording/TableSituationPreviewCreator.h"
#include "play/PoolGameType.h"
#include "play/PoolMatch.h"
#include "play/PoolMatchUI.h"
#include "play/PoolPlayerBase.h"
#include "play/PoolStarter.h"
#include "play/display/OverPocketDisplay.h"
#include "play/display/SnookerSounds.h"
#include "table/PocketPutManager.h"
#include "table/PoolBall.h"
#include "table/world/KoruPBody.h"
#include "table/world/KoruPWorld.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <utility>

void DramaticHitSymulationAction::Init(TableSituationPreviewCreator& preview,
                                       std::shared_ptr<HitInfo> hitInfo, const HitBallParams& strike,
                                       PoolPlayerBase& striker, PoolGameType& rules, CameraType cameraType) {
    previewCreator = &preview;
    currentHit = std::move(hitInfo);
    hitParams = strike;
    player = &striker;
    gameType = &rules;
    match = rules.match;
    gameCamera = cameraType;
    canUseSounds = KoruTest::useCrowdSounds();
    Log::Info(std::string("Use Crowd Sounds ") + (canUseSounds ? "True" : "False"));
}

void DramaticHitSymulationAction::Start(ActionManager& startedBy) {
    ActionBase::Start(startedBy);
    StartRoutine(InSymulation());
}

Routine DramaticHitSymulationAction::InSymulation() {
    constexpr float shortest = 1; // second: the player stands up
    Begin();
    while (match->IsAnyBallMoving() || symTime < maxTime || symTime <= shortest) {
        ShowFrame();
        co_await NextFrame{};
    }
    while (!match->CanJudgeShot())
        co_await NextFrame{};
    Finish();
}

// -- The strike

void DramaticHitSymulationAction::Begin() {
    for (const Ref<SceneObject>& object : match->starter->topViewTransformsToHide)
        if (object) object->SetActive(false);
    match->ui->overPocketDisplay->Clear();
    PoolBall& aimingBall = *match->getBallByIndex(hitParams.aimingBall);
    match->ApplyThrowToNewAimingBall(aimingBall);
    if (onBeginSimulation) onBeginSimulation();
    match->ClearAllDelegatesAndReatach();
    gameType->FillAvailableBalls(availableBalls, *gameType->currentHit, player.Get());
    gameType->FillNextAvailableBalls(nextAvailableBalls, *gameType->currentHit, player.Get());

    outcome = presimulation.Run(*player, *currentHit, hitParams);

    steps = StrikeSteps::Of(hitParams).value_or(StrikeSteps{});
    stepsTaken = 0;
    symTime = maxTime = 0;
    currentHit->isMoving = true;
    previewCreator->StartRecording(hitParams, *match->starter->selectedTableConfig, *match);
    // While balls roll nothing is allocated: the silent run tells how much there will be.
    const size_t touches = outcome.hitInfo->events.size(), fall = 70;
    previewCreator->ReserveKeyFrames(static_cast<size_t>(presimulation.subSteps) + 2 * touches + fall);
    currentHit->Reserve(currentHit->events.size() + touches);
    events.reserve(touches);
    onTheTable.reserve(match->balls.size());
    player->pottedBalls.reserve(player->pottedBalls.size() + match->balls.size());

    TakeTable();
    match->ApplyForceToCue(hitParams);
    director.Begin({*gameType, *player, hitParams, outcome, *previewCreator, gameCamera});
    effects.Begin(*match, *player, aimingBall, *previewCreator);
    Log::Info("DHS-: Started");
}

// From here on the recording places the balls, and this action steps the world.
void DramaticHitSymulationAction::TakeTable() {
    hasTable = true;
    collisions.Begin(*match, *currentHit, *previewCreator);
    match->dontUpdateBodies = true;
    match->ui->world->ClearWorldEnumerator();
    for (const Ref<PoolBall>& ball : match->balls)
        ball->Get<KoruPBody>()->updateTransform = false;
}

void DramaticHitSymulationAction::GiveTableBack() {
    if (!std::exchange(hasTable, false)) return;
    collisions.End();
    currentHit->isMoving = false;
    if (!match) return;
    director.End();
    effects.End();
    match->dontUpdateBodies = false;
    match->ui->world->ClearWorldEnumerator();
    for (const Ref<PoolBall>& ball : match->balls) {
        auto* body = ball->Get<KoruPBody>();
        body->updateTransform = true;
        if (ball->inGame)
            body->SyncSceneTransform();
        else
            ball->Owner().SetActive(false);
    }
    if (gameType) gameType->SetControllingCamera(false);
}

// -- A frame

void DramaticHitSymulationAction::ShowFrame() {
    const float seconds = GameClock::Current().Delta(), previous = symTime;
    StepWorld(RealTime::deltaTime(), seconds);
    symTime = director.Advance(previous, seconds);
    if (previous == 0 && symTime > 0) { // a cue that is shown has now come to the ball
        match->ui->sounds->CueHitBall(hitParams.cueBallPosition, hitParams.newVelocity.Magnitude());
        effects.OnFirstContact(*currentHit);
    }
    SetTimeForPlayback(previous, symTime);
    effects.Show(symTime);
}

// Whole sub-steps, for as long as the frame was and never behind playback. So the same strike takes the same
// steps however often pictures come.
void DramaticHitSymulationAction::StepWorld(float seconds, float playbackSeconds) {
    const int wanted = std::max(1, static_cast<int>(std::ceil(seconds / steps.subStep)));
    const auto time = [this] { return static_cast<float>(stepsTaken) * steps.subStep; };
    for (int i = 0; match->IsAnyBallMoving() && (i < wanted || time() < symTime + playbackSeconds); i++) {
        match->ui->world->UpdateWorldEnumerator(steps.subStep, steps.window, time());
        stepsTaken++;
        previewCreator->currentTime = time();
        previewCreator->StoreBallMotionState(time(), match->starter->selectedTableConfig->ballY(), true);
    }
    maxTime = previewCreator->totalTime = previewCreator->CalculateMaxTime();
}

// -- The end

void DramaticHitSymulationAction::Finish() {
    SetTimeForPlayback(symTime, std::numeric_limits<float>::infinity()); // what fell on the very last moment
    Log::Info("DHS-: Ended");
    GiveTableBack();
    match->StopAllBalls();
    match->OnShotComplete(false);
    if (manager) EndAction(); // unless the match ended with the shot
    if (onComplete) onComplete();
}

void DramaticHitSymulationAction::OnDestroy() {
    ActionBase::OnDestroy();
    GiveTableBack();
}
