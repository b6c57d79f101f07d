#pragma once

#include <string>

class PoolMatch;

// What the match display calls turns and groups. Seat 0 is the player's own.
namespace StrHelper {

// A friend at this device reads it too, and is called by name.
std::string GetBreakLabel(const PoolMatch& match, int seat);
std::string GetTurnLabel(const PoolMatch& match, int seat);
std::string GetStripes();
std::string GetSolids();
std::string GetPlayerStripes();
std::string GetPlayerSolids();

std::string Title(std::string_view key); // translated, in title case

} // namespace StrHelper
