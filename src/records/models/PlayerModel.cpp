/*
 * Lists the members of the player record and of its smaller companions with their field numbers.
 * PlayerModel has the longest list; the records above it are small groups such as trainings,
 * purchases and achievements. Each list has its own numbering, so name is 32 in PlayerModel but 3
 * in AchivementDAO. The using directive lets the records be named without ProtoModels::.
 */
#include "records/models/PlayerModel.h"

#include "records/RecordTable.h"

using namespace ProtoModels;

// The record lists both type and skillTypeInt, as numbers 1 and 3, so they are two stored values
// and not one.
RECORD(SkillLevel, FIELD(1, type), FIELD(2, level), FIELD(3, skillTypeInt));
RECORD(Training, FIELD(1, trainingType), FIELD(2, statIndex), FIELD(3, statVal));
RECORD(ActiveTraining, FIELD(1, id), FIELD(2, startTime));
// Differs from CharacterLookProperty in its second member: activeId here, activeIndex there.
RECORD(UsedItemProperty, FIELD(1, type), FIELD(2, activeId));
RECORD(CharacterLookProperty, FIELD(1, type), FIELD(2, activeIndex));
RECORD(InAppPurchaseDAO, FIELD(1, coins), FIELD(2, purchasedSomething), FIELD(3, productId),
       FIELD(4, timeUtc), FIELD(5, receipt), FIELD(6, tag));
// Steps are kept as three numbers, completed, reported and sync, so a change to one does not carry
// over to the others.
RECORD(AchivementDAO, FIELD(1, numStepsCompleted), FIELD(2, numStepsReported), FIELD(3, name),
       FIELD(4, numStepsSync), FIELD(5, numTimesCompleted));
RECORD(AchivementsDAO, FIELD(1, achivements));
// The flags isPidKnown and isFbDataKnown are listed beside the values, so whether something is
// known need not be read from the values alone.
RECORD(PlayerModel::PlayerProfileData, FIELD(1, timeLastSet), FIELD(2, fbPlayerId), FIELD(3, avatarImageUrl),
       FIELD(4, playerName), FIELD(5, playerFlag), FIELD(6, lastKnowPid), FIELD(7, isPidKnown),
       FIELD(8, isFbDataKnown));
RECORD(PlayerModel::UsageData, FIELD(1, timeSessionStart), FIELD(2, lastTimeSessionExit),
       FIELD(3, timeCameBack), FIELD(4, countTimesCameBack), FIELD(5, coinsUsed), FIELD(6, levelsPassed));
RECORD(PlayerModel::GivenGiftsData, FIELD(1, lastStageWhenGivenGift));
// Numbers run to 131 with gaps at 12 to 13, 97, 106 to 110 and 116 to 118, so a new entry can't be
// numbered by counting the entries; the next one after the end is 132. Some values have several
// fields: rankLevel is 93, rankLevelFloat 96 and rankLevelDouble 98, and rankExperience is 94
// beside rankExperienceLong at 101. The three SinceLastSync fields have an AtSync partner five
// numbers up, for example coinsSinceLastSync 59 and coinsSinceLastSyncAtSync 64. Names that look
// alike, such as coinCount 3 and coins 9, are separate fields.
RECORD(PlayerModel, FIELD(1, shownTutorial), FIELD(2, playerRatedApp), FIELD(3, coinCount),
       FIELD(4, shownMainMenuTutorial), FIELD(5, score), FIELD(6, leagueGamesPlayed),
       FIELD(7, arcadeGamesPlayed), FIELD(8, playerLikedFacebookPage), FIELD(9, coins),
       FIELD(10, starsForCoinsTipShown), FIELD(11, creationTime), FIELD(14, numBalls),
       FIELD(15, lastBallsDelivery), FIELD(16, leagueTutorialShown), FIELD(17, spinTutorialShown),
       FIELD(18, multiplayerMatchPlayed), FIELD(19, multiplayerWins), FIELD(20, multiplayerLoses),
       FIELD(21, timeStartedCollectingPoints), FIELD(22, countryPoints), FIELD(23, rankingsScore),
       FIELD(24, competitionStart), FIELD(25, competitionEnd), FIELD(26, usedCourt), FIELD(27, usedLook),
       FIELD(28, usedCameraView), FIELD(29, skills), FIELD(30, skillPoints), FIELD(31, trainings),
       FIELD(32, name), FIELD(33, flag), FIELD(34, trainingsCooldown), FIELD(35, trainingsToDisplay),
       FIELD(36, look), FIELD(37, lookChosen), FIELD(38, lastTimeTookEnergy), FIELD(39, energy),
       FIELD(40, energyDrinkCount), FIELD(41, energyDrinkGiven), FIELD(42, version), FIELD(43, purchases),
       FIELD(44, notificationsOff), FIELD(45, eloRating), FIELD(46, idNum), FIELD(47, timeToNextFreeCoins),
       FIELD(48, gamesWon), FIELD(49, timeToNextDailyCoins), FIELD(50, DailyCoinsCount),
       FIELD(51, multiplayerMessages), FIELD(52, lumoDollars), FIELD(53, practiceModeGamesPlayed),
       FIELD(54, x01ModeGamesPlayed), FIELD(55, aroundTheClockGamesPlayed), FIELD(56, aiGamesPlayed),
       FIELD(57, passAndPlayGamesPlayed), FIELD(58, pid), FIELD(59, coinsSinceLastSync),
       FIELD(60, dollarsSinceLastSync), FIELD(61, gamesWonSinceLastSync), FIELD(62, aimTutorialShownTimes),
       FIELD(63, markTutorialShownTimes), FIELD(64, coinsSinceLastSyncAtSync),
       FIELD(65, dollarsSinceLastSyncAtSync), FIELD(66, gamesWonSinceLastSyncAtSync),
       FIELD(67, shownCloudSyncLogin), FIELD(68, attributes), FIELD(69, timeToTrainingFinished),
       FIELD(70, activeTraining), FIELD(71, genderSelect), FIELD(72, sfxOff), FIELD(73, musicOff),
       FIELD(74, lastTimeMoodBoost), FIELD(75, mood), FIELD(76, hasLoggedIntoFacebook), FIELD(77, usedItems),
       FIELD(78, hasShownTrainingTutorial), FIELD(79, canCloudSync), FIELD(80, sfxVolume),
       FIELD(81, musicVolume), FIELD(82, diamonds), FIELD(83, handedness),
       FIELD(84, timeWhenLastCollectedFreeCoins), FIELD(85, timeWhenLastCollectedDailyCoins),
       FIELD(86, multiplayerTutorialShown), FIELD(87, timesCollectedFreeCoins), FIELD(88, isPromotedUser),
       FIELD(89, experiments), FIELD(90, isFreeEnergyGiven), FIELD(91, playerCards), FIELD(92, ambientVolume),
       FIELD(93, rankLevel), FIELD(94, rankExperience), FIELD(95, achievements), FIELD(96, rankLevelFloat),
       FIELD(98, rankLevelDouble), FIELD(99, totalCashWon), FIELD(100, disableReplays),
       FIELD(101, rankExperienceLong), FIELD(102, acceptedTermsOfService), FIELD(103, lootCratesModel),
       FIELD(104, collectableItems), FIELD(105, maxReportedTime), FIELD(111, multiplayerRoomsData),
       FIELD(112, profileData), FIELD(113, selectedCues), FIELD(114, selectedPoolCueConfig),
       FIELD(115, trainingStats), FIELD(119, disableProfileImageInMultiplayer),
       FIELD(120, disableFacebookNameInMultiplayer), FIELD(121, lastPolicyUpdateShown),
       FIELD(122, analyticsGuid), FIELD(123, language), FIELD(124, cityBossesData), FIELD(125, citiesData),
       FIELD(126, usageDataList), FIELD(127, isFirstReplayUsed), FIELD(128, multiplayerStats),
       FIELD(129, givenGiftsData), FIELD(130, isTestUser), FIELD(131, awaitsFirstLoss));
