/*
 * Gives the ten members of LockCondition the numbers 1 to 10, in the order in which the header
 * declares them.
 */
#include "records/models/career/LockCondition.h"

#include "records/RecordTable.h"

using namespace ProtoModels::Snooker;

RECORD(LockCondition, FIELD(1, lockType), FIELD(2, numStarsToUnlock), FIELD(3, stageIndex),
       FIELD(4, cueManufacturerName), FIELD(5, cueSectionName), FIELD(6, levelToUnlock),
       FIELD(7, achievementsToUnlock), FIELD(8, roomType), FIELD(9, playsInRoomType),
       FIELD(10, cuesToUnlock));
