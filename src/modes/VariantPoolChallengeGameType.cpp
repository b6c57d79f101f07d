#include "modes/VariantPoolChallengeGameType.h"

#include "career/VariableCareerConfig.h"
#include "foundation/analytics/Analytics.h"
#include "match/actions/PickupBallsAction.h"
#include "play/PoolMatch.h"
#include "play/PoolMatchUI.h"
#include "play/PoolStarter.h"
#include "play/display/Moments.h"
#include "play/display/NoMoreMovesDialog.h"
#include "play/display/SnookerSounds.h"
#include "play/display/UIScoreLabelsControl.h"
#include "play/shots/ShownShot.h"
#include "rules/framework/MatchBalls.h"
#include "table/PlaceBallPosition.h"
#include "table/PoolBall.h"

#include <algorithm>

DESCRIBED(VariantPoolChallengeGameType)

using EventType = CollisionEvent::Type;
using LevelLabels = MatchDisplay::UIScoreLabelsControl;

int VariantPoolChallengeGameType::movesLeft() const {
    return match->starter->gameParams->numberOfMoves + additionalMoves - state.shotsPlayed - foulPots;
}

int VariantPoolChallengeGameType::NumPotsLeftToPassStage() const {
    int left = 0;
    for (const Ref<PoolBall>& ball : match->balls)
        if (ball->inGame && ball != match->cueBall) left += std::max(1, NumberOfPickups(ball->myType));
    return left;
}

// -- What is shown

std::string VariantPoolChallengeGameType::StageName() const {
    const auto& level = match->starter->gameParams->variableStage;
    return level ? Loc::Format(L10N("Level {0}"), level->index + 1).ToString() : "";
}

// Bombs leave the table without being potted, and what is collected lies there until the shot is over.
MatchDisplay::StageProgress VariantPoolChallengeGameType::Progress() const {
    const auto left = std::ranges::count_if(match->balls, [this](const Ref<PoolBall>& ball) {
        return ball->inGame && ball != match->cueBall && ball->myType != PoolBallType::PickupBallActivated;
    });
    return {.score = challenge->maxScore().score - static_cast<int>(left),
            .movesLeft = std::max(movesLeft() + landed.moves, 0)};
}

// The last ones are called out.
void VariantPoolChallengeGameType::Announce(const NextTurn& next) {
    const int left = movesLeft();
    if (left <= 10)
        match->ui->moments->Tell(*match, {.kind = MatchDisplay::Moment::Kind::Moves, .count = left});
    PoolChallengeGameType::Announce(next);
}

void VariantPoolChallengeGameType::ShowShot(const ShownShot& shot) {
    ShownShot shown = shot;
    shown.canPlayEscapeSounds = false;
    PoolChallengeGameType::ShowShot(shown);
}

// -- Pickup balls

// Each touch takes one pickup off a ball; at the last one it is ready, and counts. What a foul pots costs a
// move.
void VariantPoolChallengeGameType::OnShown(const HitInfo::Events& events, const SimResult& outcome) {
    for (const CollisionEvent* event : events) {
        if (event->type == EventType::BallPotted) {
            const Vector3 pocket = event->pot->currentTransform.position;
            if (event->isFoul)
                ShowPoints(-1, pocket, LevelLabels::StageMoves);
            else if (event->ball1->myType != PoolBallType::PickupBallActivated)
                ShowPoints(1, pocket, LevelLabels::StageScore);
        }
        if (event->type != EventType::BallHitBall) continue;
        for (const Ref<PoolBall>& ball : {event->ball1, event->ball2}) {
            const int pickups = NumberOfPickups(ball->myType);
            if (pickups == 0) continue;
            ball->ChangeType(pickups == 1 ? PoolBallType::PickupBallActivated
                                          : static_cast<PoolBallType>(static_cast<int>(ball->myType) - 1),
                             true);
            if (pickups == 1) // its body may have rolled on
                ShowPoints(1, ball->GetTransform().Position(), LevelLabels::StageScore);
            match->ui->sounds->PlaySoundType(MatchDisplay::SnookerSounds::HitObject::Good, 0.5f);
        }
    }
}

void VariantPoolChallengeGameType::CollectPickups() {
    for (const Ref<PoolBall>& ball : match->balls)
        if (ball->inGame && ball->myType == PoolBallType::PickupBallActivated) {
            ball->MoveOutOfGame(*match, false);
            state.score++;
        }
}

// -- A finished shot

// First what was collected goes, before everybody's eyes.
void VariantPoolChallengeGameType::OnShotComplete() {
    PoolBalls collected;
    std::ranges::copy_if(match->balls, std::back_inserter(collected), [](const Ref<PoolBall>& ball) {
        return ball->inGame && ball->myType == PoolBallType::PickupBallActivated;
    });
    if (collected.empty() || match->gameDone) return PoolChallengeGameType::OnShotComplete();
    actionManager->AddActionToQueue(std::make_shared<PickupBallsAction>(
        *match, std::move(collected), Completion<>{[self = Ref<VariantPoolChallengeGameType>(this)] {
            if (self) self->PoolChallengeGameType::OnShotComplete();
        }}));
}

void VariantPoolChallengeGameType::CountShot(const Verdict& verdict) {
    PoolChallengeGameType::CountShot(verdict);
    foulPots += static_cast<int>(std::ranges::count_if(
        currentHit->GetEventsOfType(EventType::BallPotted, true),
        [](const CollisionEvent* pot) { return pot->isFoul; })); // as the player has seen them counted
    CollectPickups();
}

// A potted cue ball comes back where the level has put it at first.
void VariantPoolChallengeGameType::OrderTable(bool isFoul) {
    if (PoolBall& cueBall = *match->cueBall; !cueBall.inGame && !match->isRussiaPool()) {
        const auto& start = challenge->startCueBall();
        MatchBalls::PutInGame(
            *match, cueBall,
            PlaceBallPosition(start ? start->position : Vector3{}, cueBall, *match->world, match->balls, 4));
    }
    PoolChallengeGameType::OrderTable(isFoul);
}

void VariantPoolChallengeGameType::GoOn(PoolPlayerBase&, const Verdict& verdict) {
    if (verdict.end == ContinueFromPointOption::Win || IsOver()) return OnGameWon(true);
    const bool hasHitBall = !currentHit->GetEventsOfType(EventType::BallHitBall, true).empty();
    Continue(verdict.ballInHand || !hasHitBall);
}

void VariantPoolChallengeGameType::OnFailedShot() { Continue(false); }

void VariantPoolChallengeGameType::Continue(bool isInHand) {
    if (movesLeft() < 1) return OfferMoves();
    GoOnPlaying(isInHand ? ContinueFromPointOption::StartTurnWithFoul
                         : ContinueFromPointOption::ContinueTurn);
}

// As many as the balls need, and two more. Whoever buys them has the cue ball in hand.
void VariantPoolChallengeGameType::OfferMoves() {
    StopClocks();
    ShowProgress();
    const PoolGameParams& params = *match->starter->gameParams;
    const auto balls = std::ranges::count_if(match->balls, [this](const Ref<PoolBall>& ball) {
        return ball->inGame && ball != match->cueBall && ball->myType != PoolBallType::DontTouchType;
    });
    const int moves = std::max(4, static_cast<int>(balls) + 2);
    const int price = params.variableStage ? params.variableStage->priceForMoreMoves : 0;
    match->ui->noMoreMovesDialog->Show(
        {.movesToBuy = moves,
         .price = {price, CurrencyType::korudollars},
         .onCompleteDelegate = {[self = Ref<VariantPoolChallengeGameType>(this), moves, price](bool playsOn) {
             if (!self || self->match->gameDone) return;
             if (!playsOn) return self->EndAttempt();
             self->additionalMoves += moves - std::min(self->movesLeft(), 0);
             self->state.totalCashSpend += price;
             self->state.rewinds++;
             using Event = Analytics::VariableStageEvent;
             const auto& level = self->match->starter->gameParams->variableStage;
             Event(Event::EventType::BuyMoreTurns, level.get(), self->match.Get()).Send();
             self->Continue(true);
         }}});
}
