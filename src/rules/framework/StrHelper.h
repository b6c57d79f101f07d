#pragma once

#include <string>

// What the match display calls turns and groups. Seat 0 is the player's own.
namespace StrHelper {

std::string GetBreakLabel(int seat);
std::string GetTurnLabel(int seat);
std::string GetStripes();
std::string GetSolids();
std::string GetPlayerStripes();
std::string GetPlayerSolids();

std::string Title(std::string_view key); // translated, in title case

} // namespace StrHelper
