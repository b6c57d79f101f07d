#pragma once

#include <array>
#include <memory>
#include <string>

class PoolGameParams;
struct CareerPoolAIPlayer;
struct RoomInfo;

// A guest of the house: who sits down in a room when nobody else is there.
namespace RoomGuest {

inline constexpr std::array strengths{"Beginner", "Amateur", "Pro", "Master"};

const CareerPoolAIPlayer& For(RoomInfo& room);       // the better ones in the dearer rooms
std::string NameOf(const CareerPoolAIPlayer& guest); // that players know from their career
// Of a match against him.
std::shared_ptr<PoolGameParams> GameParams(RoomInfo& room, const CareerPoolAIPlayer& guest);
inline std::shared_ptr<PoolGameParams> GameParams(RoomInfo& room) { return GameParams(room, For(room)); }

} // namespace RoomGuest
