#pragma once

#include "play/PoolGameType.h"

// What the rules of a game say to a shot, in the order that all games share: fouls, then who has won, then
// the groups. Whoever wants to know asks here: the game when its balls rest, the display while they still
// roll, and whoever only tries a shot out.
namespace Judge {

struct Question {
    bool isRolling = false;    // then only fouls are asked for that no later touch can undo
    bool isMissCounted = true; // that nothing was potted ends the turn, and is no fault
};
struct Fouls {
    bool isFoul = false;
    bool isMiss = false;                  // when that is not counted
    const FoulRule* ballInHand = nullptr; // the last one that gives it away
};
// All of them; when the balls rest, those that say so are kept in the shot's book.
Fouls AskFoulRules(HitInfo& hit, Question question = {});

// The first that knows decides: Win is seat 0's. None while the frame goes on.
std::optional<ContinueFromPointOption> AskWinRules(HitInfo& hit, PoolPlayerBase& striker, bool isFoul);

// Whether this shot gave the groups away.
bool AskNominationRules(HitInfo& hit, PoolPlayerBase& striker, bool isFoul);

// The first foul of the shot that has a name; none when it needs no words.
const FoulRule* NamedFoul(const HitInfo& hit);
// The one that players read about, and what it is called; none, and empty, when they need no words.
const FoulRule* ToldFoul(const HitInfo& hit);
std::string FoulName(const HitInfo& hit);

} // namespace Judge
