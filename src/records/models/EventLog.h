/*
 * Keeps logged events, each a time and a JSON text, in a list beside a session number.
 */
#pragma once

#include "records/Record.h"

namespace ProtoModels {

struct EventLog {
    struct Event {
        int64_t time = 0;
        std::optional<std::string> dataJSON;

        static const RecordType recordType;
    };

    RecordList<Event> events;
    int32_t sessionNum = 0;

    static const RecordType recordType;
};

struct AnalyticsDAO {
    static const RecordType recordType;
};

} // namespace ProtoModels
