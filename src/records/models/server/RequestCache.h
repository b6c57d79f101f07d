/*
 * Holds small records for talking to the server: who the player is, which answers are cached, and
 * an amount of some currency.
 */
#pragma once

#include "records/Record.h"

namespace ProtoModels {

struct Pid {
    std::optional<std::string> pid;
    std::optional<std::string> secret; // of this installation, see PlayerSecret
    Bytes unknownFields;

    static const RecordTable recordTable;
};

struct RequestsBackendStorage {
    std::optional<std::string> lastKnownPid;

    static const RecordTable recordTable;
};

// Answers of the server, kept until they expire.
struct RequestCache {
    struct Request {
        // Nothing in the list keeps keys unique, so code that adds an answer has to replace an
        // older one itself.
        std::optional<std::string> key;
        std::optional<std::string> bytesString;
        // Starts at 0, so an entry needs its time set when it is added.
        int64_t ticksToExpire = 0;

        static const RecordTable recordTable;
    };

    RecordList<Request> requests;

    static const RecordTable recordTable;
};

struct CurrencyExchange {
    std::optional<std::string> currency;
    double amount = 0;
    Bytes unknownFields;

    static const RecordTable recordTable;
};

} // namespace ProtoModels
