/*
 * Keeps a match between two shots in one record and carries it to and from the live match: seats,
 * turn, table, strike and history. The constructor and Deserialize see to it that turn, board,
 * strike and score exist, and the methods that need them dereference them unasked. Bytes replace
 * the record only after IsSound has passed them, while the numbers behind the enums of the turn
 * are checked when they are read. Seats are changed by LocalToServerPlayerId in both directions.
 * RecordStatesFromMatch and SetState belong together and know a ball by its place in the match's
 * list.
 */
#include "rules/states/PoolGameState.h"

#include "base/Guid.h"
#include "base/Vector3Ex.h"
#include "play/PoolGameType.h"
#include "play/PoolMatch.h"
#include "play/PoolPlayerBase.h"
#include "play/PoolStarter.h"
#include "play/shots/HitInfo.h"
#include "records/ProtoIO.h"
#include "rules/framework/MatchBalls.h"
#include "rules/states/RecordVectors.h"
#include "table/BallTable.h"
#include "table/PocketPutManager.h"
#include "table/PoolBall.h"

#include <algorithm>

namespace Online = ProtoModels::PoolGameTypeOnlineSerialization;

namespace {

// -- What comes from elsewhere

using ::IsBearable;
// A missing strike passes, since Deserialize fills the gap. The calls inside reach the overloads
// for numbers and vectors only because of the using line above; without it the ones declared here
// would hide them.
bool IsBearable(const std::shared_ptr<Online::HitBallParams>& hit) {
    return !hit ||
           (IsBearable(hit->cueBallPosition) && IsBearable(hit->cueBallRotation) &&
            IsBearable(hit->newVelocity) && IsBearable(hit->newAngularVelocity) && IsBearable(hit->spin) &&
            IsBearable(hit->symDeltaTime) && IsBearable(hit->integrateDeltaTime) && IsBearable(hit->angle) &&
            IsBearable(hit->normPower) && IsBearable(hit->verticalAngle));
}
// A missing turn or board passes as well, but a single ball with an infinite coordinate refuses
// the whole turn.
bool IsBearable(const std::shared_ptr<Online::StartTurnParams>& turn) {
    if (!turn) return true;
    const auto isFine = [](const auto& ball) {
        return IsBearable(ball->position) && IsBearable(ball->rotation);
    };
    return IsBearable(turn->aimingAngle) && IsBearable(turn->aimingSpin) &&
           IsBearable(turn->aimingCuePosition) &&
           (!turn->stateAtTurnStart || std::ranges::all_of(turn->stateAtTurnStart->state, isFine));
}

} // namespace

// -- The record

PoolGameState::PoolGameState() : model(std::make_shared<Record>()) {
    model->startTurnParams = std::make_shared<Online::StartTurnParams>();
    model->startTurnParams->stateAtTurnStart = std::make_shared<Online::BoardState>();
    model->hitBallParams = std::make_shared<Online::HitBallParams>();
    model->gameScore = std::make_shared<Online::GameScore>();
}

std::vector<uint8_t> PoolGameState::Serialize() const {
    // A failed write comes out as an empty list, so callers have to look at the size to notice it.
    return ProtoIO::SerializeToByteArray(model.get()).value_or(Bytes{});
}

// False leaves the old record untouched. IsSound is virtual, so a derived state brings in its own
// checks without overriding this method.
bool PoolGameState::Deserialize(std::span<const uint8_t> bytes) {
    auto read = ProtoIO::LoadFromByteStream<Record>(bytes);
    if (!read || !IsSound(*read)) return false;
    // The former record is held until the end because its parts fill whatever the new one lacks;
    // in a newly made state those parts are empty.
    const std::shared_ptr<Record> fresh = std::exchange(model, std::move(read));
    if (!model->startTurnParams) model->startTurnParams = fresh->startTurnParams;
    // Asked separately, because a turn can arrive without its board, and SetState and
    // RecordStatesFromMatch go straight through to the board.
    if (!model->startTurnParams->stateAtTurnStart)
        model->startTurnParams->stateAtTurnStart = std::make_shared<Online::BoardState>();
    if (!model->hitBallParams) model->hitBallParams = fresh->hitBallParams;
    if (!model->gameScore) model->gameScore = fresh->gameScore;
    return true;
}

bool PoolGameState::IsSound(const Record& record) const {
    const auto& back = record.putBallsBackState;
    // -1 is nobody, 0 and 1 are the two players. A 2 is refused here, because the seat change
    // works for two seats only and would turn it into 1 on a device that swaps.
    const auto isSeat = [](int32_t seat) { return -1 <= seat && seat <= 1; };
    const auto hasSeat = [&](const auto& turn) { return !turn || isSeat(turn->activePlayerServerId); };
    if (!isSeat(record.playerTagThatWonServerId) || !isSeat(record.playerTagThatWonByScoreServerId) ||
        !isSeat(record.playerIndexThatHasStripesServerId) || !hasSeat(record.startTurnParams) ||
        (back && !hasSeat(back->startTurnParams)))
        return false;
    // A missing id counts as an empty one and is refused. The turn kept for putting the balls back
    // is held to the same limits, as it may become the current turn later.
    return !record.stateTurnId.value_or("").empty() && IsBearable(record.startTurnParams) &&
           IsBearable(record.hitBallParams) &&
           (!back || (IsBearable(back->startTurnParams) && IsBearable(back->hitBallParams)));
}

std::shared_ptr<PoolGameState> PoolGameState::Clone() const {
    // This makes the base type whatever the object really is. SnookerGameState hides it with a
    // Clone of its own, so call it through the exact type, or the copy loses the snooker checks
    // and methods.
    auto clone = std::make_shared<PoolGameState>();
    clone->model = ProtoIO::Clone(model.get());
    return clone;
}

// Needed before the state is handed on, since IsSound refuses a record without an id.
void PoolGameState::CreateUniqueStateTurnId() { model->stateTurnId = NewGuid(); }

void PoolGameState::AddCommand(Command type) {
    Online::Command& command = model->commands.AddNew();
    command.type = static_cast<int32_t>(type);
    command.commandId = NewGuid();
}

bool PoolGameState::ContainsCommand(Command type) const {
    // Numbers are compared, not enums, so a command that this enum does not know just matches
    // nothing.
    return std::ranges::any_of(
        model->commands, [type](const auto& command) { return command->type == static_cast<int32_t>(type); });
}

std::optional<PoolBallType> PoolGameState::BallTypeOf(int32_t number) {
    const auto type = static_cast<PoolBallType>(number);
    // The null pointer is never followed; its type alone selects the enum whose names are asked. A
    // number without a name is no ball type.
    const bool isKnown = !NamesOf(static_cast<PoolBallType*>(nullptr)).NameOf(number).empty();
    return isKnown ? std::optional(type) : std::nullopt;
}

// -- Seats

int PoolGameState::LocalToServerPlayerId(int seat, const PoolGameType& game) {
    // With myServerId 1, seat 0 becomes 1 and seat 1 becomes 0, while -1 stays -1. Doing it twice
    // gives the first seat back, which is why ServerToLocalPlayerId can be the same call.
    const bool isSwapped = game.match->starter->gameParams->multiplayerParams.myServerId != 0;
    return seat >= 0 && isSwapped ? (seat + 1) % 2 : seat;
}

// Getter and setter both change the seat, so a value set through one game comes back the same from
// it, though the record may hold the other number.
int PoolGameState::GetPlayerTagThatWon(const PoolGameType& game) const {
    return ServerToLocalPlayerId(model->playerTagThatWonServerId, game);
}
void PoolGameState::SetPlayerTagThatWon(int seat, const PoolGameType& game) {
    model->playerTagThatWonServerId = LocalToServerPlayerId(seat, game);
}
int PoolGameState::GetPlayerTagThatHasStripes(const PoolGameType& game) const {
    return ServerToLocalPlayerId(model->playerIndexThatHasStripesServerId, game);
}
void PoolGameState::SetPlayerTagThatHasStripes(int seat, const PoolGameType& game) {
    model->playerIndexThatHasStripesServerId = LocalToServerPlayerId(seat, game);
}
int PoolGameState::GetActivePlayerTag(const PoolGameType& game) const {
    return ServerToLocalPlayerId(model->startTurnParams->activePlayerServerId, game);
}
void PoolGameState::SetActivePlayerTag(int seat, const PoolGameType& game) {
    model->startTurnParams->activePlayerServerId = LocalToServerPlayerId(seat, game);
}
PoolPlayerBase* PoolGameState::GetActivePlayer(const PoolGameType& game) const {
    return game.match->GetPlayer(GetActivePlayerTag(game));
}
bool PoolGameState::IsThisClientResponsibleForStateChange(const PoolGameType& game) const {
    // When the turn is nobody's there may be no player, and then this client does not decide
    // either.
    const PoolPlayerBase* player = GetActivePlayer(game);
    return player && game.match->isPlayedHere(*player);
}

// -- The turn

PositionBoundsType PoolGameState::repositionType() const {
    // IsSound does not look at this number, so the range is tested here, and anything outside it
    // gives the strictest answer. A new enumerator after FirstBreak needs the upper bound moved,
    // or it will read as CantMove.
    const int32_t type = model->startTurnParams->repositionType;
    return type >= 0 && type <= static_cast<int32_t>(PositionBoundsType::FirstBreak)
               ? static_cast<PositionBoundsType>(type)
               : PositionBoundsType::CantMove;
}

ContinueFromPointOption PoolGameState::continueOption() const {
    const int32_t option = model->startTurnParams->continueOption;
    return option >= 0 && option <= static_cast<int32_t>(ContinueFromPointOption::RepeatShotClassic)
               ? static_cast<ContinueFromPointOption>(option)
               : ContinueFromPointOption::ContinueTurn;
}

// No marks, no symbols, and no more than a line.
std::string PoolGameState::foulReason() const {
    // The brackets go before the cut, so the 60 bytes are counted on what is really shown.
    constexpr size_t longest = 60;
    std::string text = model->startTurnParams->foulReason.value_or("");
    std::erase_if(text, [](char c) { return c == '[' || c == ']' || c == '(' || c == ')'; });
    size_t end = std::min(text.size(), longest);
    // In UTF-8 a byte of the form 10xxxxxx continues a letter. If a two-byte letter lies at 59 and
    // 60, the cut at 60 would split it, so end goes back to 59 and the letter is dropped whole.
    // Text that fits is not touched, as end then equals its size.
    while (end < text.size() && end > 0 && (text[end] & 0xC0) == 0x80)
        end--; // not within a letter
    return text.substr(0, end);
}

StartTurnParams PoolGameState::GetMatchStartTurnParams(PoolGameType& game) const {
    StartTurnParams turn;
    turn.player = GetActivePlayer(game);
    turn.canMoveCueBall = repositionType() != PositionBoundsType::CantMove;
    turn.isFirstBreak = continueOption() == ContinueFromPointOption::Break;
    turn.bounds = CueBallRepositionBounds{.boundsType = repositionType()};
    turn.isNominationOfPocketNeeded = model->startTurnParams->isNominationNeeded;
    turn.canSwitchCueBall = !turn.isFirstBreak && game.match->isRussiaPool();
    turn.TakeAimLine(*game.match);
    turn.adjustStartAim = turn.isFirstBreak;
    // The break has its own direction, set after TakeAimLine so that it has the last word. The
    // negated spot is the way from it to the origin: from x 0, z -3 the cue points along z 1.
    if (turn.isFirstBreak)
        turn.aimDirection =
            Vector3Ex::OnGround(-MatchBalls::SpotOf(*game.match, PoolBallType::BrownBall)).Normalized();
    return turn;
}

void PoolGameState::RecordStatesFromMatch(const PoolMatch& match) {
    auto& state = model->startTurnParams->stateAtTurnStart->state;
    // AddNew only appends, so without this a second call would leave the old balls in front and
    // SetState would read those.
    state.Elements().clear();
    for (size_t i = 0; i < match.balls.size(); i++) {
        const PoolBall& ball = *match.balls[i];
        Online::BoardState::BallState& record = state.AddNew();
        // SetState goes by the order of the list and not by this index, so the balls must be
        // written in the order of match.balls.
        record.ballIndex = static_cast<int32_t>(i);
        record.ballType = static_cast<int32_t>(ball.myType);
        record.position = VectorRecord<Online::Vector3>(ball.body().currentTransform.position);
        record.rotation = RotationRecord<Online::Quaternion>(ball.body().currentTransform.rotation);
        record.isInGame = ball.inGame;
    }
}

void PoolGameState::SetState(PoolMatch& match) const {
    const auto& state = model->startTurnParams->stateAtTurnStart->state;
    // Stops at the shorter list; balls of the match beyond it keep their place and type.
    for (size_t i = 0; i < std::min(state.size(), match.balls.size()); i++) {
        PoolBall& ball = *match.balls[i];
        const Online::BoardState::BallState& record = *state[i];
        const auto type = BallTypeOf(record.ballType);
        // The cue ball keeps its type whatever the record says, and so does a ball whose recorded
        // number is no type.
        if (&ball != match.cueBall && type && ball.myType != *type) ball.ChangeType(*type, true);
        BallState place;
        place.ball = &ball;
        place.isInGame = record.isInGame;
        place.transform = {VectorOf(record.position), RotationOf(record.rotation)};
        place.SetBallToState(match);
    }
}

// -- The strike

HitBallParams PoolGameState::hitBallParams() const {
    const Online::HitBallParams& record = *model->hitBallParams;
    // An aimingBall of 0 means none: 3 comes back as 3, while 0 or less comes back empty.
    return {.cueBallPosition = VectorOf(record.cueBallPosition),
            .cueBallRotation = RotationOf(record.cueBallRotation),
            .newVelocity = VectorOf(record.newVelocity),
            .newAngularVelocity = VectorOf(record.newAngularVelocity),
            .useIntegrateSym = record.useIntegrateSym,
            .symDeltaTime = record.symDeltaTime,
            .integrateDeltaTime = record.integrateDeltaTime,
            .angle = record.angle,
            .normPower = record.normPower,
            .spin = VectorOf(record.spin),
            .verticalAngle = record.verticalAngle,
            .nominatedPocketIndex = record.nominatedPocket,
            .aimingBall = record.aimingBall > 0 ? std::optional(record.aimingBall) : std::nullopt};
}

void PoolGameState::SetHitBallParams(const HitBallParams& hit, int seat, const PoolGameType& game) {
    // A new record takes the place of the old one instead of being written over, so whoever still
    // shares the old strike sees no change.
    auto record = std::make_shared<Online::HitBallParams>();
    record->playerThatHitServerId = LocalToServerPlayerId(seat, game);
    record->cueBallPosition = VectorRecord<Online::Vector3>(hit.cueBallPosition);
    record->cueBallRotation = RotationRecord<Online::Quaternion>(hit.cueBallRotation);
    record->newVelocity = VectorRecord<Online::Vector3>(hit.newVelocity);
    record->newAngularVelocity = VectorRecord<Online::Vector3>(hit.newAngularVelocity);
    record->useIntegrateSym = hit.useIntegrateSym;
    record->symDeltaTime = hit.symDeltaTime;
    record->integrateDeltaTime = hit.integrateDeltaTime;
    record->angle = hit.angle;
    record->normPower = hit.normPower;
    record->spin = VectorRecord<Online::Vector3>(hit.spin);
    record->verticalAngle = hit.verticalAngle;
    record->nominatedPocket = hit.nominatedPocketIndex;
    // None and negative numbers are both written as 0, which hitBallParams reads as none.
    record->aimingBall = std::max(0, hit.aimingBall.value_or(0));
    model->hitBallParams = std::move(record);
}

// -- The history

void PoolGameState::AddShotFromHitInfo(const PoolGameType& game, HitInfo& currentHit, bool isFoul) {
    Shot& shot = model->gameScore->playerShots.AddNew();
    shot.isFoul = isFoul;
    shot.isFreeBall = currentHit.isFreeBall;
    shot.isSnookered = currentHit.isSnookered;
    const PoolPlayerBase* striker = currentHit.playerThatHit.Get();
    // Without a striker the shot is nobody's: -1 passes the seat change as it is and matches
    // neither player later.
    shot.playerIndexServerId = LocalToServerPlayerId(striker ? striker->playerTag : -1, game);
    // The type is noted as it is now, so a later ChangeType on the ball does not alter the
    // history.
    for (const CollisionEvent* pot : currentHit.GetEventsOfType(CollisionEvent::Type::BallPotted, true))
        shot.potted.AddNew().pottedType = static_cast<int32_t>(pot->ball1->myType);
}

void PoolGameState::AddShotFromTimeout(const PoolGameType& game, int seat) {
    // A timeout is a shot with nothing potted, and like a strike it ends the other player's run in
    // PottedBallsInLastBreak.
    Shot& shot = model->gameScore->playerShots.AddNew();
    shot.isTimeout = true;
    shot.playerIndexServerId = LocalToServerPlayerId(seat, game);
}

const PoolGameState::Shot* PoolGameState::lastShot() const {
    const auto& shots = model->gameScore->playerShots;
    // The shot still belongs to the history, so don't keep the pointer beyond a change of the
    // record.
    return shots.empty() ? nullptr : shots.back().get();
}

int PoolGameState::PottedBallsInLastBreak(int seat, const PoolGameType& game) const {
    const auto& shots = model->gameScore->playerShots;
    int count = 0;
    // Runs from the newest shot back to the first one by somebody else. With shots by seats 0, 1,
    // 1 it counts two shots for seat 1 and none for seat 0. Testing before the decrement lets the
    // unsigned index end at 0 and copes with an empty history.
    for (size_t i = shots.size(); i-- > 0;) {
        if (ServerToLocalPlayerId(shots[i]->playerIndexServerId, game) != seat) break;
        count += static_cast<int>(std::ranges::count_if(shots[i]->potted, [](const auto& ball) {
            return ball->pottedType != static_cast<int32_t>(PoolBallType::CueBall);
        }));
    }
    return count;
}

int PoolGameState::PointsOfPyramid(int seat, const PoolGameType& game) const {
    int points = 0;
    for (const auto& shot : model->gameScore->playerShots) {
        const int striker = ServerToLocalPlayerId(shot->playerIndexServerId, game);
        // After a foul 1 - striker is the other seat: two balls potted by seat 0 in a foul give
        // seat 1 two points. A shot of nobody gives -1 or 2 here and so counts for neither. Unlike
        // in the method above, a potted cue ball counts too.
        if ((shot->isFoul ? 1 - striker : striker) == seat) points += static_cast<int>(shot->potted.size());
    }
    return points;
}
