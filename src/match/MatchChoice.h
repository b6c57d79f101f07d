#pragma once

class ClassInfo;
class PoolGameParams;
class PoolGameType;
class PoolStarter;

// Which controller, rules and lists of rules belong to what a match is started from. The rooms of the modes
// describe the classes; one that is not in this program is an error in the log, and the answer is none.
namespace MatchChoice {

const ClassInfo* ControllerFor(const PoolGameParams& params);
const ClassInfo* GameTypeFor(const PoolGameParams& params);
void GiveRules(const PoolStarter& starter, PoolGameType& gameType);

} // namespace MatchChoice
