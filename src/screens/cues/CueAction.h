#pragma once

#include "economy/SingleCurrencyPrice.h"
#include "engine/text/Dates.h"
#include "foundation/localisation/L10NString.h"

#include <functional>
#include <optional>
#include <string>

class PoolCueDefinition;

// Something to do with a cue, as a button offers it.
struct CueAction {
    L10NString text;
    SingleCurrencyPrice cost;
    std::function<bool()> pay; // takes the price and does it, or does neither
    L10NString note;           // what the player should know before
    bool goesOn = false;       // by itself, once the shop has brought the money
};

// The next thing that the cue itself needs, if there is any: an upgrade, a repair, an end to its waiting.
// What comes of it is shown to the player. `place` is the name of the screen, for the statistics.
std::optional<CueAction> NextCueAction(const PoolCueDefinition& cue, const std::string& place);

// Ends the wait for a repair that is on its way, or hasn't begun.
CueAction RepairNow(const PoolCueDefinition& cue);

// How long until a cue that is on its way, being repaired or upgraded can be played; nothing for others.
std::optional<TimeSpan> TimeUntilReady(const PoolCueDefinition& cue);

// What is left of a cue before it has to be repaired: 1 as new, 0 worn out. A repair brings it back bit by
// bit.
float CueHealth(const PoolCueDefinition& cue);
int MatchesTillWorn(const PoolCueDefinition& cue); // 0 for a cue that is worn, or never wears out

// What the player reads below a cue: what it waits for, how he gets it, or what is said of it.
L10NString CueAdvice(const PoolCueDefinition& cue);

// How many cards an owned cue lacks for its next level. Empty when it lacks none.
L10NString MissingCards(const PoolCueDefinition& cue);
