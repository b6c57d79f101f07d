/*
 * Ties the members of the room records to field numbers, with one table for each struct. Numbers
 * count within their own record, so minVersion is 2 in MultiplayerRooms, 53 in RoomInfo and 1 in
 * RoomFormatRange without a clash. unknownFields stands in none of the tables and so has no
 * number. Data and code have to agree on the numbers: if a member is given another one, data
 * written before no longer matches it.
 */
#include "records/models/rooms/MultiplayerRooms.h"

#include "records/RecordTable.h"

using namespace ProtoModels::Snooker;

// waitInRoom is a record itself, a FloatRange, so this table goes together with the one in
// SpreadDefinition.cpp.
RECORD(ConnectionDescription::ConnectionTry, FIELD(1, numConnectionTries), FIELD(2, timeBetweenConnectTries),
       FIELD(3, connectionCriteria), FIELD(4, maxSkillLevelDifference), FIELD(5, waitInRoom),
       FIELD(6, repeatTimes));
RECORD(ConnectionDescription, FIELD(1, name), FIELD(2, connectionTry));
RECORD(TaskProbability, FIELD(1, probability), FIELD(2, typeInt));
// The numbers follow the order of the members in the header but leave out 73 and 89, so they are
// not positions. connectionFlowType is the 73rd member and has number 74; preferTopView is the
// 88th and has 90. The 99 fields thus end at 101. Whoever adds a field has to go by the highest
// number and not by the count, since 100 is already taken by lt.
RECORD(MultiplayerRooms::RoomInfo, FIELD(1, roomSprite), FIELD(2, useRibbonSprite), FIELD(3, ribbonSprite),
       FIELD(4, ribbonColor), FIELD(5, coinSprite), FIELD(6, fee), FIELD(7, numBalls),
       FIELD(8, redsConfiguration), FIELD(9, numLines), FIELD(10, allIn), FIELD(11, minStake),
       FIELD(12, maxStake), FIELD(13, experienceForWin), FIELD(14, experienceForLose),
       FIELD(15, rankedConnectionName), FIELD(16, minGamesToPlayBeforeOpen), FIELD(17, canUseTopView),
       FIELD(18, aimLengthMult), FIELD(19, lengthRange), FIELD(20, prize), FIELD(21, room),
       FIELD(22, roomName), FIELD(23, score), FIELD(24, EloRatingK), FIELD(25, overrideWinMsgOnCard),
       FIELD(26, overrideFeeMsgOnCard), FIELD(27, arenaName), FIELD(28, arenaIndex),
       FIELD(29, tableConfigIndex), FIELD(30, maxStarRankForEntry), FIELD(31, influenceOfSkill),
       FIELD(32, skillOffset), FIELD(33, inflounceOfEquipment), FIELD(34, shouldReportToServer),
       FIELD(35, shouldShowIntro), FIELD(36, stars), FIELD(37, starsType), FIELD(38, racketInfluence),
       FIELD(39, shoeInfluence), FIELD(40, maxSkillDifference), FIELD(41, description), FIELD(42, isElite),
       FIELD(43, canUseShear), FIELD(44, spreadDef), FIELD(45, format), FIELD(46, formats),
       FIELD(47, disableVisualisePower), FIELD(48, lockCondition), FIELD(49, roomUrl),
       FIELD(50, roomNameExtension), FIELD(51, aimingType), FIELD(52, aimingPressure), FIELD(53, minVersion),
       FIELD(54, showProfilesInGame), FIELD(55, controlsIndex), FIELD(56, gameRules),
       FIELD(57, lootBoxSeason), FIELD(58, giveLootBox), FIELD(59, useAimingMultWhenLessThanBalls),
       FIELD(60, aimingMultWhenLessThenBalls), FIELD(61, minBallsBeforeAimingMult),
       FIELD(62, useNominatePockets), FIELD(63, use8BallNominatePockets), FIELD(64, rackVelocityMult),
       FIELD(65, overrideTableConfig), FIELD(66, physicsTableIndex), FIELD(67, overrideBallScale),
       FIELD(68, ballScale), FIELD(69, bonusForMySeasonCue), FIELD(70, bonusForMySeasonCueMin),
       FIELD(71, bonusForMySeasonCueMax), FIELD(72, timeIntervalForUpdateSponsorshipsInSeconds),
       FIELD(74, connectionFlowType), FIELD(75, customServerAddress), FIELD(76, serverPort),
       FIELD(77, connectionProtocol), FIELD(78, isOffline), FIELD(79, maxTimesToGiveLootBox),
       FIELD(80, rewindTime), FIELD(81, roomStyleBase), FIELD(82, maxTimeForPlayerTurn),
       FIELD(83, useTopViewCameraForShots), FIELD(84, tableNameConfigIndex), FIELD(85, isGivingSponsorships),
       FIELD(86, taskProbabilities), FIELD(87, arenaIndexes), FIELD(88, openLink), FIELD(90, preferTopView),
       FIELD(91, useFx), FIELD(92, useFxIfHasFXDefinedInSettings), FIELD(93, hideOnAndroid),
       FIELD(94, hideOnIOS), FIELD(95, topViewPrimary), FIELD(96, snookersRequiredToWin),
       FIELD(97, useSnookerStateGameTypeIfPossible), FIELD(98, mt), FIELD(99, wt), FIELD(100, lt),
       FIELD(101, connectionProtocolExtended));
// Both outer structs have to be named, since RoomFormatRange is nested in RoomFormats and that in
// MultiplayerRooms.
RECORD(MultiplayerRooms::RoomFormats::RoomFormatRange, FIELD(1, minVersion), FIELD(2, maxVersion),
       FIELD(3, format));
RECORD(MultiplayerRooms::RoomFormats, FIELD(1, defaultFormat), FIELD(2, ranges));
RECORD(MultiplayerRooms::UsernameRule, FIELD(1, matchPattern), FIELD(2, ignoreCase));
RECORD(MultiplayerRooms, FIELD(1, rooms), FIELD(2, minVersion), FIELD(3, connectionDescriptions),
       FIELD(4, usernameRules));
