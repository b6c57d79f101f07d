/*
 * Carries a shot from the strike to rest on the match's own world, and runs the turn clock between
 * shots. ShowShot strikes the cue ball and picks a view, OnCollision writes each contact into
 * currentHit, and OnFrame waits until the balls rest and then tells the match that the shot is
 * complete. The flag currentHit->isMoving decides whether a frame belongs to the shot or to the
 * clock. rolledSeconds, set back at each strike, gives the events their times.
 */
#include "rules/framework/LiveGameType.h"

#include "base/Vector3Ex.h"
#include "cameras/CameraBehavioursDB.h"
#include "cameras/GameCamera.h"
#include "engine/render/Camera.h"
#include "foundation/switches/KoruTest.h"
#include "physics/PhysicsWorld.h"
#include "play/MatchDisplay.h"
#include "play/PoolMatch.h"
#include "play/PoolMatchUI.h"
#include "play/PoolPlayerBase.h"
#include "play/PoolStarter.h"
#include "play/shots/PocketContact.h"
#include "play/shots/ShotWriter.h"
#include "play/shots/ShownShot.h"
#include "rules/framework/MatchBalls.h"
#include "rules/framework/StrHelper.h"
#include "table/PoolBall.h"

#include <cmath>

using HitObject = MatchDisplay::SnookerSounds::HitObject;

void LiveGameType::SetUpGame(int startingPlayer) {
    TurnGameType::SetUpGame(startingPlayer);
    const std::string& cameras = match->starter->selectedTableConfig->cameraBehaviourDBName;
    const auto& views = CameraBehavioursDB::GetInstance(cameras)->GetAllShotBehaviours();
    // The first view is set up with the game; a table whose database has none starts without.
    if (!views.empty()) shotCamera.StartWithBehaviour(*this, *views.front());
}

// -- The strike

void LiveGameType::ShowShot(const ShownShot& shot) {
    // Event times count from the strike, so this has to be zero before the first contact is
    // written.
    rolledSeconds = 0;
    match->lastHitBallParams = shot.hit; // its steps are the strike's own
    match->ApplyForceToCue(shot.hit);
    match->SetEffectsIntensity(0, true); // it shone while somebody aimed
    PoolMatchUI& ui = *match->ui;
    Board().SetActive(true);
    Board().SetTimeoutActive(false);
    ui.replayShotButton->Hide();
    ui.appearingText->Hide();
    ui.sounds->CueHitBall(*match->cueBall);
    match->ShowFollowThrough(*shot.player, shot.hit);
    SetControllingCamera(true);
    // The view from above leaves before the own view is considered, and clears that flag itself,
    // as it may still be set from an earlier shot.
    if (shot.camera == CameraType::TopView) return ShowFromAbove();
    // For a person the shot camera is not started yet; OnFrame does that once a hit is near. For
    // other players it starts with the strike.
    isInOwnView = shot.player->isHumanPlayer() && !KoruTest::skipHumanPerspectiveIntro();
    if (!isInOwnView) shotCamera.OnStart(*this);
}

void LiveGameType::ShowFromAbove() {
    isInOwnView = false;
    shotCamera.End();
    const std::string& cameras = match->starter->selectedTableConfig->cameraBehaviourDBName;
    const auto& views = CameraBehavioursDB::GetInstance(cameras)->topViewCameras;
    Camera* camera = match->ui->perspectiveCamera.Get();
    if (views.empty() || !camera) return;
    // A copy, so that the player set below does not end up in the database's own entry.
    TopViewSnookerCamera view = views.front();
    view.playerBase = match->GetPlayer(0);
    view.Start(*camera, nullptr, true);
    view.Update();
    if (auto* game = camera->Get<GameCamera>()) game->isInTopView = true;
}

// Casts the cue ball's shape along its path, as far as it would roll in 0.1 seconds: at speed 3
// that is 0.3 ahead. A faster ball therefore looks further, and the camera gets about the same
// time to change.
bool LiveGameType::IsHitNear() const {
    constexpr float soon = 0.1f; // seconds
    const KoruPhysics::PhysicsBody& ball = match->cueBall->body();
    const Vector3 velocity = ball.myMotion.velocity;
    // After the first event the hit has already happened, and a ball at rest has no direction to
    // cast along. Both end the own view.
    if (!currentHit->events.empty() || Vector3Ex::IsZero(velocity)) return true;
    const auto& ahead =
        match->world->SphereCastAll({.ray = {ball.currentTransform.position, velocity.Normalized()},
                                     .maxDistance = velocity.Magnitude() * soon,
                                     .radius = ball.shape->GetDistanceToSurface(),
                                     .mass = ball.shape->mass,
                                     .definitions = ball.physicsDefinitions});
    for (const KoruPhysics::Collision& hit : ahead)
        if (!hit.ContainsBody(&ball)) return true;
    return false;
}

// -- Contacts

void LiveGameType::OnCollision(KoruPhysics::Collision& collision) {
    // Sound and camera get each contact, even one that the writer below makes no event of.
    match->ui->sounds->OnCollision(collision);
    shotCamera.OnCollision(collision);
    CollisionEvent* event = ShotWriter{.isResolving = false}.Write(*currentHit, collision);
    if (!event) return;
    // rolledSeconds grows once a frame, so contacts of one frame would share a time. At 1.5
    // seconds, events 2 and 3 get 1.5002 and 1.5003 and stay sorted.
    event->time = rolledSeconds + 0.0001f * static_cast<float>(event->index); // in order within a frame, too
    if (event->pot) return OnPot(collision, *event);
    // The sound of regret needs a ball that is on, a fixed body that it touched, and a way back
    // out of the jaws. Pots have returned above.
    if (event->staticBody && IsOn(*event->ball1) && IsTurnedBackAtJaws(collision))
        match->ui->sounds->PlaySoundType(HitObject::Bad, 1);
}

// The ball leaves the table for the pocket, and the player reads what it was worth.
void LiveGameType::OnPot(const KoruPhysics::Collision& collision, const CollisionEvent& event) {
    PoolBall& ball = *event.ball1;
    // The ball falls whether or not the game is judged; sound and text are for judged games.
    MatchBalls::DropIntoPocket(*match, ball, PocketContact::Of(collision).direction);
    if (!IsJudged()) return;

    // Asked as a rolling question, so it leaves the shot's book alone. The full judgement comes
    // when the balls rest.
    const bool isFoul = Judge::AskFoulRules(*currentHit, {.isRolling = true}).isFoul;
    if (isFoul)
        match->ui->sounds->PlaySoundType(HitObject::Bad, 1);
    else
        match->ui->sounds->OnBallPottedSound(event, *currentHit, 0);
    // A foul hides what the ball was worth, and an empty worth shows no label.
    const std::string text = isFoul ? StrHelper::Title("foul") : WorthOf(ball);
    if (!text.empty())
        match->ui->scoreLabelsControl->Show(text, event.pot->currentTransform.position, activePlayerTag(),
                                            {});
}

// It had rattled and comes out again.
bool LiveGameType::IsTurnedBackAtJaws(KoruPhysics::Collision collision) const {
    constexpr float jaws = 0.2f;
    // The contact is a parameter by value because it is resolved here, ahead of time, to learn how
    // the ball comes off; the caller's collision object stays as it was.
    collision.ResolveCollision();
    return ShotWriter::IsEscape(collision, *match->starter->selectedTableConfig->table, jaws);
}

// -- The clock

void LiveGameType::OnFrame(float seconds) {
    if (!match || match->gameDone) return;
    if (currentHit->isMoving) {
        rolledSeconds += seconds;
        if (isInOwnView && IsHitNear()) {
            isInOwnView = false;
            shotCamera.OnStart(*this);
        }
        if (!isInOwnView) shotCamera.Update();
        // Resting balls are not enough: the match must also be ready to judge, and until then each
        // frame comes back here.
        if (match->IsAnyBallMoving() || !match->CanJudgeShot()) return;
        // The shot is closed before the match hears of it, so that what follows finds the camera
        // released. Were the flag still set, the next frame could complete the same shot again.
        currentHit->isMoving = false;
        shotCamera.End();
        SetControllingCamera(false);
        match->OnShotComplete(false);
    } else if (currentHit->inGame && !currentHit->isTimeout) {
        RunTurnClock(seconds);
    }
}

void LiveGameType::RunTurnClock(float seconds) {
    // A limit of zero or less turns the fading of the button off.
    const auto longestWait = static_cast<float>(match->starter->gameParams->maxWaitTimeForPutBallsBack);
    if (longestWait > 0 && currentHit->startTurnParams.canPutBallsBack) {
        // With a limit of 10, 4 seconds spent give a fill of 0.6. At 12 the clamp gives exactly 1,
        // so the fill is exactly 0 and the test below can compare without a tolerance.
        const float fill = 1 - Clamp01(currentHit->spentTime / longestWait);
        match->ui->replayShotButton->UpdateFill(fill);
        if (fill == 0) match->ui->replayShotButton->Hide();
    }
    TurnGameType::RunTurnClock(seconds);
}

void LiveGameType::ShowClock(const ShownClock& clock) {
    // The division is made just for a counting clock; otherwise the ring stays full and the text
    // is Inf.
    const float fill = clock.isCounting ? clock.left / clock.total : 1;
    Board().SetFill(activePlayerTag(), fill,
                    clock.isCounting ? std::to_string(std::lround(clock.left)) : "Inf");
    match->ui->simplifiedScoreDisplay->SetFill(fill);
}
