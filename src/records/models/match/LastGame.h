#pragma once

#include "records/Record.h"

namespace ProtoModels {

// What was played last, so that the next start offers it again. Kept in "lastGame.bytes".
struct LastGame {
    std::optional<std::string> game, opponent; // by their names
    bool hasHalfScreens = false;               // with a friend
    std::optional<std::string> friendName;

    static const RecordTable recordTable;
};

} // namespace ProtoModels
