/*
 * Defines small records for a player's id, for cached requests with an expiry in ticks, and for an
 * amount of a currency.
 */
#pragma once

#include "records/Record.h"

namespace ProtoModels {

struct Pid {
    // Can be unset in memory although its record marks it as required, so code that fills a Pid
    // has to assign it.
    std::optional<std::string> pid;
    Bytes unknownFields;

    static const RecordType recordType;
};

struct RequestsBackendStorage {
    std::optional<std::string> lastKnownPid;

    static const RecordType recordType;
};

struct RequestCache {
    struct Request {
        std::optional<std::string> key;
        std::optional<std::string> bytesString;
        int64_t ticksToExpire = 0;

        static const RecordType recordType;
    };

    RecordList<Request> requests;

    static const RecordType recordType;
};

struct CurrencyExchange {
    std::optional<std::string> currency;
    double amount = 0;
    Bytes unknownFields;

    static const RecordType recordType;
};

} // namespace ProtoModels
