/*
 * Gives the structs of SnookerState.h their field tables by pairing numbers with members. The
 * using directive lets the names stand without their namespace, but a nested type still needs its
 * outer struct in front. A new member needs a FIELD entry as well as its declaration, or the table
 * does not know it. Its number has to be free within the same record, while other records may use
 * it too.
 */
#include "records/models/match/SnookerState.h"

#include "records/RecordTable.h"

using namespace ProtoModels::Snooker;

RECORD(Vector2, FIELD(1, x), FIELD(2, y));
RECORD(Vector3, FIELD(1, x), FIELD(2, y), FIELD(3, z));
RECORD(Vector4, FIELD(1, x), FIELD(2, y), FIELD(3, z), FIELD(4, w));
RECORD(BoardState::BallState, FIELD(1, position), FIELD(2, rotation), FIELD(3, isInGame));
RECORD(BoardState, FIELD(1, state), FIELD(2, score));
// This is the struct that lies directly in the namespace; the one in RecMatch would need that name
// in front.
RECORD(HitBallParams, FIELD(1, cueBallPosition), FIELD(2, cueBallRotation), FIELD(3, newVelocity),
       FIELD(4, newAngularVelocity));
RECORD(StartTurnParams, FIELD(1, playerTag), FIELD(2, canMoveCueBall), FIELD(3, isFirstBreak),
       FIELD(4, boundsType), FIELD(5, canPutBallsBack), FIELD(6, adjustStartAim), FIELD(7, aimDirection));
RECORD(GameStateCommand, FIELD(1, commandType), FIELD(2, id), FIELD(3, isExecuted));
RECORD(GameStateCommands, FIELD(1, commands));
RECORD(PlayerBreak::PlayerTurn::PottedBall, FIELD(1, ballType));
RECORD(PlayerBreak::PlayerTurn, FIELD(1, pottedBalls), FIELD(2, isFreeBall), FIELD(3, isSnookered),
       FIELD(4, turnFinishReason), FIELD(5, turnNumber), FIELD(6, motionVelocity),
       FIELD(7, motionAngularVelocity), FIELD(8, playerTurnPosition));
RECORD(PlayerBreak, FIELD(1, turns), FIELD(2, isFoul), FIELD(3, isFoulWithoutScratch));
RECORD(Score, FIELD(1, points), FIELD(2, playerBreaks), FIELD(3, playerServerId));
RECORD(HitInfo, FIELD(1, stateAtStart), FIELD(2, playerBreak), FIELD(3, stateMissed), FIELD(4, breakMissed),
       FIELD(5, playerThatHitServerId), FIELD(6, additionalTime), FIELD(7, spentTime),
       FIELD(8, isReplayingMiss), FIELD(9, isMoving), FIELD(10, inGame), FIELD(11, isTimeout),
       FIELD(12, isFreeBall), FIELD(13, isSnookered), FIELD(14, startTurnParams), FIELD(15, turnNumber),
       FIELD(16, id), FIELD(17, hitBallParams), FIELD(18, commands), FIELD(19, playerThatWonServerId),
       FIELD(20, continueFromPointOption));
RECORD(State, FIELD(1, version), FIELD(2, activePlayerServerId), FIELD(3, scores), FIELD(4, currentHit),
       FIELD(5, gameNum));
