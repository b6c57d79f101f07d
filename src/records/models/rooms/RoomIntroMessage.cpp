/*
 * Supplies the record tables for the introduction that players exchange and for the room formats
 * inside it. RoomFormatRange is numbered on its own, as each nested record is, so its 1 to 3 do
 * not clash with the numbers of RoomFormats.
 */
#include "records/models/rooms/RoomIntroMessage.h"

#include "records/RecordTable.h"

using namespace ProtoModels::Snooker;

RECORD(RoomFormats::RoomFormatRange, FIELD(1, minVersion), FIELD(2, maxVersion), FIELD(3, format));
RECORD(RoomFormats, FIELD(1, defaultFormat), FIELD(2, ranges));
RECORD(RoomIntroMessage, FIELD(1, formats), FIELD(2, rankLevel), FIELD(3, totalCashWon), FIELD(4, cueName),
       FIELD(5, cueLevel), FIELD(6, analyticsId), FIELD(7, gamesPlayed), FIELD(8, gamesWon),
       FIELD(9, totalCashWonInRoom), FIELD(10, version), FIELD(11, chalkID), FIELD(12, isNameVerified),
       FIELD(13, isRegisteredUser), FIELD(14, wantsStategame), FIELD(15, mutliplayerStats),
       FIELD(16, trophies));
