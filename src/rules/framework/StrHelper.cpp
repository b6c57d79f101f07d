/*
 * Builds the labels for breaks, turns and groups as plain strings. Break and turn labels go
 * through ForSeat, which picks one of three wordings, while the group labels are fixed keys handed
 * to Title.
 */
#include "rules/framework/StrHelper.h"

#include "foundation/localisation/L10NString.h"
#include "play/PoolMatch.h"
#include "play/PoolPlayerBase.h"
#include "play/PoolStarter.h"

namespace StrHelper {

std::string Title(std::string_view key) { return L10N(key).ToTitle().ToString(); }

// Seat 0 is settled before any player is looked up. For another human seat player2Name fills the
// {0}, so "{0} breaks" with the name Ann reads "Ann breaks".
static std::string ForSeat(const PoolMatch& match, int seat, const char* own, const char* friends,
                           const char* opponents) {
    if (seat == 0) return Title(own);
    if (!match.GetPlayer(seat)->isHumanPlayer()) return Title(opponents);
    return Loc::Format(friends, match.starter->gameParams->player2Name).ToString();
}

std::string GetBreakLabel(const PoolMatch& match, int seat) {
    return ForSeat(match, seat, "you break", "{0} breaks", "opponent breaks");
}
std::string GetTurnLabel(const PoolMatch& match, int seat) {
    return ForSeat(match, seat, "your turn", "{0}'s turn", "opponent's turn");
}
std::string GetStripes() { return Title("stripes"); }
std::string GetSolids() { return Title("solids"); }
std::string GetPlayerStripes() { return Title("you are stripes"); }
std::string GetPlayerSolids() { return Title("you are solids"); }

} // namespace StrHelper
