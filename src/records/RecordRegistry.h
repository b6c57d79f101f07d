#pragma once

#include <span>
#include <string>
#include <string_view>

struct RecordEnum;
struct RecordTable;

// Every record and record enumeration of the game, by name without regard to case. The place in this list is
// a type's key while the program runs; it is never stored.
namespace RecordRegistry {

struct Entry {
    std::string name; // "ProtoModels.PlayerModel/UsageData"
    const RecordTable* record = nullptr;
    const RecordEnum* enumeration = nullptr;
};

std::span<const Entry> Entries();

} // namespace RecordRegistry

// The name that others see for a type's name in C++: a dot after the namespace, "/" between nested types.
std::string FullName(std::string_view name);
