/*
 * Supplies the record tables of the match statistics, the lobby's player info and the list of
 * opponents met, by pairing members with field numbers. The numbers are counted anew in each
 * record, and members are named as in the header, so renaming one there means renaming it here. A
 * new member needs an entry of its own with a number that its record does not use yet.
 */
#include "records/models/rooms/MultiplayerStats.h"

#include "records/RecordTable.h"

using namespace ProtoModels;

RECORD(MultiplayerStats::GameStats, FIELD(1, roomName), FIELD(2, timeWhenPlayedTicks),
       FIELD(3, shotTimeAverage), FIELD(4, shotTimeMin), FIELD(5, shotTimeMax), FIELD(6, potPercentage),
       FIELD(7, breakMin), FIELD(8, breakMax), FIELD(9, breakAverage), FIELD(10, breaks),
       FIELD(11, opponentId), FIELD(12, opponentName), FIELD(13, opponentImageUrl), FIELD(14, opponentFlag),
       FIELD(15, myScore), FIELD(16, opponentScore), FIELD(17, isGameWon), FIELD(18, isDisconnect),
       FIELD(19, isPerfectBreak), FIELD(20, gameIndex), FIELD(21, gameInRoomIndex), FIELD(22, opponentLevel),
       FIELD(23, isMyClientExitGameBeforeEnd), FIELD(24, roomIndex), FIELD(25, coins),
       FIELD(26, attemptedShots), FIELD(27, pottedBalls));
// Goes from 5 to 7: trophies is number 7 although it is the sixth entry.
RECORD(MultiplayerStats::RoomStats, FIELD(1, roomName), FIELD(2, roomIdentifier), FIELD(3, roomIndex),
       FIELD(4, wonGames), FIELD(5, lostGames), FIELD(7, trophies));
RECORD(MultiplayerStats::Break, FIELD(1, score));
RECORD(MultiplayerStats, FIELD(1, playerId), FIELD(3, startTrackingTimeTicks), FIELD(4, games),
       FIELD(5, roomStats));
// The numbers 2 and 3 are skipped, so stats is 4 although it comes second.
RECORD(PlayerInfoStats, FIELD(1, playerId), FIELD(4, stats), FIELD(5, device), FIELD(6, appVersion),
       FIELD(7, appBuildNumber));
RECORD(PlayedGamesTracker::PlayedGame, FIELD(1, opponentId), FIELD(2, currency), FIELD(3, isWon),
       FIELD(4, timePlayed), FIELD(5, room));
RECORD(PlayedGamesTracker, FIELD(1, playedGames));
