/*
 * Numbers the members of the owned and used item records.
 */
#include "records/models/OwnedItemsDAO.h"

#include "records/RecordType.h"

RECORD(ProtoModels::OwnedItemDAO, FIELD(1, name), FIELD(2, purchaseTime), FIELD(3, lastCheckTime),
       FIELD(4, timeLeft), FIELD(5, totalDuration), FIELD(6, count));
// Has the same numbers as OwnedItemDAO, member for member; renumbering one leaves the other
// unchanged.
RECORD(ProtoModels::UsedItemDAO, FIELD(1, name), FIELD(2, purchaseTime), FIELD(3, lastCheckTime),
       FIELD(4, timeLeft), FIELD(5, totalDuration), FIELD(6, count));
RECORD(ProtoModels::OwnedItemsDAO, FIELD(1, ownedItems), FIELD(2, usedItems));
