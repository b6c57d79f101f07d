/*
 * Field numbers for the match state that the players exchange. Both sides must agree on them, so a
 * renumbered field would be misread by a player whose program still has the old table.
 * unknownFields has no number in these tables, as it is no field of the message itself.
 */
#include "records/models/match/PoolGameState.h"

#include "records/RecordTable.h"

using namespace ProtoModels::PoolGameTypeOnlineSerialization;

RECORD(Vector3, FIELD(1, x), FIELD(2, y), FIELD(3, z));
RECORD(Quaternion, FIELD(1, x), FIELD(2, y), FIELD(3, z), FIELD(4, w));
RECORD(BoardState::BallState, FIELD(1, ballIndex), FIELD(2, ballType), FIELD(3, position), FIELD(4, rotation),
       FIELD(5, isInGame));
RECORD(BoardState, FIELD(1, state));
// The default of -1 repeats the initial value in the header. The two must change together, or the
// table and a new record would disagree about what an unset player is, and 0 could pass for a real
// id.
RECORD(HitBallParams, FIELD(1, playerThatHitServerId).Default(-1), FIELD(2, cueBallPosition),
       FIELD(3, cueBallRotation), FIELD(4, newVelocity), FIELD(5, newAngularVelocity),
       FIELD(6, useIntegrateSym), FIELD(7, symDeltaTime), FIELD(8, integrateDeltaTime), FIELD(9, angle),
       FIELD(10, normPower), FIELD(11, spin), FIELD(12, verticalAngle), FIELD(13, nominatedPocket),
       FIELD(14, aimingBall));
// Two fields here start at something other than zero: the active player at -1 and repositionType
// at 2. Both values are repeated from the header.
RECORD(StartTurnParams, FIELD(1, activePlayerServerId).Default(-1), FIELD(2, stateAtTurnStart),
       FIELD(3, continueOption), FIELD(4, foulReason), FIELD(5, didNominateBallTypeInThisTurn),
       FIELD(6, repositionType).Default(2), FIELD(7, isNominationNeeded), FIELD(8, ballOnType),
       FIELD(9, isFreeBall), FIELD(10, touchingBallsIndexes), FIELD(11, isSnookered),
       FIELD(12, canPutBallsBack), FIELD(13, isReplayingAShot), FIELD(14, adjustAiming),
       FIELD(15, aimingAngle), FIELD(16, aimingSpin), FIELD(17, aimingCuePosition),
       FIELD(18, putBallsBackCount));
RECORD(TurnGameState, FIELD(1, startTurnParams), FIELD(2, hitBallParams), FIELD(3, isDefined));
RECORD(Command, FIELD(1, type), FIELD(2, commandId));
RECORD(GameScore::PlayerShot, FIELD(1, playerIndexServerId), FIELD(2, isFoul), FIELD(3, isTimeout),
       FIELD(4, potted), FIELD(5, isSnookered), FIELD(6, isFreeBall), FIELD(7, isPutBallsBack));
RECORD(GameScore::PlayerScore, FIELD(1, points));
RECORD(GameScore::PottedBallDescriptor, FIELD(1, pottedType));
RECORD(GameScore, FIELD(1, playerShots), FIELD(2, playerScores));
// The three ids with a default of -1 are the two winners and the player with stripes, so a new
// state names nobody for any of them.
RECORD(PoolGameState, FIELD(1, startTurnParams), FIELD(2, hitBallParams), FIELD(3, commands),
       FIELD(4, stateTurnId), FIELD(5, playerTagThatWonServerId).Default(-1),
       FIELD(6, playerIndexThatHasStripesServerId).Default(-1), FIELD(7, turnNumber), FIELD(8, gameScore),
       FIELD(9, putBallsBackState), FIELD(10, playerTagThatWonByScoreServerId).Default(-1));
