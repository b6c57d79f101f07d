/*
 * Gives the members of the loot box records their field numbers. A number ties a stored value to
 * its member, so one that is in use must stay with its member, and a new member needs a free
 * number.
 */
#include "records/models/goods/LootCratesModel.h"

#include "records/RecordTable.h"

using namespace ProtoModels;

RECORD(LootCratesModel::LootSpace, FIELD(1, isOccupied), FIELD(2, boxType), FIELD(3, timeWhenStartedOpening),
       FIELD(4, isOpening), FIELD(5, subtype), FIELD(6, season), FIELD(7, isOpened), FIELD(8, useServerTime),
       FIELD(9, isInUtc));
RECORD(LootCratesModel::LootBoxProgress, FIELD(1, boxType), FIELD(2, subtype), FIELD(3, cumulativeNewChance),
       FIELD(4, rareCardsSubcount), FIELD(5, epicCardsSubcount), FIELD(6, season), FIELD(7, numTimesGiven));
// Fields 10 and 11 hold the same record type, LootBoxProgress, so the number alone tells the two
// lists apart.
RECORD(LootCratesModel, FIELD(1, lootSpaces), FIELD(2, additionalNumberOfSpaces),
       FIELD(3, lastTimeWhenFreeBoxGiven), FIELD(4, numberOFBoxesGiven), FIELD(5, progressBoxProgress),
       FIELD(6, maxMultiplayerSeasonReached), FIELD(7, lastTimeWhenProgressBoxBecameAvailable),
       FIELD(8, progressBoxesOpenedLast24Hours), FIELD(9, speedType), FIELD(10, progressList),
       FIELD(11, boxTypeProgressList));
