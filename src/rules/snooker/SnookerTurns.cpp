#include "base/Log.h"
#include "base/Vector3Ex.h"
#include "foundation/localisation/L10NString.h"
#include "play/PoolMatch.h"
#include "play/PoolMatchUI.h"
#include "play/PoolPlayerBase.h"
#include "play/PoolStarter.h"
#include "play/display/Moments.h"
#include "play/display/SimplifiedScoreDisplay.h"
#include "play/display/SnookerScoreBoard.h"
#include "rules/framework/Judge.h"
#include "rules/framework/MatchBalls.h"
#include "rules/framework/MatchStart.h"
#include "rules/framework/NextTurn.h"
#include "rules/framework/ShotFacts.h"
#include "rules/framework/TableStateCheck.h"
#include "rules/framework/TurnMoment.h"
#include "rules/snooker/SnookerGameType.h"
#include "table/PlaceBallPosition.h"
#include "table/PoolBall.h"

#include <algorithm>

// What a frame of snooker makes of a shot, and how it goes on.

using Format = PoolGameParams::Format;
using enum ContinueFromPointOption;

// -- The verdict

namespace {

// The ball on was not hit first.
constexpr bool IsMiss(FoulRuleType foul) {
    using enum FoulRuleType;
    return foul == CueBallHitNothingFoul || foul == CueBallHitWrongColourFirst || foul == SnookerHitBallOn;
}

constexpr bool IsWrongBall(FoulRuleType foul) {
    using enum FoulRuleType;
    return IsMiss(foul) || foul == PottedWrongColorFoul || foul == SnookerPotColorsInOrder ||
           foul == PotTheBallOn;
}

} // namespace

void SnookerGameType::CountShot(const Verdict& verdict) {
    penalty = PenaltyOfShot();
    Of(OtherSeat()).points += penalty.points;
    if (!verdict.isFoul) CountPots();
}

SnookerGameType::Penalty SnookerGameType::PenaltyOfShot() const {
    HitInfo& hit = *currentHit;
    Penalty sum;
    sum.isCuePotted =
        hit.GetFirstEventOfTypeInvolvingBall(CollisionEvent::Type::BallPotted, match->cueBall.Get());
    sum.isTurnOver = sum.isCuePotted || (hit.isFreeBall && ShotFacts::Potted(hit, false).empty());
    for (FoulRule* rule : hit.affectedFoulRules) {
        const FoulRuleType type = rule->myRuleType();
        sum.isTurnOver |= type == FoulRuleType::ScratchFoul || IsWrongBall(type);
        sum.isWithoutScratch |= IsWrongBall(type);
        sum.isMiss |= ::IsMiss(type);
        sum.points = std::max(sum.points, rule->GetFouldDescription(hit).foulPoints);
    }
    constexpr int smallestFoul = 4;
    if (sum.points > 0) sum.points = std::max(sum.points, smallestFoul);
    return sum;
}

void SnookerGameType::CountPots() {
    Score& score = Of(activePlayerTag());
    if (currentHit->isFreeBall) {
        score.points++;
        return;
    }
    for (const BallState& start : currentHit->stateAtStart.state) {
        if (!start.isInGame || start.ball->inGame || start.ball == match->cueBall) continue;
        match->GetPlayer(activePlayerTag())->pottedBalls.push_back(start.ball);
        score.points += GetScoreForBallType(start.ball->myType);
    }
}

// The cue ball first: colours find their spots taken by it.
void SnookerGameType::OrderTable(bool isFoul) {
    if (PoolBall& cueBall = *match->cueBall; !cueBall.inGame) {
        const bool isFromD = match->starter->gameParams->format != Format::ShootOut;
        const Vector3 place = isFromD ? CueBallPlace() : Vector3{};
        MatchBalls::PutInGame(*match, cueBall,
                              PlaceBallPosition(place, cueBall, *match->world, match->balls, 4));
    }
    TurnGameType::OrderTable(isFoul);
}

void SnookerGameType::FinishTurn(bool passes, TurnFinishReason reason) {
    const bool isTimeout = reason == TurnFinishReason::Timeout;
    Of(activePlayerTag())
        .activeBreak()
        .FinishTurn(*currentHit, passes, isTimeout || penalty.isWithoutScratch, reason);
    TurnGameType::FinishTurn(passes, TurnFinishReason::ShotComplete);
}

// Level scores are decided by the black.
void SnookerGameType::PutBlackInTheGameIfNeeded() {
    if (IsAnyBallInGame() || scores[0].points != scores[1].points) return;
    PoolBall* black = nullptr;
    for (const Ref<PoolBall>& ball : match->balls)
        if (ball != match->cueBall && (!black || ball->myType > black->myType)) black = ball.Get();
    if (!black) return;
    MatchBalls::PutInGame(*match, *match->cueBall, MatchBalls::SpotOf(*match, PoolBallType::BrownBall));
    MatchBalls::PutInGame(
        *match, *black,
        PlaceBallPosition(MatchBalls::SpotOf(*match, black->myType), *black, *match->world, match->balls, 4));
}

void SnookerGameType::GoOn(PoolPlayerBase& striker, const Verdict& verdict) {
    if (verdict.isFoul) ShowActivePlayer();
    PutBlackInTheGameIfNeeded();
    ShowScores();
    SetPlayerBreak();
    if (verdict.end) return match->OnContinueFromPoint(*verdict.end);
    const PoolGameParams& params = *match->starter->gameParams;
    const bool mayEnd = params.canInterruptPlayerBreak || verdict.isFoul || !IsAnyBallInGame();
    if (mayEnd && IsGameWon()) return match->OnContinueFromPoint(GetOptionForWin());
    AfterReplay(striker, verdict.isFoul, [this, isFoul = verdict.isFoul] { OpenNextTurn(isFoul); });
}

void SnookerGameType::OpenNextTurn(bool isFoul) {
    using enum PositionBoundsType;
    const bool isTurnOver = penalty.isTurnOver;
    const ContinueFromPointOption option = isTurnOver ? StartTurnWithFoul
                                           : isFoul   ? ContinueFromPointOption::StartTurn
                                                      : ContinueTurn;
    switch (match->starter->gameParams->format) {
    case Format::ShootOut:
        return match->OnContinueFromPoint(option, KeepInTable);
    case Format::ShootOutCueFromD:
        return match->OnContinueFromPoint(option, !isTurnOver                ? CantMove
                                                  : penalty.isWithoutScratch ? KeepInTable
                                                                             : RestrictInBulk);
    case Format::Clasic:
        return match->OnContinueFromPoint(penalty.isMiss ? StartTurnClassicFoulMiss
                                          : isTurnOver   ? StartTurnClassicFoul
                                          : isFoul       ? StartTurnClassic
                                                         : ContinueTurn,
                                          penalty.isCuePotted ? RestrictInBulk : CantMove);
    }
}

void SnookerGameType::CountTimeout() {
    penalty = {.points = 7};
    Of(OtherSeat()).points += penalty.points;
}

void SnookerGameType::GoOnAfterTimeout() {
    ShowScores();
    SetPlayerBreak();
    if (IsGameWon()) return match->OnContinueFromPoint(GetOptionForWin());
    PutBlackInTheGameIfNeeded();
    TurnGameType::GoOnAfterTimeout();
}

void SnookerGameType::OnReplayShot() {
    if (!currentHit->inGame || currentHit->isMoving || !currentHit->startTurnParams.canPutBallsBack) return;
    match->OnBallsPutBack();
    match->StopTurn();
    currentHit->inGame = false;
    Of(activePlayerTag()).activeBreak().FinishTurn(*currentHit, false, false, TurnFinishReason::Replay);
    SetActivePlayerTag(OtherSeat());
    match->OnContinueFromPoint(RepeatShotClassic);
}

// -- The next turn

void SnookerGameType::Announce(const NextTurn& next) {
    match->ui->snookerScoreBoard->SetActive(true);
    HitInfo& hit = *currentHit;
    const PlayerTurn* missed = next.isRepeat ? MissedTurn() : nullptr;
    hit.isFreeBall =
        missed ? missed->isFreeBall : next.canPutBallsBack && !next.canMoveCueBall && hit.isSnookered;
    match->ui->simplifiedScoreDisplay->SetScores(*this);

    MatchDisplay::Moment moment = TurnMoment::Of(*this, next);
    moment.isFreeBall = hit.isFreeBall;
    moment.isBlackDeciding = IsBlackDeciding();
    using Kind = MatchDisplay::Moment::Kind;
    if (moment.kind == Kind::Foul || moment.kind == Kind::Timeout) {
        moment.points = penalty.points;
        if (penalty.isMiss) moment.why = Judge::FoulName(hit); // `what` only says that it was one
    }
    match->ui->moments->Tell(*match, moment);
    SetStartAim(hit.startTurnParams, next.isRepeat);
    BeginTurn(hit.startTurnParams);
}

// The one that the active player is to play again.
const PlayerTurn* SnookerGameType::MissedTurn() const {
    const PlayerBreak* visit = scores[static_cast<size_t>(activePlayerTag())].LastBreakFinishedForReason(
        TurnFinishReason::ShotComplete);
    return visit ? visit->lastTurn() : nullptr;
}

void SnookerGameType::SetStartAim(StartTurnParams& turn, bool isRepeat) {
    if (isRepeat) {
        const PlayerTurn* missed = MissedTurn();
        const Vector3 velocity = missed ? missed->cueMotion.velocity : Vector3{};
        turn.adjustStartAim = true;
        turn.aimDirection = velocity == Vector3{} ? turn.player->lastHitBallParams.newVelocity : velocity;
        return;
    }
    PoolBalls available;
    FillAvailableBalls(available);
    const PoolBall* target = TableStateCheck::instance()->GetSelectedBall(available, *match);
    if (!target) return;
    turn.adjustStartAim = true;
    turn.aimDirection = Vector3Ex::OnGround(target->body().currentTransform.position -
                                            match->cueBall->body().currentTransform.position)
                            .Normalized();
}
