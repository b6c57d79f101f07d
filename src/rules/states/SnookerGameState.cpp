/*
 * Adds to the record what snooker needs: points, the ball on, the visits, and a missed turn that
 * can be played again. Such an offer takes three steps: DefineFrom copies the missed turn and
 * strike into a state, CanPutBallsBack tells whether the copy is usable, and PutBallsBack builds
 * the turn of another state from it. Points are stored by the server's seat numbers, while the
 * last visit is not stored at all but gathered from the shots by GetPlayerBreak.
 */
#include "rules/states/SnookerGameState.h"

#include "play/PlayerBreak.h"
#include "play/PoolGameType.h"
#include "play/PoolMatch.h"
#include "play/PoolPlayerBase.h"
#include "play/shots/AimedWay.h"
#include "play/turns/ContinueFromPointOption.h"
#include "records/ProtoIO.h"
#include "rules/states/RecordVectors.h"
#include "table/PoolBall.h"

#include <algorithm>
#include <cmath>

using Turn = ProtoModels::PoolGameTypeOnlineSerialization::StartTurnParams;
using KeptTurn = ProtoModels::PoolGameTypeOnlineSerialization::TurnGameState;

std::shared_ptr<SnookerGameState> SnookerGameState::Clone() const {
    auto clone = std::make_shared<SnookerGameState>();
    clone->model = ProtoIO::Clone(model.get());
    return clone;
}

// No frame of snooker has more points than this, not even with hundreds of fouls.
bool SnookerGameState::IsSound(const Record& record) const {
    constexpr int mostPoints = 100'000;
    // Negative points are refused too. The limit also leaves AddPoints ample room before an int
    // would overflow.
    const auto isFine = [](const auto& score) { return 0 <= score->points && score->points <= mostPoints; };
    return PoolGameState::IsSound(record) &&
           (!record.gameScore || std::ranges::all_of(record.gameScore->playerScores, isFine));
}

int SnookerGameState::GetPlayerTagThatWonByScore(const PoolGameType& game) const {
    return ServerToLocalPlayerId(model->playerTagThatWonByScoreServerId, game);
}
void SnookerGameState::SetPlayerTagThatWonByScore(int seat, const PoolGameType& game) {
    model->playerTagThatWonByScoreServerId = LocalToServerPlayerId(seat, game);
}

// -- The turn

PoolBallType SnookerGameState::ballOnType() const {
    // A number that is no ball type is read as red, so callers always get a known type.
    return BallTypeOf(model->startTurnParams->ballOnType).value_or(PoolBallType::RedBall);
}

void SnookerGameState::AddTouchingBall(const PoolBall& ball, const PoolMatch& match) {
    const int index = match.getBallIndex(&ball).value_or(-1);
    auto& indexes = model->startTurnParams->touchingBallsIndexes;
    // A ball that is not in the match has no index and is left out, and a ball reported twice is
    // listed once.
    if (index >= 0 && std::ranges::find(indexes, index) == indexes.end()) indexes.Add(index);
}

StartTurnParams SnookerGameState::GetMatchStartTurnParams(PoolGameType& game) const {
    // This hides the base method and does not override it: called through a PoolGameState, the
    // turn would come without the ball on, the touching balls and the recorded aim.
    const Turn& record = *model->startTurnParams;
    StartTurnParams turn;
    turn.player = GetActivePlayer(game);
    turn.canMoveCueBall = repositionType() != PositionBoundsType::CantMove;
    turn.isFirstBreak = continueOption() == ContinueFromPointOption::Break;
    turn.bounds = CueBallRepositionBounds{.boundsType = repositionType()};
    turn.canPutBallsBack = record.canPutBallsBack;
    turn.isReplayingShot = record.isReplayingAShot;
    turn.ballOnType = ballOnType();
    for (const int32_t index : record.touchingBallsIndexes)
        if (PoolBall* ball = game.match->GetBall(index)) turn.touchingBalls.push_back(ball);
    turn.adjustStartAim = record.adjustAiming;
    // The record holds degrees. 0 gives the direction z 1 and 90 gives x -1, already of length
    // one.
    const float angle = record.aimingAngle / radiansToDegrees;
    turn.aimDirection = {-std::sin(angle), 0, std::cos(angle)};
    turn.adjustStartSpin = record.adjustAiming && record.aimingSpin;
    turn.startSpin = VectorOf(record.aimingSpin);
    return turn;
}

// -- The points and the visits

int SnookerGameState::GetPlayerScore(int seat, const PoolGameType& game) const {
    // Nobody's -1 becomes a huge number in size_t and fails the comparison below, so it scores 0,
    // as does everyone before the first points.
    const auto id = static_cast<size_t>(LocalToServerPlayerId(seat, game));
    const auto& scores = model->gameScore->playerScores;
    return id < scores.size() ? scores[id]->points : 0;
}

void SnookerGameState::AddPoints(int seat, int points, const PoolGameType& game) {
    auto& scores = model->gameScore->playerScores;
    // Both entries are made together, so seats 0 and 1 have theirs from then on. The seat must be
    // one of these; -1 would index far outside the list.
    while (scores.size() < 2)
        scores.AddNew();
    scores[static_cast<size_t>(LocalToServerPlayerId(seat, game))]->points += points;
}

void SnookerGameState::AddShotFromPutBallsBack(const PoolGameType& game, int seat) {
    Shot& shot = model->gameScore->playerShots.AddNew();
    shot.isPutBallsBack = true;
    shot.playerIndexServerId = LocalToServerPlayerId(seat, game);
}

PlayerBreak SnookerGameState::GetPlayerBreak(int seat, const PoolGameType& game) const {
    const auto& shots = model->gameScore->playerShots;
    size_t first = shots.size();
    // Walks back to where the visit began, so that the turns can then be added in the order
    // played. After shots by seats 0, 1, 1 first stops at 1 for seat 1; for seat 0 it stays at 3
    // and the visit is empty.
    while (first > 0 && ServerToLocalPlayerId(shots[first - 1]->playerIndexServerId, game) == seat)
        first--;
    PlayerBreak visit;
    for (size_t i = first; i < shots.size(); i++) {
        const Shot& shot = *shots[i];
        PlayerTurn& turn = visit.turns.emplace_back();
        turn.isFreeBall = shot.isFreeBall;
        turn.isSnookered = shot.isSnookered;
        turn.turnFinishReason = shot.isTimeout        ? TurnFinishReason::Timeout
                                : shot.isPutBallsBack ? TurnFinishReason::Replay
                                                      : TurnFinishReason::ShotComplete;
        for (const auto& ball : shot.potted)
            turn.pottedBallType.push_back(static_cast<PoolBallType>(ball->pottedType));
        // One foul marks the whole visit.
        visit.isFoul |= shot.isFoul;
    }
    return visit;
}

// -- Putting the balls back

void SnookerGameState::DefineFrom(const SnookerGameState& missed) {
    auto kept = std::make_shared<KeptTurn>();
    kept->startTurnParams = ProtoIO::Clone(missed.model->startTurnParams.get());
    kept->hitBallParams = ProtoIO::Clone(missed.model->hitBallParams.get());
    kept->isDefined = true;
    model->putBallsBackState = std::move(kept);
    // Set on this state's own turn: the offer is open now, whatever the kept turn allowed.
    model->startTurnParams->canPutBallsBack = true;
}

bool SnookerGameState::CanPutBallsBack() const {
    const auto& kept = model->putBallsBackState;
    // Asks for all that PutBallsBack follows without a check, so call this first. The strike is
    // not asked for, because a turn can be put back without it.
    return model->startTurnParams->canPutBallsBack && kept && kept->isDefined && kept->startTurnParams &&
           kept->startTurnParams->stateAtTurnStart;
}

// The cue ball lies where it was struck, and the cue points as it did.
void SnookerGameState::PutBallsBack(const SnookerGameState& offer) {
    const KeptTurn& kept = *offer.model->putBallsBackState;
    // The copy brings the active player of the missed turn along, so whoever is to play must be
    // set after this call, not before.
    model->startTurnParams = ProtoIO::Clone(kept.startTurnParams.get());
    Turn& turn = *model->startTurnParams;
    turn.isReplayingAShot = true;
    turn.canPutBallsBack = false; // what could be put back then is long over
    // Counts on from the kept turn: if that was itself a first replay, this one is the second.
    turn.putBallsBackCount++;
    const auto& hit = kept.hitBallParams;
    if (!hit || hit->playerThatHitServerId < 0) return;
    // The first ball of the board is taken for the cue ball. Position and spin are shared with the
    // offer from here on, so replace them rather than writing into them.
    if (auto& board = turn.stateAtTurnStart->state; !board.empty() && hit->cueBallPosition)
        board[0]->position = hit->cueBallPosition;
    turn.adjustAiming = true;
    turn.aimingAngle = hit->newVelocity ? AngleForAim({hit->newVelocity->x, 0, hit->newVelocity->z}) : 0;
    turn.aimingSpin = hit->spin;
}
