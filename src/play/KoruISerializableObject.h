#pragma once

#include <cstdint>
#include <span>
#include <vector>

// The whole state of a turn, as two sides of a match exchange it.
class KoruISerializableObject {
public:
    virtual ~KoruISerializableObject() = default;
    virtual std::vector<uint8_t> Serialize() const = 0;
    virtual bool Deserialize(std::span<const uint8_t> bytes) = 0; // false leaves nothing worth keeping
    virtual int TurnNumber() const = 0;
};
