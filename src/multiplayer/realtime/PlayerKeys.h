#pragma once

#include "base/Bytes.h"

#include <cstdint>
#include <map>
#include <memory>
#include <optional>
#include <span>

// Seals what one player sends another. All players share one account at the service and could overhear each
// other; but only the two who met know the key of their messages, so nobody else can read, write or repeat
// one. A pair is made for each run of the game.
class PlayerKeys {
public:
    PlayerKeys();
    ~PlayerKeys();
    PlayerKeys(const PlayerKeys&) = delete;
    PlayerKeys& operator=(const PlayerKeys&) = delete;

    const Bytes& PublicKey() const { return publicKey; }

    // Messages of one lane arrive in the order sent; those that come later than a newer one are refused.
    enum class Lane : uint8_t { Reliable, MayBeLost };
    Bytes Seal(const Bytes& receiver, Lane lane, std::span<const uint8_t> message);
    std::optional<Bytes> Open(const Bytes& sender, std::span<const uint8_t> sealed);

private:
    struct Private;
    using Key = std::array<uint8_t, 32>;
    const Key& KeyOf(const Bytes& sender, const Bytes& receiver);

    const std::unique_ptr<Private> own;
    Bytes publicKey;
    std::map<Bytes, Key> keys;                           // by sender and receiver
    uint64_t sent = 0;                                   // a number is never used twice
    std::map<std::pair<Bytes, Lane>, uint64_t> received; // the newest of each sender
};
