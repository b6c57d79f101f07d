#include "rules/framework/StrHelper.h"

#include "foundation/localisation/L10NString.h"

namespace StrHelper {

std::string Title(std::string_view key) { return L10N(key).ToTitle().ToString(); }

std::string GetBreakLabel(int seat) { return Title(seat == 0 ? "you break" : "opponent breaks"); }
std::string GetTurnLabel(int seat) { return Title(seat == 0 ? "your turn" : "opponent's turn"); }
std::string GetStripes() { return Title("stripes"); }
std::string GetSolids() { return Title("solids"); }
std::string GetPlayerStripes() { return Title("you are stripes"); }
std::string GetPlayerSolids() { return Title("you are solids"); }

} // namespace StrHelper
