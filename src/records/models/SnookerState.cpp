/*
 * Assigns field numbers to the members of the snooker match records, from plain vectors up to the
 * whole state of a game. State lists the scores and the current hit, while HitInfo gathers the
 * board at the start, the break, the turn and shot parameters and the commands. Each record counts
 * from 1 for itself.
 */
#include "records/models/SnookerState.h"

#include "records/RecordType.h"

// The three vector records agree on their shared members: 1 is x and 2 is y in all of them, and
// the wider ones just add numbers at the end.
RECORD(ProtoModels::Snooker::Vector2, FIELD(1, x), FIELD(2, y));
RECORD(ProtoModels::Snooker::Vector3, FIELD(1, x), FIELD(2, y), FIELD(3, z));
RECORD(ProtoModels::Snooker::Vector4, FIELD(1, x), FIELD(2, y), FIELD(3, z), FIELD(4, w));
RECORD(ProtoModels::Snooker::BoardState::BallState, FIELD(1, position), FIELD(2, rotation),
       FIELD(3, isInGame));
RECORD(ProtoModels::Snooker::BoardState, FIELD(1, state), FIELD(2, score));
RECORD(ProtoModels::Snooker::HitBallParams, FIELD(1, cueBallPosition), FIELD(2, cueBallRotation),
       FIELD(3, newVelocity), FIELD(4, newAngularVelocity));
RECORD(ProtoModels::Snooker::StartTurnParams, FIELD(1, playerTag), FIELD(2, canMoveCueBall),
       FIELD(3, isFirstBreak), FIELD(4, boundsType), FIELD(5, canPutBallsBack), FIELD(6, adjustStartAim),
       FIELD(7, aimDirection));
RECORD(ProtoModels::Snooker::GameStateCommand, FIELD(1, commandType), FIELD(2, id), FIELD(3, isExecuted));
RECORD(ProtoModels::Snooker::GameStateCommands, FIELD(1, commands));
RECORD(ProtoModels::Snooker::PlayerBreak::PlayerTurn::PottedBall, FIELD(1, ballType));
RECORD(ProtoModels::Snooker::PlayerBreak::PlayerTurn, FIELD(1, pottedBalls), FIELD(2, isFreeBall),
       FIELD(3, isSnookered), FIELD(4, turnFinishReason), FIELD(5, turnNumber), FIELD(6, motionVelocity),
       FIELD(7, motionAngularVelocity), FIELD(8, playerTurnPosition));
RECORD(ProtoModels::Snooker::PlayerBreak, FIELD(1, turns), FIELD(2, isFoul), FIELD(3, isFoulWithoutScratch));
RECORD(ProtoModels::Snooker::Score, FIELD(1, points), FIELD(2, playerBreaks), FIELD(3, playerServerId));
// Some members also occur in PlayerTurn under other numbers: turnNumber is 15 here and 5 there,
// isFreeBall 12 here and 2 there. A number has meaning only within its own record.
RECORD(ProtoModels::Snooker::HitInfo, FIELD(1, stateAtStart), FIELD(2, playerBreak), FIELD(3, stateMissed),
       FIELD(4, breakMissed), FIELD(5, playerThatHitServerId), FIELD(6, additionalTime), FIELD(7, spentTime),
       FIELD(8, isReplayingMiss), FIELD(9, isMoving), FIELD(10, inGame), FIELD(11, isTimeout),
       FIELD(12, isFreeBall), FIELD(13, isSnookered), FIELD(14, startTurnParams), FIELD(15, turnNumber),
       FIELD(16, id), FIELD(17, hitBallParams), FIELD(18, commands), FIELD(19, playerThatWonServerId),
       FIELD(20, continueFromPointOption));
RECORD(ProtoModels::Snooker::State, FIELD(1, version), FIELD(2, activePlayerServerId), FIELD(3, scores),
       FIELD(4, currentHit), FIELD(5, gameNum));
