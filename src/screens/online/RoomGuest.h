#pragma once

#include <array>
#include <memory>
#include <string>

class CareerPoolAIPlayer;
class PoolGameParams;
struct RoomInfo;

// A guest of the house: who sits down in a room when nobody else is there.
namespace RoomGuest {

inline constexpr std::array strengths{"Beginner", "Amateur", "Pro", "Master"};

const CareerPoolAIPlayer& For(const RoomInfo& room);        // the better ones in the dearer rooms
std::string NameOf(const CareerPoolAIPlayer& guest);        // that players know from their career
std::shared_ptr<PoolGameParams> GameParams(RoomInfo& room); // of a match against him

} // namespace RoomGuest
