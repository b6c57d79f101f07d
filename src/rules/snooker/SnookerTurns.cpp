#include "base/Log.h"
#include "base/Vector3Ex.h"
#include "foundation/localisation/L10NString.h"
#include "play/PoolMatch.h"
#include "play/PoolMatchUI.h"
#include "play/PoolPlayerBase.h"
#include "play/PoolStarter.h"
#include "rules/framework/Judge.h"
#include "rules/framework/MatchBalls.h"
#include "rules/framework/MatchStart.h"
#include "rules/framework/NextTurn.h"
#include "rules/framework/ShotFacts.h"
#include "rules/framework/StrHelper.h"
#include "rules/framework/TableStateCheck.h"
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

// The order counts: each step reads what the ones before it have left.
void SnookerGameType::OnShotComplete() {
    PoolPlayerBase& player = *match->GetPlayer(activePlayerTag());
    const Verdict verdict = JudgeShot();
    if (const auto end = Judge::AskWinRules(*this, player, verdict.isFoul))
        return match->OnContinueFromPoint(*end);
    Judge::AskNominationRules(*this, player, verdict.isFoul);
    if (const std::string foul = Judge::FoulName(*currentHit); !foul.empty())
        match->ui->appearingText->Show("Foul: " + foul, 10);
    KeepMissedPosition(verdict.isMiss);
    BringCueBallBack();
    if (!verdict.isFoul) CountPots();
    Of(OtherSeat()).points += verdict.points;
    OrderTable(verdict.isFoul);
    playerBreak().FinishTurn(*currentHit, false, false, TurnFinishReason::ShotComplete);
    Of(activePlayerTag())
        .activeBreak()
        .FinishTurn(*currentHit, verdict.isFoul, verdict.isWithoutScratch, TurnFinishReason::ShotComplete);
    if (verdict.isFoul) PassTurn();
    match->StopTurn();
    PutBlackInTheGameIfNeeded();
    ShowScores();
    SetPlayerBreak();

    const bool mayEnd =
        match->starter->gameParams->canInterruptPlayerBreak || verdict.isFoul || !IsAnyBallInGame();
    if (mayEnd && IsGameWon()) return match->OnContinueFromPoint(GetOptionForWin());
    ContinueAfter(verdict);
}

SnookerGameType::Verdict SnookerGameType::JudgeShot() {
    HitInfo& hit = *currentHit;
    Verdict verdict;
    verdict.isFoul = Judge::AskFoulRules(*this).isFoul;
    verdict.isCuePotted =
        hit.GetFirstEventOfTypeInvolvingBall(CollisionEvent::Type::BallPotted, match->cueBall.Get());
    verdict.isTurnOver = verdict.isCuePotted || (hit.isFreeBall && ShotFacts::Potted(hit, false).empty());
    for (FoulRule* rule : hit.affectedFoulRules) {
        const FoulRuleType type = rule->myRuleType();
        verdict.isTurnOver |= type == FoulRuleType::ScratchFoul || IsWrongBall(type);
        verdict.isWithoutScratch |= IsWrongBall(type);
        verdict.isMiss |= IsMiss(type);
        verdict.points = std::max(verdict.points, rule->GetFouldDescription(hit).foulPoints);
    }
    constexpr int smallestFoul = 4;
    if (verdict.points > 0) verdict.points = std::max(verdict.points, smallestFoul);
    return verdict;
}

// Its score counts how often it was put back since the last shot that was no miss.
void SnookerGameType::KeepMissedPosition(bool isMiss) {
    HitInfo& hit = *currentHit;
    if (!isMiss) {
        hit.stateMissed = {};
    } else if (!hit.isReplayingMiss) {
        hit.stateMissed.CopyFrom(hit.stateAtStart);
        hit.breakMissed = hit.playerBreak.Clone();
    }
}

void SnookerGameType::BringCueBallBack() {
    PoolBall& cueBall = *match->cueBall;
    if (cueBall.inGame) return;
    const bool isFromD = match->starter->gameParams->format != Format::ShootOut;
    const Vector3 place = isFromD ? CueBallPlace() : Vector3{};
    MatchBalls::PutInGame(*match, cueBall, PlaceBallPosition(place, cueBall, *match->world, match->balls, 4));
}

void SnookerGameType::CountPots() {
    Score& score = Of(activePlayerTag());
    if (currentHit->isFreeBall) {
        score.points++;
        return;
    }
    for (const BallState& start : currentHit->stateAtStart.state) {
        if (!start.isInGame || start.ball->inGame) continue;
        match->GetPlayer(activePlayerTag())->pottedBalls.push_back(start.ball);
        score.points += GetScoreForBallType(start.ball->myType);
    }
}

void SnookerGameType::OrderTable(bool isFoul) {
    for (const auto& rule : resolutionRules)
        rule->ApplyRule(*currentHit, isFoul);
}

void SnookerGameType::PassTurn() {
    playerBreak().Clear();
    SetActivePlayerTag(OtherSeat());
    ShowActivePlayer();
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

void SnookerGameType::ContinueAfter(const Verdict& verdict) {
    using enum PositionBoundsType;
    const bool isTurnOver = verdict.isTurnOver;
    const ContinueFromPointOption option = isTurnOver       ? StartTurnWithFoul
                                           : verdict.isFoul ? ContinueFromPointOption::StartTurn
                                                            : ContinueTurn;
    switch (match->starter->gameParams->format) {
    case Format::ShootOut:
        return match->OnContinueFromPoint(option, KeepInTable);
    case Format::ShootOutCueFromD:
        return match->OnContinueFromPoint(option, !isTurnOver                ? CantMove
                                                  : verdict.isWithoutScratch ? KeepInTable
                                                                             : RestrictInBulk);
    case Format::Clasic:
        return match->OnContinueFromPoint(verdict.isMiss   ? StartTurnClassicFoulMiss
                                          : isTurnOver     ? StartTurnClassicFoul
                                          : verdict.isFoul ? StartTurnClassic
                                                           : ContinueTurn,
                                          verdict.isCuePotted ? RestrictInBulk : CantMove);
    }
}

void SnookerGameType::OnTimeout() {
    constexpr int points = 7;
    match->ui->HideAllPlayerItems();
    currentHit->inGame = false;
    match->StopTurn();
    for (const Ref<PoolPlayerBase>& player : match->players)
        player->OnTimeout();
    Of(OtherSeat()).points += points;
    OrderTable(true);
    playerBreak().FinishTurn(*currentHit, false, false, TurnFinishReason::ShotComplete);
    Of(activePlayerTag()).activeBreak().FinishTurn(*currentHit, true, true, TurnFinishReason::Timeout);
    PassTurn();
    ShowScores();
    SetPlayerBreak();
    if (IsGameWon()) return match->OnContinueFromPoint(GetOptionForWin());
    PutBlackInTheGameIfNeeded();
    match->OnContinueFromPoint(StartTurnWithFoul, PositionBoundsType::KeepInTable);
}

void SnookerGameType::OnReplayShot() {
    if (!currentHit->inGame || currentHit->isMoving || !currentHit->startTurnParams.canPutBallsBack) return;
    match->StopTurn();
    currentHit->inGame = false;
    Of(activePlayerTag()).activeBreak().FinishTurn(*currentHit, false, false, TurnFinishReason::Replay);
    SetActivePlayerTag(OtherSeat());
    match->OnContinueFromPoint(RepeatShotClassic);
}

// -- The next turn

void SnookerGameType::ContinueFromShot(ContinueFromPointOption option, PositionBoundsType positionType) {
    Log::Info("Continue From shat " + std::to_string(static_cast<int>(option)));
    match->StopTurn();
    if (option == Win || option == Lose) {
        OnGameWon(option == Win);
        match->ui->simplifiedScoreDisplay->SetActive(false);
        return match->ui->HideAllPlayerItems();
    }
    const auto next = NextTurn::After(option, positionType, *this);
    if (!next) return;
    if (option != ContinueTurn)
        ShowLabel(option == StartTurnClassicFoulMiss ? StrHelper::Title("foul and a miss!")
                  : next->isRepeat                   ? StrHelper::Title("repeat shot!")
                                                     : StrHelper::GetTurnLabel(*match, activePlayerTag()));
    StartTurn(*next);
}

void SnookerGameType::StartTurn(const NextTurn& next) {
    match->ui->snookerScoreBoard->SetActive(true);
    next.Open(*this);
    HitInfo& hit = *currentHit;
    const PlayerTurn* missed = next.isRepeat ? MissedTurn() : nullptr;
    hit.isFreeBall =
        missed ? missed->isFreeBall : next.canPutBallsBack && !next.canMoveCueBall && hit.isSnookered;
    if (hit.isFreeBall) match->ui->appearingText->Show(L10N("Free Ball: Any Ball is On!").ToString(), 10);
    match->ui->simplifiedScoreDisplay->SetScores(*this);

    StartTurnParams& turn = hit.startTurnParams;
    turn = StartTurnParams::StartTurn(match->GetPlayer(activePlayerTag()), next.canMoveCueBall, false,
                                      CueBallRepositionBounds{.boundsType = next.bounds}, nullptr);
    turn.canPutBallsBack = next.canPutBallsBack;
    SetStartAim(turn, next.isRepeat);
    ShowActivePlayer();
    match->OnStateChangedStartTurn(turn);
    MatchStart::ShowTableToOnlooker(*match);
    if (next.canMoveCueBall && !hit.isMoving)
        match->ui->snookeredLabel->Show(StrHelper::Title("ball in hand"));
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
