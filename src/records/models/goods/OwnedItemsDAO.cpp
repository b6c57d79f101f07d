/*
 * Field numbers for the inventory records. Owned and used items agree in fields 1 to 6; the UTC
 * flag, field 7, exists for owned items alone.
 */
#include "records/models/goods/OwnedItemsDAO.h"

#include "records/RecordTable.h"

using namespace ProtoModels;

RECORD(OwnedItemDAO, FIELD(1, name), FIELD(2, purchaseTime), FIELD(3, lastCheckTime), FIELD(4, timeLeft),
       FIELD(5, totalDuration), FIELD(6, count), FIELD(7, isInUtc));
RECORD(UsedItemDAO, FIELD(1, name), FIELD(2, purchaseTime), FIELD(3, lastCheckTime), FIELD(4, timeLeft),
       FIELD(5, totalDuration), FIELD(6, count));
RECORD(OwnedItemsDAO, FIELD(1, ownedItems), FIELD(2, usedItems));
