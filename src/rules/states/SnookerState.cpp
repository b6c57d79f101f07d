/*
 * Carries the current hit, the active player and, in snooker, the scores of both players between a
 * live match and a record that can be written as bytes. One way is SaveLocalStateToModel and then
 * Serialize, the other is Deserialize and then RecreateLocalStateFromModel, which reads the hit
 * through CopyCurrentHitFromModel. The helpers come in pairs, one for each way, so a field added
 * on one side is lost unless the other side gets it too. Players travel as server ids and balls by
 * their place in the list.
 */
#include "rules/states/SnookerState.h"

#include "base/Log.h"
#include "play/PoolGameType.h"
#include "play/PoolMatch.h"
#include "play/PoolPlayerBase.h"
#include "play/PoolStarter.h"
#include "play/shots/HitInfo.h"
#include "records/ProtoIO.h"
#include "rules/snooker/SnookerTableGameType.h"
#include "rules/states/PoolGameState.h"
#include "rules/states/RecordVectors.h"

#include <algorithm>

namespace Told = ProtoModels::Snooker;

namespace {

// These two fix the record types, because this record has vectors of its own and keeps a rotation
// in a Vector4.
std::shared_ptr<Told::Vector3> ToldVector(Vector3 v) { return VectorRecord<Told::Vector3>(v); }
std::shared_ptr<Told::Vector4> ToldRotation(Quaternion q) { return RotationRecord<Told::Vector4>(q); }

// -- The table

std::shared_ptr<Told::BoardState> ToldBoard(const BoardState& board) {
    auto told = std::make_shared<Told::BoardState>();
    told->score = board.score;
    // Neither type nor index of a ball is written. The order alone tells which ball is meant, so
    // board.state has to follow the order of match.balls.
    for (const BallState& ball : board.state) {
        Told::BoardState::BallState& record = told->state.AddNew();
        record.isInGame = ball.isInGame;
        record.position = ToldVector(ball.transform.position);
        record.rotation = ToldRotation(ball.transform.rotation);
    }
    return told;
}

// Balls are known by their places in the list.
BoardState BoardOf(const std::shared_ptr<Told::BoardState>& told, const PoolMatch& match) {
    BoardState board;
    // No board and an empty one read the same.
    if (!told) return board;
    board.score = told->score;
    // Different counts are logged but not refused: with 22 balls told and 16 here, the first 16
    // are read. An empty list is no error, as a board may not have been filled at all.
    if (!told->state.empty() && told->state.size() != match.balls.size())
        Log::Error("COUNTS DIFFERENT " + std::to_string(told->state.size()) + " balls " +
                   std::to_string(match.balls.size()));
    for (size_t i = 0; i < std::min(told->state.size(), match.balls.size()); i++) {
        const Told::BoardState::BallState& record = *told->state[i];
        BallState& ball = board.state.emplace_back();
        ball.ball = match.balls[i];
        ball.isInGame = record.isInGame;
        ball.transform = {VectorOf(record.position), RotationOf(record.rotation)};
    }
    return board;
}

// -- The visits

void Tell(const PlayerBreak& visit, Told::PlayerBreak& told) {
    // Fills a record that exists already, so it can serve ToldBreak as well as the list of scores,
    // where AddNew makes the entry.
    told.isFoul = visit.isFoul;
    told.isFoulWithoutScratch = visit.isFoulWithoutScratch;
    for (const PlayerTurn& turn : visit.turns) {
        Told::PlayerBreak::PlayerTurn& record = told.turns.AddNew();
        record.isFreeBall = turn.isFreeBall;
        record.isSnookered = turn.isSnookered;
        record.turnFinishReason = static_cast<int32_t>(turn.turnFinishReason);
        record.turnNumber = turn.turnNumber;
        record.motionVelocity = ToldVector(turn.cueMotion.velocity);
        record.motionAngularVelocity = ToldVector(turn.cueMotion.angularVelocity);
        // Only the position is written, so BreakOf leaves whatever else cuePositionWhenHit holds
        // at its default.
        record.playerTurnPosition = ToldVector(turn.cuePositionWhenHit.position);
        for (const PoolBallType type : turn.pottedBallType)
            record.pottedBalls.AddNew().ballType = static_cast<int32_t>(type);
    }
}

PlayerBreak BreakOf(const std::shared_ptr<Told::PlayerBreak>& told) {
    PlayerBreak visit;
    // A missing visit reads as one without turns, so callers need not ask for null.
    if (!told) return visit;
    visit.isFoul = told->isFoul;
    visit.isFoulWithoutScratch = told->isFoulWithoutScratch;
    for (const auto& record : told->turns) {
        PlayerTurn& turn = visit.turns.emplace_back();
        turn.isFreeBall = record->isFreeBall;
        turn.isSnookered = record->isSnookered;
        turn.turnFinishReason = static_cast<TurnFinishReason>(record->turnFinishReason);
        turn.turnNumber = record->turnNumber;
        turn.cueMotion = {VectorOf(record->motionVelocity), VectorOf(record->motionAngularVelocity)};
        turn.cuePositionWhenHit.position = VectorOf(record->playerTurnPosition);
        for (const auto& ball : record->pottedBalls)
            turn.pottedBallType.push_back(static_cast<PoolBallType>(ball->ballType));
    }
    return visit;
}

std::shared_ptr<Told::PlayerBreak> ToldBreak(const PlayerBreak& visit) {
    auto told = std::make_shared<Told::PlayerBreak>();
    Tell(visit, *told);
    return told;
}

// -- Who

int IdOf(const PoolPlayerBase* player, const PoolGameType& game) {
    // No player becomes -1, which the seat change leaves alone and PlayerOf turns into a null
    // pointer again. So nobody stays nobody on the way there and back.
    return PoolGameState::LocalToServerPlayerId(player ? player->playerTag : -1, game);
}
PoolPlayerBase* PlayerOf(int id, const PoolGameType& game) {
    return id < 0 ? nullptr : game.match->GetPlayer(PoolGameState::ServerToLocalPlayerId(id, game));
}

// -- What comes from elsewhere

using ::IsBearable;
bool IsBearable(const std::shared_ptr<Told::BoardState>& board) {
    // A missing board passes, since BoardOf can read it; otherwise each ball must have bearable
    // numbers.
    return !board || std::ranges::all_of(board->state, [](const auto& ball) {
        return IsBearable(ball->position) && IsBearable(ball->rotation);
    });
}
bool IsBearable(const std::shared_ptr<Told::HitBallParams>& hit) {
    return !hit || (IsBearable(hit->cueBallPosition) && IsBearable(hit->cueBallRotation) &&
                    IsBearable(hit->newVelocity) && IsBearable(hit->newAngularVelocity));
}

} // namespace

SnookerState::SnookerState(PoolMatch& match) : stateModel(std::make_shared<Told::State>()), match(match) {
    // Saving a hit does not touch this number, so it is set once here and stays until Deserialize
    // replaces the whole model.
    stateModel->gameNum = match.starter->gameParams->multiplayerParams.gameNum;
}

void SnookerState::SaveLocalStateToModel(const HitInfo& hit) {
    const PoolGameType& game = *match.gameType;
    // The hit is put together apart and moved into the model only when complete, so the model
    // keeps its former hit until then.
    auto told = std::make_shared<Told::HitInfo>();
    told->playerBreak = ToldBreak(hit.playerBreak);
    told->breakMissed = ToldBreak(hit.breakMissed);
    told->stateAtStart = ToldBoard(hit.stateAtStart);
    told->stateMissed = ToldBoard(hit.stateMissed);
    told->playerThatHitServerId = IdOf(hit.playerThatHit.Get(), game);
    told->playerThatWonServerId = IdOf(hit.playerThatWon.Get(), game);
    told->additionalTime = hit.additionalTime;
    told->spentTime = hit.spentTime;
    told->isReplayingMiss = hit.isReplayingMiss;
    told->isSnookered = hit.isSnookered;
    told->isFreeBall = hit.isFreeBall;
    told->isMoving = hit.isMoving;
    told->inGame = hit.inGame;
    told->isTimeout = hit.isTimeout;
    told->turnNumber = hit.turnNumber;
    told->id = hit.id;
    told->continueFromPointOption = static_cast<int32_t>(hit.continueFromPointOption);

    const StartTurnParams& turn = hit.startTurnParams;
    told->startTurnParams = std::make_shared<Told::StartTurnParams>();
    told->startTurnParams->playerTag = IdOf(turn.player.Get(), game);
    told->startTurnParams->canMoveCueBall = turn.canMoveCueBall;
    told->startTurnParams->isFirstBreak = turn.isFirstBreak;
    // Missing bounds are written as 0. The reader can't tell that from a real type 0 and always
    // ends up with bounds.
    told->startTurnParams->boundsType = turn.bounds ? static_cast<int32_t>(turn.bounds->boundsType) : 0;
    told->startTurnParams->canPutBallsBack = turn.canPutBallsBack;
    told->startTurnParams->adjustStartAim = turn.adjustStartAim;
    told->startTurnParams->aimDirection = ToldVector(turn.aimDirection);

    // Only places and speeds of the strike go into this record. Angle, spin, power and the
    // nominated pocket do not, and the reader keeps its own values for them.
    told->hitBallParams = std::make_shared<Told::HitBallParams>();
    told->hitBallParams->cueBallPosition = ToldVector(hit.hitBallParams.cueBallPosition);
    told->hitBallParams->cueBallRotation = ToldRotation(hit.hitBallParams.cueBallRotation);
    told->hitBallParams->newVelocity = ToldVector(hit.hitBallParams.newVelocity);
    told->hitBallParams->newAngularVelocity = ToldVector(hit.hitBallParams.newAngularVelocity);

    told->commands = std::make_shared<Told::GameStateCommands>();
    for (const GameStateCommand& command : hit.commands.commands) {
        Told::GameStateCommand& record = told->commands->commands.AddNew();
        record.commandType = static_cast<int32_t>(command.commandType);
        record.id = command.id;
        // Commands already carried out are written too, with their mark, so the reader gets the
        // whole list and can tell done from open.
        record.isExecuted = command.isExecuted;
    }
    stateModel->currentHit = std::move(told);
    stateModel->activePlayerServerId = PoolGameState::LocalToServerPlayerId(game.activePlayerTag(), game);

    const auto* snooker = dynamic_cast<const SnookerTableGameType*>(&game);
    // Other games have no such scores; for them the record is complete here.
    if (!snooker) return;
    // Emptied first, because AddNew appends and a second save would otherwise leave four scores.
    stateModel->scores = {};
    for (const int id : {0, 1}) {
        // The scores are written in the order of server ids, not of local seats. On a device with
        // swapped seats the first entry is therefore the score of seat 1, and both devices write
        // the same order.
        const auto seat = static_cast<size_t>(PoolGameState::ServerToLocalPlayerId(id, game));
        const SnookerScore& score = snooker->GetScores()[seat];
        Told::Score& record = stateModel->scores.AddNew();
        record.points = score.points;
        for (const PlayerBreak& visit : score.playerBreaks)
            Tell(visit, record.playerBreaks.AddNew());
    }
}

// What the record does not tell stays as it is.
void SnookerState::CopyCurrentHitFromModel(HitInfo& hit) const {
    const PoolGameType& game = *match.gameType;
    // Stands in for a missing hit, so that the fields below are reset to defaults and nothing of
    // an earlier hit remains in them. It has to outlive told, which may refer to it.
    const Told::HitInfo empty;
    const Told::HitInfo& told = stateModel->currentHit ? *stateModel->currentHit : empty;
    hit.playerBreak = BreakOf(told.playerBreak);
    hit.breakMissed = BreakOf(told.breakMissed);
    hit.stateAtStart = BoardOf(told.stateAtStart, match);
    hit.stateMissed = BoardOf(told.stateMissed, match);
    hit.playerThatHit = PlayerOf(told.playerThatHitServerId, game);
    hit.playerThatWon = PlayerOf(told.playerThatWonServerId, game);
    hit.additionalTime = told.additionalTime;
    hit.spentTime = told.spentTime;
    hit.isReplayingMiss = told.isReplayingMiss;
    hit.isSnookered = told.isSnookered;
    hit.isFreeBall = told.isFreeBall;
    hit.isMoving = told.isMoving;
    hit.inGame = told.inGame;
    hit.isTimeout = told.isTimeout;
    hit.turnNumber = told.turnNumber;
    hit.id = told.id.value_or("");
    hit.continueFromPointOption = static_cast<ContinueFromPointOption>(told.continueFromPointOption);

    // A missing turn must belong to nobody: PlayerOf makes null of -1, whereas 0 would name a real
    // player.
    const Told::StartTurnParams nobody{.playerTag = -1};
    const Told::StartTurnParams& start = told.startTurnParams ? *told.startTurnParams : nobody;
    StartTurnParams& turn = hit.startTurnParams;
    turn.player = PlayerOf(start.playerTag, game);
    turn.canMoveCueBall = start.canMoveCueBall;
    turn.isFirstBreak = start.isFirstBreak;
    // The bounds are optional and must exist before their type can be written. Existing ones are
    // kept, so only their type changes.
    if (!turn.bounds) turn.bounds.emplace();
    turn.bounds->boundsType = static_cast<PositionBoundsType>(start.boundsType);
    turn.canPutBallsBack = start.canPutBallsBack;
    turn.adjustStartAim = start.adjustStartAim;
    turn.aimDirection = VectorOf(start.aimDirection);

    // Without a strike in the record the hit keeps the one it has; it is not reset like the fields
    // above.
    if (told.hitBallParams) {
        hit.hitBallParams.cueBallPosition = VectorOf(told.hitBallParams->cueBallPosition);
        hit.hitBallParams.cueBallRotation = RotationOf(told.hitBallParams->cueBallRotation);
        hit.hitBallParams.newVelocity = VectorOf(told.hitBallParams->newVelocity);
        hit.hitBallParams.newAngularVelocity = VectorOf(told.hitBallParams->newAngularVelocity);
    }
    // Cleared before the early return, so a record without commands leaves none behind instead of
    // the old ones.
    hit.commands.Clear();
    if (!told.commands) return;
    for (const auto& record : told.commands->commands)
        hit.commands.commands.push_back({static_cast<GameStateCommand::CommandType>(record->commandType),
                                         record->id.value_or(""), record->isExecuted});
}

void SnookerState::RecreateLocalStateFromModel(PoolGameType& game) const {
    // The seats of the hit are changed by match.gameType, those below by game, so game has to be
    // the one that this match plays.
    CopyCurrentHitFromModel(*game.currentHit);
    game.SetActivePlayerTag(PoolGameState::ServerToLocalPlayerId(stateModel->activePlayerServerId, game));
    auto* snooker = dynamic_cast<SnookerTableGameType*>(&game);
    if (!snooker) return;
    // Reads two scores at most and ignores further ones. If fewer were told, the remaining player
    // keeps score and visits.
    for (size_t id = 0; id < std::min<size_t>(2, stateModel->scores.size()); id++) {
        const Told::Score& record = *stateModel->scores[id];
        // The place in the list is the server id, so it is changed into the local seat first: with
        // swapped seats entry 0 goes to seat 1.
        SnookerScore& score = *snooker->GetScoreObjectForPlayer(
            PoolGameState::ServerToLocalPlayerId(static_cast<int>(id), game));
        score.points = record.points;
        // Visits are appended below, so the old ones must go first or they would be counted twice
        // after a second call.
        score.playerBreaks.clear();
        for (const auto& visit : record.playerBreaks)
            score.playerBreaks.push_back(BreakOf(visit));
    }
}

std::vector<uint8_t> SnookerState::Serialize() const {
    // Writes what SaveLocalStateToModel stored last; anything that happened in the match since
    // then is not in it.
    return ProtoIO::SerializeToByteArray(stateModel.get()).value_or(Bytes{});
}

bool SnookerState::Deserialize(std::span<const uint8_t> bytes) {
    // A record without a hit is refused, and so is one with unbearable numbers in its boards or
    // strike. In both cases the old model stays. On success only the model has changed, and the
    // match follows when RecreateLocalStateFromModel is called.
    auto read = ProtoIO::LoadFromByteStream<Told::State>(bytes);
    if (!read || !read->currentHit || !IsBearable(read->currentHit->stateAtStart) ||
        !IsBearable(read->currentHit->stateMissed) || !IsBearable(read->currentHit->hitBallParams))
        return false;
    stateModel = std::move(read);
    return true;
}

int SnookerState::TurnNumber() const {
    // Before the first hit has been saved or read there is none to ask, and the number is 0.
    return stateModel->currentHit ? stateModel->currentHit->turnNumber : 0;
}
