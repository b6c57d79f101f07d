/*
 * Field numbers for the recording of a match. RecMatch is the root: it holds the configuration of
 * match, table and players, and then the breaks. A break holds its player's turns, and a turn
 * holds the state at its start, the stroke and the actions made while aiming. Timed actions have
 * one layout in common: fields 1 and 2 are the time and didNotChange, and the data of the
 * particular kind starts at 201.
 */
#include "records/models/match/RecMatch.h"

#include "records/RecordTable.h"

using namespace ProtoModels::Snooker;

RECORD(RecMatch::MatchConfig, FIELD(1, gameParams), FIELD(2, eventId));
// Numbers 1, 2, 5 and 17 are not used here, so the number of a field is not its place in the list:
// tableConfigIndex comes first but is 3.
RECORD(RecMatch::PoolGameParams, FIELD(3, tableConfigIndex), FIELD(4, stageType), FIELD(6, format),
       FIELD(7, matchType), FIELD(8, matchRules), FIELD(9, rulesName), FIELD(10, useStateMatch),
       FIELD(11, numBalls), FIELD(12, redsConfiguration), FIELD(13, numLines), FIELD(14, startingPlayer),
       FIELD(15, player1Name), FIELD(16, player2Name), FIELD(18, player1Flag), FIELD(19, player2Flag),
       FIELD(20, arenaIndex), FIELD(21, isEliteMode), FIELD(22, aimingLineType), FIELD(23, aimingPressure),
       FIELD(24, aimLengthMult), FIELD(25, canUseTopView), FIELD(26, topViewDistanceMult),
       FIELD(27, canUseShear), FIELD(28, dissablePowerLines), FIELD(29, controlsIndex),
       FIELD(30, ballLineLengthMultInSnooker), FIELD(31, ballScaleOverride), FIELD(32, useRoomLook),
       FIELD(33, roomLookName));
RECORD(RecMatch::TableConfig, FIELD(1, usedTableConfigIndex), FIELD(2, ballsOnTable));
RECORD(RecMatch::RecBall, FIELD(1, ballType), FIELD(2, index));
RECORD(RecMatch::RecPlayerConfig, FIELD(1, name), FIELD(2, flag), FIELD(3, avatarUrl), FIELD(4, avatarSprite),
       FIELD(5, usedCueIndex));
RECORD(RecMatch::RecPlayerBreak, FIELD(1, activePlayer), FIELD(2, playerTurns));
// A turn has its own playerId in field 15, besides the activePlayer of the break that contains it.
RECORD(RecMatch::RecPlayerTurn, FIELD(1, startTurnTime), FIELD(2, startState), FIELD(3, endTurnReason),
       FIELD(4, maxTimeAllowedForTurn), FIELD(5, hitBallParams), FIELD(6, playerActions),
       FIELD(7, endTurnTime), FIELD(8, isReplay), FIELD(9, shotDifficulty), FIELD(10, ballType),
       FIELD(11, pocketType), FIELD(12, ballCount), FIELD(13, timeToPot), FIELD(14, potBallTypes),
       FIELD(15, playerId));
RECORD(RecMatch::TableState, FIELD(1, ballStates));
// ballType is 101, far from the other three fields. This layout differs from
// BoardState::BallState, where field 1 is the index and not isInGame, so the two records cannot be
// read as each other.
RECORD(RecMatch::BallState, FIELD(1, isInGame), FIELD(2, ballIndex), FIELD(3, transform),
       FIELD(101, ballType));
// Shares many names with the HitBallParams of PoolGameState but not their numbers: angle is 7 here
// and 9 there, normPower 8 here and 10 there. Convert between them by member, never through the
// encoded bytes.
RECORD(RecMatch::HitBallParams, FIELD(1, hitBallTime), FIELD(2, cuePosition), FIELD(3, cueMotion),
       FIELD(4, useIntegrateSym), FIELD(5, symDeltaTime), FIELD(6, integrateDeltaTime), FIELD(7, angle),
       FIELD(8, normPower), FIELD(9, spin), FIELD(10, verticalAngle));
// One field for each of the 14 kinds of action, numbered in the order in which their records
// follow below. A new kind needs its own record and a new number here, such as 15.
RECORD(RecMatch::PlayerActions, FIELD(1, changeAimActions), FIELD(2, changeSpinAction),
       FIELD(3, changePowerActions), FIELD(4, manipulateCameraActions), FIELD(5, walkAroundTableAction),
       FIELD(6, changeCueAimActions), FIELD(7, changeCueHitActions), FIELD(8, changeCueShowActions),
       FIELD(9, changePerspectiveCameraActions), FIELD(10, changeCueBallPositionActions),
       FIELD(11, changeObjectReboundActions), FIELD(12, changeCueReboundActions),
       FIELD(13, changeCueDirectionActions), FIELD(14, changeReboundShowActions));
// Field 201 has a different meaning in each kind, an angle here and the power in
// ChangePowerAction, so an action can be read only by the table of its own kind.
RECORD(RecMatch::ChangeAimAction, FIELD(1, timeOfAction), FIELD(2, didNotChange), FIELD(201, aimAngle));
RECORD(RecMatch::ChangeSpinAction, FIELD(1, timeOfAction), FIELD(2, didNotChange), FIELD(201, spin),
       FIELD(202, horizontalAngle));
RECORD(RecMatch::ChangePowerAction, FIELD(1, timeOfAction), FIELD(2, didNotChange), FIELD(201, power));
RECORD(RecMatch::ManipulateCameraAction, FIELD(1, timeOfAction), FIELD(2, didNotChange),
       FIELD(201, cameraIndex), FIELD(202, yOffset), FIELD(203, y2Offset));
RECORD(RecMatch::WalkAroundTableAction, FIELD(1, timeOfAction), FIELD(2, didNotChange), FIELD(201, isWalking),
       FIELD(202, cameraAimAngle), FIELD(203, lookOffset));
RECORD(RecMatch::ChangeCueAimAction, FIELD(1, timeOfAction), FIELD(2, didNotChange), FIELD(201, aimAngle),
       FIELD(202, aimPosition));
RECORD(RecMatch::ChangeCueHitAction, FIELD(1, timeOfAction), FIELD(2, didNotChange), FIELD(201, position));
RECORD(RecMatch::ChangeCueShowAction, FIELD(1, timeOfAction), FIELD(2, didNotChange), FIELD(201, showCue));
// Rotation comes before position, as in ChangeCueBallPositionAction. That record lacks the fov of
// field 203.
RECORD(RecMatch::ChangePerspectiveCameraAction, FIELD(1, timeOfAction), FIELD(2, didNotChange),
       FIELD(201, rotation), FIELD(202, position), FIELD(203, fov));
RECORD(RecMatch::ChangeCueBallPositionAction, FIELD(1, timeOfAction), FIELD(2, didNotChange),
       FIELD(201, rotation), FIELD(202, position));
// This record and the next two have identical layouts, a start and an end. What the line stands
// for follows from the field of PlayerActions that holds it: 11 for the object ball's rebound, 12
// for the cue's, 13 for the direction.
RECORD(RecMatch::ChangeObjectReboundAction, FIELD(1, timeOfAction), FIELD(2, didNotChange),
       FIELD(201, worldStart), FIELD(202, worldEnd));
RECORD(RecMatch::ChangeCueReboundAction, FIELD(1, timeOfAction), FIELD(2, didNotChange),
       FIELD(201, worldStart), FIELD(202, worldEnd));
RECORD(RecMatch::ChangeCueDirectionAction, FIELD(1, timeOfAction), FIELD(2, didNotChange),
       FIELD(201, worldStart), FIELD(202, worldEnd));
// Holds four separate show flags, so one action can record the visibility of both rebounds and
// both direction parts at the same moment.
RECORD(RecMatch::ChangeReboundShowAction, FIELD(1, timeOfAction), FIELD(2, didNotChange),
       FIELD(201, cueReboundShow), FIELD(202, objectReboundShow), FIELD(203, directionContainerShow),
       FIELD(204, directionSpriteShow));
// Holds data for the whole match; what happens within a turn is reached through playerBreaks,
// field 5.
RECORD(RecMatch, FIELD(1, matchConfig), FIELD(2, tableConfig), FIELD(3, minTimeBetweenActionRecord),
       FIELD(4, playersConfig), FIELD(5, playerBreaks), FIELD(6, matchStartTime), FIELD(7, playerRanking),
       FIELD(8, playerRankName), FIELD(9, skipActions));
