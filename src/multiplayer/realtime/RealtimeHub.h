#pragma once

#include "multiplayer/realtime/RealtimeService.h"

#include <deque>
#include <map>
#include <memory>

// The service within one process: for tests, and for two seats on one device. It lives as long as anybody is
// connected to it.
class RealtimeHub : public std::enable_shared_from_this<RealtimeHub> {
public:
    std::unique_ptr<RealtimeService> NewConnection();

    size_t CountEntries(const std::string& keys) const;
    int64_t begunAt = 1; // as it says

private:
    class Connection;
    struct Stored {
        Bytes value;
        uint64_t revision = 0;
        float writtenAt = 0;
    };

    void Expire();

    std::map<std::string, Stored> entries;
    std::multimap<std::string, Connection*> listeners;
    uint64_t lastRevision = 0;
};
