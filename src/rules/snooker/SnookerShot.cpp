#include "base/Log.h"
#include "base/Vector3Ex.h"
#include "cues/PoolCueProperties.h"
#include "engine/core/GameClock.h"
#include "foundation/switches/KoruTest.h"
#include "physics/PhysicsWorld.h"
#include "play/MatchDisplay.h"
#include "play/PocketContact.h"
#include "play/PoolMatch.h"
#include "play/PoolMatchUI.h"
#include "play/PoolPlayerBase.h"
#include "play/PoolStarter.h"
#include "play/ShotWriter.h"
#include "play/ShownShot.h"
#include "rules/framework/StrHelper.h"
#include "rules/snooker/NominatedColor.h"
#include "rules/snooker/SnookerGameType.h"
#include "table/PocketPutManager.h"
#include "table/PoolBall.h"

#include <cmath>

// What a frame of snooker does from the start of a turn until the balls rest again.

using HitObject = MatchDisplay::SnookerSounds::HitObject;

// The balls roll already, on the match's own world.
void SnookerGameType::ShowShot(const ShownShot& shot) {
    PoolMatchUI& ui = *match->ui;
    ui.snookerScoreBoard->SetActive(true);
    ui.snookerScoreBoard->SetTimeoutActive(false);
    ui.replayShotButton->Hide();
    ui.appearingText->Hide();
    ui.sounds->CueHitBall(*match->cueBall);
    SetControllingCamera(true);
    isInOwnView = shot.player->isHumanPlayer() && !KoruTest::skipHumanPerspectiveIntro();
    if (!isInOwnView) shotCamera.OnStart(*this);
}

bool SnookerGameType::IsHitNear() const {
    constexpr float soon = 0.1f; // seconds
    const KoruPhysics::PhysicsBody& ball = match->cueBall->body();
    const Vector3 velocity = ball.myMotion.velocity;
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

void SnookerGameType::OnCollision(KoruPhysics::Collision& collision) {
    match->ui->sounds->OnCollision(collision);
    shotCamera.OnCollision(collision);
    constexpr ShotWriter writer{.time = ShotWriter::Time::Position, .isResolving = false};
    const CollisionEvent* event = writer.Write(*currentHit, collision);
    if (!event) return;
    if (event->pot) return OnPot(collision, *event);
    if (event->staticBody && IsTurnedBackAtJaws(collision, *event->ball1))
        match->ui->sounds->PlaySoundType(HitObject::Bad, 1);
}

// The ball leaves the table for the pocket, and the player reads what it was worth.
void SnookerGameType::OnPot(const KoruPhysics::Collision& collision, const CollisionEvent& event) {
    PoolBall& ball = *event.ball1;
    KoruPhysics::PhysicsBody& body = ball.body();
    body.myMotion.velocity =
        PocketContact::Of(collision).direction *
        MathEx::Max(match->starter->minPocketVelocity, body.myMotion.velocity.Magnitude());
    ball.MoveOutOfGame(*match, true);
    match->pocketWorld->AddPhysicsBody(&body);
    match->starter->pocketManager->AddBody(
        {.body = &body, .bodyObject = &ball.Owner(), .onDone = [playing = match, fallen = Ref(&ball)] {
             if (playing && fallen) fallen->MoveOutOfGame(*playing, false);
         }});

    std::string text = std::to_string(currentHit->isFreeBall ? 1 : GetScoreForBallType(ball.myType));
    if (IsFoulSoFar()) {
        text = StrHelper::Title("foul");
        match->ui->sounds->PlaySoundType(HitObject::Bad, 1);
    } else {
        match->ui->sounds->OnBallPottedSound(event, *currentHit, 0);
    }
    match->ui->scoreLabelsControl->Show(text, event.pot->currentTransform.position, activePlayerTag(), {});
}

bool SnookerGameType::IsFoulSoFar() const {
    bool isFoul = false;
    if (foulRules)
        for (const auto& rule : *foulRules) {
            if (!rule->isApplicableToHitInProgress() || !rule->IsFoul(*currentHit)) continue;
            Log::Info("FOUL " + EnumText(rule->myRuleType()));
            isFoul = true;
        }
    return isFoul;
}

// The ball on rattled and came out again.
bool SnookerGameType::IsTurnedBackAtJaws(KoruPhysics::Collision collision, const PoolBall& ball) const {
    if (&ball == match->cueBall || !GetNominatedColor(*currentHit).IsNominated(ball.myType)) return false;
    constexpr float jaws = 0.2f;
    collision.ResolveCollision();
    return ShotWriter::IsEscape(collision, *match->starter->selectedTableConfig->table, jaws);
}

// -- The clock

void SnookerGameType::OnFrame(float seconds) {
    if (!match || match->gameDone) return;
    if (currentHit->isMoving) {
        if (isInOwnView && IsHitNear()) {
            isInOwnView = false;
            shotCamera.OnStart(*this);
        }
        if (!isInOwnView) shotCamera.Update();
        if (match->IsAnyBallMoving()) return;
        currentHit->isMoving = false;
        shotCamera.End();
        SetControllingCamera(false);
        match->OnShotComplete(false);
    } else if (currentHit->inGame && !currentHit->isTimeout) {
        RunTurnClock(seconds);
    }
}

float SnookerGameType::GetTurnMaxTime() const {
    constexpr float turnSeconds = 25;
    const PoolPlayerBase* player = match->GetActivePlayer();
    const PoolCueProperties* cue = player ? player->GetUsedCueProperties() : nullptr;
    return turnSeconds + currentHit->additionalTime + (cue && cue->cue ? cue->addedTime() : 0);
}

void SnookerGameType::RunTurnClock(float seconds) {
    const PoolGameParams& params = *match->starter->gameParams;
    HitInfo& hit = *currentHit;
    PoolMatchUI& ui = *match->ui;
    const GameClock& clock = GameClock::Current();
    hit.spentTime +=
        params.multiplayerParams.useRealTimeIgnoreApplicationPause ? clock.RealDeltaWithPause() : seconds;

    const auto longestWait = static_cast<float>(params.maxWaitTimeForPutBallsBack);
    if (longestWait > 0 && hit.startTurnParams.canPutBallsBack) {
        const float fill = 1 - Clamp01(hit.spentTime / longestWait);
        ui.replayShotButton->UpdateFill(fill);
        if (fill == 0) ui.replayShotButton->Hide();
    }

    const float turn = GetTurnMaxTime(), left = MathEx::Max(turn - hit.spentTime, 0.0f);
    const bool isCounting =
        activePlayerTag() == 0 ? params.canCountPlayer1Time : params.canCountPlayer2Time && clock.Scale() > 0;
    const float fill = isCounting ? left / turn : 1;
    ui.snookerScoreBoard->SetFill(activePlayerTag(), fill,
                                  isCounting ? std::to_string(std::lround(left)) : "Inf");
    ui.simplifiedScoreDisplay->SetFill(fill);
    if (!isCounting || left > 0) return;
    hit.isTimeout = true;
    match->OnShotComplete(true);
}
