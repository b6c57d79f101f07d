#pragma once

#include "base/Bytes.h"

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

// What matches over the network stand on: small entries that all players can see, and messages to addresses.
// A call never waits; answers and messages arrive within Dispatch.
class RealtimeService {
public:
    struct Entry {
        std::string key;
        Bytes value;
        uint64_t revision = 0;
    };
    enum class Result { Done, Outdated, Failed };

    virtual ~RealtimeService() = default;

    // Ends what was there before. Without a port the one of the settings is meant, like without an address.
    virtual void Connect(const std::string& address, int port) = 0;
    virtual void Disconnect() = 0;
    enum class State { Disconnected, Connecting, Connected };
    virtual State CurrentState() const = 0;
    // When the place of all entries was made, by the service's clock: another time after the service has
    // begun anew. 0 while it is not known.
    virtual int64_t BegunAt() const { return 0; }

    // Keys are words joined by dots; ".>" at the end finds all that begin so. An entry that nobody writes for
    // a minute is gone.
    virtual void Find(const std::string& keys, std::function<void(Result, std::vector<Entry>)> onFound) = 0;
    // Only over the revision that the caller knows, 0 for a new entry: of two who write at once, one is told
    // that he was Outdated.
    virtual void Write(const std::string& key, Bytes value, uint64_t knownRevision,
                       std::function<void(Result, uint64_t revision)> onWritten) = 0;
    virtual void Remove(const std::string& key) = 0;

    virtual void Send(const std::string& address, Bytes message, bool mayBeLost) = 0;
    // One address at a time, until the connection ends.
    virtual void Listen(const std::string& address, std::function<void(Bytes)> onMessage) = 0;

    virtual void Dispatch() = 0;
};
