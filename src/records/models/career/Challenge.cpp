/*
 * Lists the field numbers of a challenge and of the records it is built from: opponents, goals
 * with their rewards, ball settings, table states and props. Challenge is the root and refers to
 * the others through lists and pointers. The unknownFields member of these structs has no number
 * in the tables, so it is not an ordinary field.
 */
#include "records/models/career/Challenge.h"

#include "records/RecordTable.h"

using namespace ProtoModels::Snooker;

// The numbers follow the order of the members in the struct, but it is the number that counts:
// moving a member there is harmless, while renumbering it here changes how existing data is read.
RECORD(StageOpponent, FIELD(1, opponentName), FIELD(2, ballSelectionType), FIELD(3, pointsPercent),
       FIELD(4, maxRedsPercent), FIELD(5, colorsPreference), FIELD(6, secondsPerShot),
       FIELD(7, straightPoolBalls));
RECORD(StageChallengeSetup::PlayerSkillBonus, FIELD(1, property), FIELD(2, addValue));
// Rules, rewards and locks of a goal share one flat numbering from 1 to 24, so the next new member
// takes 25 whatever group it belongs to. The skill bonuses are the exception, with a record of
// their own behind field 14.
RECORD(StageChallengeSetup, FIELD(1, name), FIELD(2, type), FIELD(3, classifiers),
       FIELD(4, okBallsToPotWithReds), FIELD(5, allowedPocketType), FIELD(6, ballsPocketRestrictions),
       FIELD(7, countBalls), FIELD(8, ballCount), FIELD(9, cashWon), FIELD(10, experience),
       FIELD(11, coinsWon), FIELD(12, energyDrinkWon), FIELD(13, needWinCount), FIELD(14, skillBonuses),
       FIELD(15, cardsWon), FIELD(16, boxesWon), FIELD(17, cuesWon), FIELD(18, cueName),
       FIELD(19, lootboxType), FIELD(20, lootboxSubtype), FIELD(21, lockToCueType), FIELD(22, lockCardType),
       FIELD(23, lockToCue), FIELD(24, lockCueName));
// The scale takes two fields, so that a scale of 0 can be told from a scale that was not given.
RECORD(Challenge::BallSetting, FIELD(1, position), FIELD(2, type), FIELD(3, isScaleSet), FIELD(4, scale));
// Its cueBall and balls use the same BallSetting record as fields 48 and 49 of Challenge, so a
// change to BallSetting affects both places.
RECORD(Challenge::TableState, FIELD(1, cueBall), FIELD(2, balls), FIELD(3, velocityDirection),
       FIELD(4, power), FIELD(5, spin), FIELD(6, spinMult), FIELD(7, velocity), FIELD(8, angleVelocity));
RECORD(Challenge::LevelItemDescription, FIELD(1, name), FIELD(2, position), FIELD(3, rotation),
       FIELD(4, scale), FIELD(5, type));
// The numbers run from 1 to 74 without a gap, so a new member takes 75. The one stated default is
// that of topAimLengthMult, whose member also starts at 1.0 instead of 0. Keep the two equal:
// otherwise a newly made challenge and one read from data without field 68 could end up with
// different values.
RECORD(Challenge, FIELD(1, name), FIELD(2, numCueBalls), FIELD(3, challengeType), FIELD(4, rulesName),
       FIELD(5, nominateBallType), FIELD(6, useMinScore), FIELD(7, minScore), FIELD(8, player1StartScore),
       FIELD(9, player2StartScore), FIELD(10, minShotsTillRewind), FIELD(11, numRewinds),
       FIELD(12, canUseFreeWhenPassed), FIELD(13, adjustFirstAimToFirstState),
       FIELD(14, adjustFirstAimToBall), FIELD(15, firstAimBallIndex), FIELD(16, leadOpponents),
       FIELD(17, challenges), FIELD(18, useOriginalPositionForColors), FIELD(19, useTimeout),
       FIELD(20, timeoutSeconds), FIELD(21, aimLengthMult), FIELD(22, disableVisualisePower),
       FIELD(23, useRoom), FIELD(24, roomType), FIELD(25, useSpread), FIELD(26, spread), FIELD(27, minSpeed),
       FIELD(28, maxSpeed), FIELD(29, tableConfigIndex), FIELD(30, useBaseState), FIELD(31, spinText),
       FIELD(32, shotsTillSpinDisappear), FIELD(33, spinSetting), FIELD(34, challengeName),
       FIELD(35, introDescription), FIELD(36, introExplanation), FIELD(37, useCoachDialog),
       FIELD(38, skipFirstPart), FIELD(39, skipSecondPart), FIELD(40, playingAgainstPlayer),
       FIELD(41, aimingType), FIELD(42, aimingPressure), FIELD(43, creationVersion),
       FIELD(44, energyRequired), FIELD(45, arenaIndex), FIELD(46, rewindCost), FIELD(47, nominationType),
       FIELD(48, cueBall), FIELD(49, balls), FIELD(50, tableStates), FIELD(51, cueNameOverride),
       FIELD(52, cueLevelOverride), FIELD(53, isBallScaleOverriden), FIELD(54, ballScale),
       FIELD(55, alwaysShowIntro), FIELD(56, isFirstShotBreakShot), FIELD(57, shouldOverrideTablePhysics),
       FIELD(58, tablePhysicsIndex), FIELD(59, playerType), FIELD(60, controlsIndex),
       FIELD(61, shouldOverridePlayerType), FIELD(62, shouldOverrideControlsIndex),
       FIELD(63, shouldRandomizeRotations), FIELD(64, randomSeedForRotations), FIELD(65, props),
       FIELD(66, adjustSelectedBallToFirstSelected), FIELD(67, firstSelectedBallIndex),
       FIELD(68, topAimLengthMult).Default(1.0), FIELD(69, minAimLineLength), FIELD(70, addAimLineLength),
       FIELD(71, addAimLineLengthTop), FIELD(72, useTotalChallengeTimeout),
       FIELD(73, totalChallengeTimeInSeconds), FIELD(74, cameraBehaviourDBOverride));
