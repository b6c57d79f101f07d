#pragma once

#include "ai/ThinkingParameters.h"
#include "ai/pool/SearchDefinition.h"
#include "ai/pool/SimRequest.h"
#include "play/shots/SimResult.h"

class PoolAIPlayer;
struct HitInfo;

// The shapes of requests that opponents at pool think in, and small questions about their table.
namespace SearchUtilities {

void CreateRequestsBelievableAngle(SimRequest& request, const BestPoolBallResult& target,
                                   PoolAIPlayer& player);
void CreateRequestsPot(SimRequest& request, const BestPoolBallResult& target, PoolAIPlayer& player,
                       const SearchPlayerParameters& parameters);
void CreateRequestFail(SimRequest& request, const BestPoolBallResult& target, PoolAIPlayer& player,
                       const SearchPlayerParameters& parameters, bool useEightBallParams);
void CreateRequestsCannonShot(SimRequest& request, PoolAIPlayer& player, Vector3 cuePosition);
void CreateRequestsHittableBalls(SimRequest& request, const std::vector<HittableBall>& hittableBalls);
void CreateRequestsNoOptions(SimRequest& request, float interval); // all around, so many degrees apart
void CreateRandomResult(Vector3 cuePosition, SimResult& result);   // a weak strike anywhere

void SetHitCuePosition(HitInfo& hit, Vector3 cuePosition, PoolBallType cueBallType);
int GetNumOfPlayerBalls(const PoolAIPlayer& player); // potted so far
int GetNumOfOtherPlayerBalls(const PoolAIPlayer& player);
bool IsWinningShot(const PoolAIPlayer& player); // the next pot would win
float AngleFromDirection(Vector3 direction);

} // namespace SearchUtilities
