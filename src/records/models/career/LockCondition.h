/*
 * Describes a lock as one type number and a flat set of parameters.
 */
#pragma once

#include "records/Record.h"

namespace ProtoModels::Snooker {

// What opens a room or a cue.
struct LockCondition {
    // The parameters below are ordinary members, not a union, so those that a type does not need
    // can stay at their defaults.
    int32_t lockType = 0;
    int32_t numStarsToUnlock = 0;
    int32_t stageIndex = 0;
    std::optional<std::string> cueManufacturerName = "";
    std::optional<std::string> cueSectionName = "";
    int32_t levelToUnlock = 0;
    RecordList<std::string> achievementsToUnlock = emptyList;
    int32_t roomType = 0;
    int32_t playsInRoomType = 0;
    int32_t cuesToUnlock = 0;
    Bytes unknownFields;

    static const RecordTable recordTable;
};

} // namespace ProtoModels::Snooker
