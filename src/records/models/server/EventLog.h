#pragma once

#include "records/Record.h"

namespace ProtoModels {

// Analytics events that wait to be sent.
struct EventLog {
    struct Event {
        int64_t time = 0;
        std::optional<std::string> dataJSON;

        static const RecordTable recordTable;
    };

    RecordList<Event> events;
    int32_t sessionNum = 0; // sessions begun so far

    static const RecordTable recordTable;
};

// Carries nothing. Kept in "ans.bytes" all the same, since older versions look for it.
struct AnalyticsDAO {
    static const RecordTable recordTable;
};

} // namespace ProtoModels
