#pragma once

#include "play/PoolGameType.h"

// Asks the rules of a game type about its finished shot, in the order that all games share: fouls, then who
// has won, then the groups.
namespace Judge {

struct Fouls {
    bool isFoul = false;
    const FoulRule* ballInHand = nullptr; // the last one that gives it away
};
Fouls AskFoulRules(PoolGameType& game); // all of them; those that say so are kept in the shot's book

// The first that knows decides. None while the frame goes on.
std::optional<ContinueFromPointOption> AskWinRules(PoolGameType& game, PoolPlayerBase& player, bool isFoul);

// Whether this shot gave the groups away.
bool AskNominationRules(PoolGameType& game, PoolPlayerBase& player, bool isFoul);

// The first foul of the shot that has a name; none when it needs no words.
const FoulRule* NamedFoul(const HitInfo& hit);
// What the foul of the shot is called, as players read it; empty when they need no words.
std::string FoulName(const HitInfo& hit);

} // namespace Judge
