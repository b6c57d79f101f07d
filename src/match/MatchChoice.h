#pragma once

#include "engine/core/PerGame.h"

class ClassInfo;
class PoolGameParams;
class PoolGameType;
class PoolStarter;

// Which controller, rules and lists of rules belong to what a match is started from. The rooms of the modes
// describe the classes; one that is not in this program is an error in the log, and the answer is none.
namespace MatchChoice {

// Takes the usual one's place in programs that seat the players in their own way.
extern PerGame<const ClassInfo*> ownController;

const ClassInfo* ControllerFor(const PoolGameParams& params);
const ClassInfo* GameTypeFor(const PoolGameParams& params);
void GiveRules(const PoolStarter& starter, PoolGameType& gameType);

} // namespace MatchChoice
