#include "match/actions/ReplayAction.h"

#include "engine/core/GameClock.h"
#include "match/recording/TableSituationPreviewCreator.h"
#include "play/PoolGameType.h"
#include "play/PoolMatch.h"
#include "play/PoolMatchUI.h"
#include "play/PoolPlayerBase.h"
#include "play/PoolStarter.h"
#include "play/display/FwdClicker.h"
#include "play/display/SnookerSounds.h"
#include "play/display/TransitionAnimations.h"
#include "play/shots/HitInfo.h"
#include "table/BallPathDisplay.h"
#include "table/effects/CollisionParticleManager.h"

#include <algorithm>
#include <utility>

ReplayAction::ReplayAction(PoolMatch& match, std::shared_ptr<HitInfo> shot, Completion<> onComplete)
    : match(&match), ui(match.ui), currentHit(std::move(shot)), onComplete(std::move(onComplete)) {
    interuptionHandler = [this] {
        StopEffects();
        OnDestroy();
        this->onComplete();
    };
}

TableSituationPreviewCreator& ReplayAction::Recording() const { return *match->shotRecording; }

void ReplayAction::Start(ActionManager& startedBy) {
    ActionBase::Start(startedBy);
    ui->transitionAnimations->Show({[this] { InitReplay(); }}, {[this] { StartRoutine(DoReplay()); }});
}

// Nothing is seen meanwhile.
void ReplayAction::InitReplay() {
    ui->HideAllPlayerItems();
    table.Take(*match);
    if (!Recording().IsOf(currentHit->hitBallParams)) { // its balls rolled live
        currentHit->stateAtStart.SetState(*match);
        Recording().CreateTableMotionFromMatch(*currentHit, *match);
    }
    shotCamera.Init(*match->gameType);
    shotCamera.gameType = match->gameType;
    if (followsBall) view.CreatePlanFollowBall(*currentHit, *match);
    if (!view.GetCameraPoint()) view.CreatePlanTop(*match);
    stroke.Begin(*match, currentHit->playerThatHit->playerTag, currentHit->hitBallParams);
    Recording().SetTimeForPlayback(0);
    stroke.ShowAt(0);
    view.SetCameraTime(0, shotCamera);
    if (ui->ballPathDisplay) ui->ballPathDisplay->Show();
    StopEffects();
}

Routine ReplayAction::DoReplay() {
    ui->fwdClicker->Show({[this] { TearDown(); }}, {});
    const float length = std::max(stroke.secondsTillHit() + Recording().totalTime, stroke.totalSeconds());
    float shown = 0; // seconds of the shot
    for (float time = 0; time <= length; time += GameClock::Current().Delta()) {
        const float now = std::max(0.0f, time - stroke.secondsTillHit());
        Recording().SetTimeForPlayback(now);
        stroke.ShowAt(time);
        view.SetCameraTime(now, shotCamera);
        ShowEvents(shown, now);
        shown = now;
        co_await NextFrame{};
    }
    TearDown();
}

void ReplayAction::ShowEvents(float from, float to) {
    const bool hasEffects = match->starter->gameParams->hasSpecialEffects;
    CollisionParticleManager& particles = *CollisionParticleManager::instance();
    if (from == 0 && to > 0) {
        ui->sounds->CueHitBall(currentHit->hitBallParams.cueBallPosition,
                               currentHit->hitBallParams.newVelocity.Magnitude());
        if (hasEffects) particles.OnCueFirstContact(*currentHit, *match->starter, true);
    }
    for (const CollisionEvent* event : currentHit->GetEventsBetweenTime(from, to)) {
        ui->sounds->OnCollision(event->collision);
        if (hasEffects) particles.OnCollision(*event, *match->starter, true);
    }
}

void ReplayAction::TearDown() {
    StopAllRoutines();
    ui->fwdClicker->Hide();
    ui->transitionAnimations->Show({[this] { EndReplay(); }}, {[this] { Finish(); }});
}

void ReplayAction::EndReplay() {
    stroke.End();
    if (ui->ballPathDisplay) ui->ballPathDisplay->Hide();
    table.GiveBack();
    StopEffects();
}

void ReplayAction::StopEffects() {
    if (match->starter->gameParams->hasSpecialEffects) CollisionParticleManager::instance()->StopAll();
}

void ReplayAction::Finish() {
    Completion<> tell = std::move(onComplete);
    EndAction(); // and with it, perhaps, this object
    tell();
}

void ReplayAction::OnDestroy() {
    ActionBase::OnDestroy();
    if (state != State::Running) return;
    if (ui) {
        ui->fwdClicker->Hide();
        ui->transitionAnimations->Hide();
    }
    stroke.End();
    table.GiveBack();
}
