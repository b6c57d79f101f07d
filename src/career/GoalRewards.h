#pragma once

#include "play/stages/StageChallenge.h"
#include "play/stages/WinScreenParams.h"

#include <memory>
#include <vector>

class PoolCueDefinition;
class PoolGameParams;
class PoolMatch;

// What every result screen of a stage needs to know of the match.
std::shared_ptr<WinScreenParams> ResultOf(const PoolMatch& match, std::shared_ptr<IStage> stage);

// That the person plays with; none before the first one.
const PoolCueDefinition* CueOf(const PoolGameParams& params);

// After a won match: goals that were reached in it are kept as reached and paid, all in this frame. The
// result lists them for the screens, which only show what is the player's already. Boxes are of that season;
// without a free place for one its goal stays open.
void FinishGoals(const std::vector<std::shared_ptr<StageChallenge>>& goals, WinScreenParams& result,
                 int season);
