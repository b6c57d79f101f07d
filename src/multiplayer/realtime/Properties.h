#pragma once

#include "multiplayer/realtime/ByteStream.h"

#include <map>
#include <optional>
#include <string>
#include <variant>

// What players say of a room, or of themselves, under names.
using Property = std::variant<int32_t, float, std::string, Bytes>;
using Properties = std::map<std::string, Property>;

// Properties that several players write and that end up the same for all, whatever gets lost on the way: each
// keeps a copy, and of two values of one name the later holds.
class SharedProperties {
public:
    const Properties& Values() const { return values; }

    // Later than all that is known here. Two who write at once agree by the writers' numbers.
    void Set(const Properties& changed, int writer);
    // True when something is new.
    bool Merge(const SharedProperties& others);
    // Of what somebody else has sent: leaves out what no game would send, and what is more than one room may
    // hold besides that which is `known` already.
    void KeepWhatFits(const SharedProperties& known);
    // Equal for equal contents.
    int64_t Summary() const;

    void Write(ByteWriter& bytes) const;
    static SharedProperties Read(ByteReader& bytes);

private:
    struct Stamp {
        int32_t time = 0, writer = 0;
        auto operator<=>(const Stamp&) const = default;
    };
    Stamp Newest() const;
    size_t Size() const;

    Properties values;
    std::map<std::string, Stamp> stamps;
};
