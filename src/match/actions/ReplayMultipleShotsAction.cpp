#include "match/actions/ReplayMultipleShotsAction.h"

#include "engine/core/GameClock.h"
#include "match/actions/SpecialBalls.h"
#include "physics/Collision.h"
#include "play/PoolGameType.h"
#include "play/PoolMatch.h"
#include "play/PoolMatchUI.h"
#include "play/display/SnookerSounds.h"
#include "rules/framework/MatchBalls.h"
#include "table/PoolBall.h"
#include "table/world/KoruPWorld.h"

#include <utility>

ReplayMultipleShotsAction::ReplayMultipleShotsAction(PoolMatch& match,
                                                     std::vector<EndOfTurnResult> acceptedHitParams)
    : match(&match), acceptedHitParams(std::move(acceptedHitParams)) {}

void ReplayMultipleShotsAction::Start(ActionManager& startedBy) {
    ActionBase::Start(startedBy);
    if (acceptedHitParams.empty()) return EndAction();
    match->world->onCollision.Add<&ReplayMultipleShotsAction::OnCollision>(*this);
    match->gameType->SetControllingCamera(true);
    StartRoutine(ReplayWholeGame());
}

Routine ReplayMultipleShotsAction::ReplayWholeGame() {
    for (size_t i = 0;; i = (i + 1) % acceptedHitParams.size()) {
        const EndOfTurnResult& shot = acceptedHitParams[i];
        LayTable(shot);
        stroke.Begin(*match, shot.playerIndexThatHit, shot.hitParams);
        stroke.ShowAt(0);
        co_await Seconds{0.5f};
        float time = 0;
        const auto showStroke = [&] {
            stroke.ShowAt(time);
            time += GameClock::Current().Delta();
        };
        for (; time < stroke.secondsTillHit(); co_await NextFrame{})
            showStroke();
        Strike(shot);
        for (; match->IsAnyBallMoving(); co_await NextFrame{}) {
            showStroke();
            shotCamera.Update();
        }
        shotCamera.End();
        co_await NextFrame{}; // a strike may move nothing
    }
}

void ReplayMultipleShotsAction::LayTable(const EndOfTurnResult& shot) {
    match->dontUpdateBodies = false;
    const std::vector<PoolBallType> types = match->allBallTypes();
    shot.stateAtStart.SetState(*match);
    for (size_t i = 0; i < types.size(); i++) // frozen again, say
        if (PoolBall& ball = *match->balls[i]; ball.myType != types[i]) ball.ChangeType(ball.myType, true);
    PoolBall& struck = *match->getBallByIndex(shot.hitParams.aimingBall);
    struck.body().currentTransform.position = shot.hitParams.cueBallPosition;
    match->ApplyThrowToNewAimingBall(struck);
}

void ReplayMultipleShotsAction::Strike(const EndOfTurnResult& shot) {
    match->ui->world->ClearWorldEnumerator();
    match->lastHitBallParams = shot.hitParams; // in whose steps the match rolls the balls
    match->ui->sounds->CueHitBall(shot.hitParams.cueBallPosition, shot.hitParams.newVelocity.Magnitude());
    match->ApplyForceToCue(shot.hitParams);
    shotCamera.OnStart(*match->gameType);
}

void ReplayMultipleShotsAction::OnCollision(KoruPhysics::Collision& collision) {
    match->ui->sounds->OnCollision(collision);
    shotCamera.OnCollision(collision);
    MatchBalls::DropPotted(*match, collision);
    if (!collision.body1.body->GetUserData<PoolBall>() || !collision.body2.body->GetUserData<PoolBall>())
        return;
    PoolBalls thawed;
    SpecialBalls::TryFrozen(collision, thawed);
    for (const Ref<PoolBall>& ball : thawed)
        ball->ChangeType(ball->myType, true);
    SpecialBalls::TryBomb(*match, collision);
}

void ReplayMultipleShotsAction::OnDestroy() {
    ActionBase::OnDestroy();
    if (state != State::Running || !match || !match->world) return;
    match->world->onCollision.Remove<&ReplayMultipleShotsAction::OnCollision>(*this);
    stroke.End();
    shotCamera.End();
    if (match->gameType) match->gameType->SetControllingCamera(false);
}
