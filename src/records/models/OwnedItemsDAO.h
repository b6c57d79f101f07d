/*
 * Keeps owned and used items in two lists, each item with times, durations and a count.
 */
#pragma once

#include "records/Record.h"

namespace ProtoModels {

struct OwnedItemDAO {
    std::optional<std::string> name;
    int64_t purchaseTime = 0;
    int64_t lastCheckTime = 0;
    int64_t timeLeft = 0;
    int64_t totalDuration = 0;
    int64_t count = 0;

    static const RecordType recordType;
};

// Has the same members as OwnedItemDAO but is a different type, so moving an item between the
// lists means copying it member by member.
struct UsedItemDAO {
    std::optional<std::string> name;
    int64_t purchaseTime = 0;
    int64_t lastCheckTime = 0;
    int64_t timeLeft = 0;
    int64_t totalDuration = 0;
    int64_t count = 0;

    static const RecordType recordType;
};

struct OwnedItemsDAO {
    RecordList<OwnedItemDAO> ownedItems;
    RecordList<UsedItemDAO> usedItems;

    static const RecordType recordType;
};

} // namespace ProtoModels
