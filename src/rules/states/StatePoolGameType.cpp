#include "rules/states/StatePoolGameType.h"

#include "base/Log.h"
#include "engine/text/Format.h"
#include "foundation/localisation/L10NString.h"
#include "play/ActionManager.h"
#include "play/GameRecord.h"
#include "play/MatchDisplay.h"
#include "play/PoolMatch.h"
#include "play/PoolMatchUI.h"
#include "play/PoolPlayerBase.h"
#include "play/PoolStarter.h"
#include "play/shots/CommentatorDB.h"
#include "play/shots/ShotClassificationParametersDB.h"
#include "play/shots/ShownShot.h"
#include "play/turns/StateSerializerBase.h"
#include "rules/framework/MatchStart.h"
#include "rules/framework/StrHelper.h"
#include "rules/framework/TurnMoment.h"
#include "rules/states/PoolGameState.h"
#include "table/PoolBall.h"

#include <algorithm>
#include <cmath>
#include <utility>

DESCRIBED(StatePoolGameType)

using Command = PoolGameState::Command;
using enum ContinueFromPointOption;

// -- What is written down

void StatePoolGameType::WriteBreak(PoolGameState& first) const {
    SetBounds(first, PositionBoundsType::FirstBreak);
}

void StatePoolGameType::GoOn(PoolPlayerBase& striker, const Verdict& verdict) {
    Log::Info("Create new state from completed shot");
    const StateRef next = NextState();
    auto& turn = *next->model->startTurnParams;
    SetOption(*next, verdict.isFoul ? ContinueFromPointOption::StartTurn : ContinueTurn);
    turn.didNominateBallTypeInThisTurn = verdict.isGroupGiven;
    const FoulRule* named = Judge::NamedFoul(*currentHit);
    const bool isBreakAgain = named && named->myRuleType() == FoulRuleType::IllegalBreakType;
    SetBounds(*next, isBreakAgain         ? PositionBoundsType::FirstBreak
                     : verdict.ballInHand ? PositionBoundsType::KeepInTable
                                          : PositionBoundsType::CantMove);
    turn.foulReason = Judge::FoulName(*currentHit);
    turn.isNominationNeeded = IsPocketCalled();
    if (verdict.end) next->SetPlayerTagThatWon(*verdict.end == Win ? 0 : 1, *this);
    next->AddShotFromHitInfo(*this, *currentHit, verdict.isFoul);
    if (!verdict.end) return Submit(next);
    TellWhyItIsOver(striker, verdict.isFoul, [this, next] { ShowDecidingShot(next); });
}

// By the table as it lies now; the book of the shot still has the one that it began with.
bool StatePoolGameType::IsPocketCalled() const {
    BoardState now;
    now.RecordStatesFromMatch(*match);
    std::swap(currentHit->stateAtStart, now);
    const bool isCalled =
        StartTurnParams::StartTurn(match->GetPlayer(activePlayerTag()), false, false, {}, match.Get())
            .isNominationOfPocketNeeded;
    std::swap(currentHit->stateAtStart, now);
    return isCalled;
}

// Everybody sees it once more, unless somebody waits on another device.
void StatePoolGameType::ShowDecidingShot(const StateRef& next) {
    const PoolPlayerBase* other = match->GetOtherPlayer(0);
    if (other && other->isRemotePlayer()) return Submit(next);
    const bool isWon = match->GetPlayer(next->GetPlayerTagThatWon(*this))->isHumanPlayer();
    match->ui->commentator->ShowForAWhile(1.5f, StrHelper::Title(isWon ? "you win!" : "you lose"));
    match->ReplayLastShot(*actionManager, gameScore.lastShot()->hitInfo,
                          {[self = Ref<StatePoolGameType>(this), next] {
                              if (self && !self->match->gameDone) self->Submit(next);
                          }});
}

void StatePoolGameType::GoOnAfterTimeout() {
    const StateRef next = NextState();
    SetTurnAfterTimeout(*next);
    next->model->startTurnParams->foulReason = "Time ran out";
    next->model->startTurnParams->isNominationNeeded =
        next->continueOption() != ContinueFromPointOption::Break && IsPocketCalled();
    next->AddShotFromTimeout(*this, OtherSeat());
    Submit(next);
}

// -- What is shown

void StatePoolGameType::SetTable(const PoolGameState& shown) {
    WrittenGameType::SetTable(shown);
    currentHit->playerIndexThatHasStripes = shown.GetPlayerTagThatHasStripes(*this);
    TellGroups();
    if (match->isRussiaPool())
        for (const Ref<PoolPlayerBase>& player : match->players)
            player->freePyramidPoints = shown.PointsOfPyramid(player->playerTag, *this);
    match->ui->poolScoreBoard->SetBallsType(currentHit->playerIndexThatHasStripes);
}

void StatePoolGameType::ShowShot(const ShownShot& shot) {
    ShownShot shown = shot;
    shown.onComplete = [self = Ref<StatePoolGameType>(this), then = shot.onComplete] {
        if (!self) return;
        if (then) then();
        self->OnShotSeen();
    };
    ActionEightBallGameType::ShowShot(shown);
}

void StatePoolGameType::StartNewTurn(const PoolGameState& shown) {
    match->StopTurn();
    SetTable(shown);
    HitInfo& hit = *currentHit;
    hit.inGame = true;
    hit.startTurnParams = shown.GetMatchStartTurnParams(*this);
    match->ui->bigTimeLabel->SetActive(false);
    Log::Info(Text::Format("TG-COMMAND - START NEW TURN COMMAND {0} turnId {1}", shown.TurnNumber(),
                           shown.stateTurnId()));
    TellAndBegin(MomentOf(shown, hit.startTurnParams), hit.startTurnParams, true);
    match->OnGameTypeDisplayedGameStateChanged(hit, !waiting);
}

MatchDisplay::Moment StatePoolGameType::MomentOf(const PoolGameState& shown,
                                                 const StartTurnParams& turn) const {
    using enum MatchDisplay::Moment::Kind;
    MatchDisplay::Moment moment{.seat = activePlayerTag(), .isBallInHand = turn.canMoveCueBall};
    TurnMoment::NameGroup(moment, *this);
    const auto option = shown.continueOption();
    const PoolGameState::Shot* last = shown.lastShot();
    if (option == ContinueFromPointOption::Break) {
        moment.kind = MatchDisplay::Moment::Kind::Break;
        moment.what = L10N(shown.foulReason()).ToString(); // when the first player's time is over
    } else if (option == ContinueTurn) {
        moment.kind = shown.model->startTurnParams->didNominateBallTypeInThisTurn ? Groups : GoesOn;
    } else if (!last) {
        moment.kind = Turn;
    } else {
        moment.what = shown.foulReason();
        const bool isFoul = !moment.what.empty() || turn.canMoveCueBall;
        moment.kind = last->isTimeout ? Timeout : isFoul ? Foul : Turn;
        moment.count = isFoul ? 0 : shown.PottedBallsInLastBreak(OtherSeat(), *this);
    }
    return moment;
}

void StatePoolGameType::OnTurnBegun() {
    const int run = state->continueOption() == ContinueTurn ? GetActivePlayerBreakBallsNum() : 0;
    if (run == 0) return;
    PoolBalls available;
    FillAvailableBalls(available);
    std::string word;
    if (run >= 4)
        word = BreakCommentator::instance()->GetMessageForBreak(
            run, available, GameRecord::Of(*match->starter->gameParams).decidingBall);
    match->ui->moments->Tell(*match, {.kind = MatchDisplay::Moment::Kind::Pot,
                                      .seat = activePlayerTag(),
                                      .what = word.empty() ? "" : L10N(word).ToString(),
                                      .count = run});
}

// Over the pocket, while the ball falls.
void StatePoolGameType::OnTrickshot(const std::vector<TrickShotResult>& results) {
    WrittenGameType::OnTrickshot(results);
    for (const TrickShotResult& result : results) {
        const bool isAnyPot = result.res.type == ClassifierType::AlwaysTrue &&
                              ShotClassificationParametersDB::instance()->trickshotIsAlwaysTrue;
        const char* name = result.res.type == ClassifierType::OffBankShot  ? "Cushion!"
                           : result.res.type == ClassifierType::BankShot   ? "Bank!"
                           : result.res.type == ClassifierType::CannonShot ? "Cannon!"
                           : isAnyPot                                      ? "Pot!"
                                                                           : nullptr;
        if (!name) continue;
        const Vector3 pocket = result.evnt->pot->currentTransform.position;
        auto& display = match->ui->overPocketDisplay->GetDisplayForPocket(pocket);
        display.Show(pocket, match->ui->perspectiveCamera.Get());
        display.ShowLabel(L10N(name).ToString());
    }
}

// -- The clock

void StatePoolGameType::OnFrame(float seconds) {
    WrittenGameType::OnFrame(seconds);
    if (!state || state->isGameDone() || match->gameDone || !currentHit->inGame || isShotRunning ||
        currentHit->isTimeout)
        return;
    RunTurnClock(seconds);
}

void StatePoolGameType::ShowClock(const ShownClock& clock) {
    if (!clock.isCounting) return;
    PoolMatchUI& ui = *match->ui;
    const float fill = Clamp01(clock.left / clock.total);
    const float left = std::ceil(clock.left), before = std::ceil(clock.before); // 0 is too late
    ui.poolScoreBoard->SetFill(activePlayerTag(), fill, std::to_string(static_cast<int>(left)));
    ui.poolVSScoreBoard->SetTimeRemaining(activePlayerTag(), left, before, fill, clock.before == clock.total);
    ui.bigTimeLabel->SetTimeRemaining(left, before);
    const PoolPlayerBase* player = match->GetActivePlayer();
    if (player && player->isHumanPlayer()) ui.sounds->TellTimeRemaining(clock.left, clock.before);
}
