#pragma once

#include "play/PoolGameParams.h"
#include "play/PoolMatchEvents.h"
#include "play/stages/IStage.h"
#include "play/stages/StageChallenge.h"

#include <memory>
#include <string>

// What matches of the career have in common, wherever they are played.
namespace StageParams {

// A copy of a challenge of the catalogue, whose goals are kept by `progress`. An empty one when there is
// none.
std::shared_ptr<Challenge> OwnChallenge(const std::string& name,
                                        StageChallengeSetup::StageChallengeDataBackend& progress);

// The person at this device, before the stage's challenge and those of its goals that are still open.
std::shared_ptr<PoolGameParams> ForStage(std::shared_ptr<IStage> stage, PoolMatchEventsDelegate& events);

void SetPerson(PoolGameParams& params);
// A whole frame of the game that params.rulesName says.
void SetFrame(PoolGameParams& params);
// The second seat: one of the career's players, who plays like one of the computer's.
void SetOpponent(PoolGameParams& params, const std::string& name, const std::string& aiPlayer);

} // namespace StageParams
