#pragma once

#include "play/Rules.h"

#include <memory>

// What is a foul in pool: a book of small questions about one shot.
namespace PoolFoulRules {

std::unique_ptr<FoulRule> Create(FoulRuleType type); // none for the kinds of other games

// The group of this player was cleared before the shot, so the eight is on.
bool IsAllBallsFromNominatedGroupPotted(const HitInfo& hit, const PoolPlayerBase& player);

} // namespace PoolFoulRules
