#pragma once

#include "records/Record.h"

namespace ProtoModels {

// One item of the inventory. The same name may occur more than once.
struct OwnedItemDAO {
    std::optional<std::string> name;
    int64_t purchaseTime = 0;
    int64_t lastCheckTime = 0;
    int64_t timeLeft = 0;      // in ticks
    int64_t totalDuration = 0; // in ticks; 0 without a limit
    int64_t count = 0;
    bool isInUtc = false; // the times; of earlier versions they are local

    static const RecordTable recordTable;
};

struct UsedItemDAO {
    std::optional<std::string> name;
    int64_t purchaseTime = 0;
    int64_t lastCheckTime = 0;
    int64_t timeLeft = 0;
    int64_t totalDuration = 0;
    int64_t count = 0;

    static const RecordTable recordTable;
};

struct OwnedItemsDAO {
    RecordList<OwnedItemDAO> ownedItems;
    RecordList<UsedItemDAO> usedItems;

    static const RecordTable recordTable;
};

} // namespace ProtoModels
