/*
 * Plain records for configuration as named text values. A Position groups entries, and an entry
 * describes its value by type, index, group and platform, all of them text.
 */
#pragma once

#include "records/Record.h"

namespace ProtoModels {

struct Position {
    struct PositionDataValue {
        std::optional<std::string> name = "";
        std::optional<std::string> value = "";
        Bytes unknownFields;

        static const RecordTable recordTable;
    };

    struct positionData {
        std::optional<std::string> name = "";
        // Null until set, so an entry can exist without a value. Check the pointer first, then the
        // optional string inside it.
        std::shared_ptr<PositionDataValue> value;
        std::optional<std::string> type = "";
        // Text, not a number: code that needs a position must convert it and be ready for an empty
        // string.
        std::optional<std::string> index = "";
        std::optional<std::string> group = "";
        std::optional<std::string> platform = "";
        Bytes unknownFields;

        static const RecordTable recordTable;
    };

    std::optional<std::string> position_id = "";
    RecordList<positionData> data = emptyList;
    std::optional<std::string> app = "";
    std::optional<std::string> name = "";
    Bytes unknownFields;

    static const RecordTable recordTable;
};

// Configuration that the server sets for this player.
struct Positions {
    int64_t serverTimeTimestamp = 0;
    RecordList<Position> position = emptyList;
    std::optional<std::string> pid = "";
    Bytes unknownFields;

    static const RecordTable recordTable;
};

} // namespace ProtoModels
