/*
 * Checks a running match against a referee who reckons on his own. A turn's start compares seat,
 * balls and score with what the last turn led to expect and opens a new shot; the strike marks it;
 * the turn's end fills it from the hit's events, has it judged and sets the next expectation. The
 * callbacks must come in this order, since each builds on the shot and flags the one before has
 * left. What differs is added to the problems, and the frame goes on.
 */
#include "frames/FrameWitness.h"

#include "engine/text/Format.h"
#include "play/PoolGameType.h"
#include "play/PoolMatch.h"
#include "play/PoolPlayerBase.h"
#include "play/PoolStarter.h"
#include "rules/framework/Judge.h"
#include "table/BallTable.h"
#include "table/PoolBall.h"

#include <algorithm>
#include <cmath>
#include <set>
#include <utility>

namespace {

// Without the cue ball, and sorted, so that two tables are equal whatever order their balls are
// in. Balls of the same type stay in as often as they lie there.
std::vector<PoolBallType> BallsInPlay(const PoolMatch& match) {
    std::vector<PoolBallType> types;
    for (const Ref<PoolBall>& ball : match.balls)
        if (ball->inGame && ball != match.cueBall) types.push_back(ball->myType);
    std::ranges::sort(types);
    return types;
}

std::string Names(const std::vector<PoolBallType>& balls) {
    std::string names;
    for (const PoolBallType ball : balls)
        names += (names.empty() ? "" : " ") + EnumText(ball);
    return names;
}

// Also true when no pocket had to be called or none was; otherwise one of the called pockets must
// be the one the ball fell into.
bool IsWhereCalled(const CollisionEvent& pot, const HitInfo& hit, const BallTable& table) {
    const auto& called = hit.playerThatHit->nominatedPockets;
    return !hit.startTurnParams.isNominationOfPocketNeeded || called.empty() ||
           std::ranges::any_of(called, [&](const TablePocket* pocket) {
               return pocket->definition == table.GetPocketDefinition(pot.pot);
           });
}

} // namespace

void FrameWitness::Report(const std::string& problem) {
    problems.push_back(Text::Format("after shot {0}: {1}", shots, problem));
}

// -- A turn begins

void FrameWitness::OnPlayerStartTurn(PoolPlayerBase& player, PoolMatch& match, const StartTurnParams& turn) {
    const std::vector<PoolBallType> balls = BallsInPlay(match);
    // Before the first turn nextSeat is -1, and there is nothing to compare with.
    if (nextSeat >= 0) {
        if (player.playerTag != nextSeat) Report(Text::Format("seat {0} plays", player.playerTag));
        if (balls != nextTable) Report("on the table are " + Names(balls) + ", and not " + Names(nextTable));
        CheckScore(match);
    }
    if (referee->MustBeOver()) Report("the frame goes on though it is decided");
    CheckPlaces(match);
    // Must be done before the shot is overwritten, as it still holds the seat of the turn before.
    // A player who stays at the table keeps his run.
    if (player.playerTag != shot.seat) run = 0;
    shot = {.seat = player.playerTag,
            .isFirstBreak = turn.isFirstBreak,
            .isFreeBall = match.gameType->currentHit->isFreeBall,
            .isTouching = turn.isHavingTouchingBall(),
            .onTable = balls};
    isTurn = true;
}

// The score is compared for these two games only; for others the referee's points are left alone.
void FrameWitness::CheckScore(const PoolMatch& match) {
    if (game != OfferedGame::Snooker && game != OfferedGame::FreePyramid) return;
    for (const int seat : {0, 1}) {
        int& points = referee->points[static_cast<size_t>(seat)];
        const int shown = match.gameType->GetScoreForPlayer(seat);
        if (shown == points) continue;
        Report(Text::Format("seat {0} has {1} points, and not {2}", seat, shown, points));
        points = shown; // to hear of the next mistake, not of this one again
    }
}

// Compares each pair once, because the inner loop ends at the ball of the outer one. Two radii of
// 0.026 add up to 0.052, so balls are reported when their centres are less than 0.051 apart.
void FrameWitness::CheckPlaces(const PoolMatch& match) {
    constexpr float touch = 0.001f; // metres that two balls may seem to overlap
    const Vector3 size = match.starter->selectedTableConfig->table->tableSize();
    for (auto ball = match.balls.begin(); ball != match.balls.end(); ++ball) {
        if (!(*ball)->inGame) continue;
        const Vector3 place = (*ball)->body().currentTransform.position;
        const bool isOnTable = std::abs(place.x) <= size.x && std::abs(place.z) <= size.z; // false for NaN
        if (!isOnTable) Report(EnumText((*ball)->myType) + " lies outside the table");
        for (auto other = match.balls.begin(); other != ball; ++other)
            if ((*other)->inGame && Distance(place, (*other)->body().currentTransform.position) <
                                        (*ball)->radius() + (*other)->radius() - touch)
                Report(EnumText((*ball)->myType) + " lies in " + EnumText((*other)->myType));
    }
}

// -- And ends

void FrameWitness::OnPlayerHitBall(PoolMatch&, const HitBallParams&) {
    // Counted at the strike, so a problem found while judging already bears this shot's number.
    // The table before it is kept in case the balls are put back.
    shots++;
    isStruck = true;
    lastTable = shot.onTable;
}

// Some games close their books twice.
void FrameWitness::OnTurnComplete(PoolMatch& match) {
    // Clears the flag on the first call, so a second one for the same turn does nothing.
    if (!std::exchange(isTurn, false)) return;
    // A turn ends in one of three ways: with a strike, which is judged; with the time run out,
    // where the other seat finds the table unchanged; or with neither, which means that the balls
    // are put back and the other seat gets the table from before the last strike.
    if (std::exchange(isStruck, false)) return SeeShot(match);
    if (match.gameType->currentHit->isTimeout) {
        fouls["Time"]++;
        referee->TimeIsUp(shot.seat);
        Expect(1 - shot.seat, shot.onTable);
    } else {
        referee->BallsArePutBack();
        Expect(1 - shot.seat, lastTable);
    }
}

void FrameWitness::SeeShot(PoolMatch& match) {
    using Type = CollisionEvent::Type;
    HitInfo& hit = *match.gameType->currentHit;
    const BallTable& table = *match.starter->selectedTableConfig->table;
    // Sets, so that a ball that meets three cushions is banked once, and a second fall of the same
    // ball is noticed.
    std::set<const PoolBall*> banked, potted;
    const PoolBall* struck = match.getBallByIndex(hit.hitBallParams.aimingBall);
    shot.struck = struck->myType;
    // Only the very first event counts: a touching ball is pushed if the struck ball meets it
    // before anything else happens.
    if (!hit.events.empty() && hit.events.front()->type == Type::BallHitBall)
        shot.isTouchingPushed = hit.startTurnParams.IsTouchingBall(hit.events.front()->GetOtherBall(struck));
    for (const auto& event : hit.events) {
        const bool isOfCueBall = event->IsInvolvingBall(struck);
        // Set once; later contacts of the struck ball leave it as it is.
        if (event->type == Type::BallHitBall && isOfCueBall && !shot.firstHit)
            shot.firstHit = event->GetOtherBall(struck)->myType;
        if (event->type == Type::BallHitSide) {
            // Depends on the order of events: a cushion before the first contact doesn't count,
            // one after it does, whichever ball gets there.
            shot.hasRailAfterHit |= shot.firstHit.has_value();
            if (!isOfCueBall) banked.insert(event->ball1.Get());
        }
        if (event->type != Type::BallPotted) continue;
        // A repeated fall is reported and goes no further, so the referee sees each potted ball
        // once.
        if (!potted.insert(event->ball1.Get()).second)
            Report(EnumText(event->ball1->myType) + " is potted twice");
        else if (isOfCueBall)
            shot.isCueBallPotted = true;
        else
            shot.pots.push_back({event->ball1->myType, IsWhereCalled(*event, hit, table)});
    }
    shot.banked = banked.size();

    const Ruling ruling = referee->Judge(shot);
    run += ruling.points;
    longestBreak = std::max(longestBreak, run);
    // Counted under the name the game gives the foul, not by the referee's ruling.
    if (const std::string name = Judge::FoulName(hit); !name.empty()) fouls[name]++;
    if (onShot) onShot(match, ruling.playsOn);

    // Takes away one ball for each entry in down: of three reds with two entries, one is left.
    // Each entry other than the cue ball must be on the table, since what is found is erased
    // unchecked. A potted ball that down doesn't list is expected back.
    std::vector<PoolBallType> left = shot.onTable;
    for (const PoolBallType ball : ruling.down)
        if (ball != PoolBallType::CueBall) left.erase(std::ranges::find(left, ball));
    Expect(ruling.playsOn ? shot.seat : 1 - shot.seat, left);
}

void FrameWitness::Expect(int seat, std::vector<PoolBallType> balls) {
    nextSeat = seat;
    nextTable = std::move(balls);
}

// No turn follows that would compare the last score, so it is done here.
void FrameWitness::OnFrameWon(int seat, const PoolMatch& match) {
    CheckScore(match);
    if (!referee->MayWin(seat)) Report(Text::Format("seat {0} has not won", seat));
}
