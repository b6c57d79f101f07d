#pragma once

#include "play/Rules.h"

#include <memory>

// What is a foul in snooker: the wrong ball first, and pots out of order. Fouls that other games know too
// stand in PoolFoulRules.
namespace SnookerFoulRules {

std::unique_ptr<FoulRule> Create(FoulRuleType type); // none for the kinds of other games

} // namespace SnookerFoulRules
