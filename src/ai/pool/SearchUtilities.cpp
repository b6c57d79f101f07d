#include "ai/pool/SearchUtilities.h"

#include "ai/pool/PoolAIPlayer.h"
#include "aiming/StrikeMotion.h"
#include "base/Vector3Ex.h"
#include "play/GameRecord.h"
#include "play/PoolGameType.h"
#include "play/PoolMatch.h"
#include "play/PoolStarter.h"
#include "table/PoolBall.h"

#include <algorithm>

// -- Requests

namespace {

// Strikes that send the ball beside the pocket, so many balls outside a jaw.
void AddMisses(SimRequest& request, const BestPoolBallResult& target, const PoolAIPlayer& player,
               float ballsAside, int powerCount) {
    const Vector3 direction = SimRequest::GetMissDirectionInBalls(
        target.pottableState, *player.match->starter->selectedTableConfig, ballsAside);
    request.AddPowerRange(direction, powerCount, {}, target);
}

} // namespace

void SearchUtilities::CreateRequestsBelievableAngle(SimRequest& request, const BestPoolBallResult& target,
                                                    PoolAIPlayer& player) {
    request.AddPowerRange(target.pottableState.cueToBallAimDirection, 10, {}, target);
    AddMisses(request, target, player, 0.1f, 4);
    for (const float ballsAside : {0.05f, 0.075f, 0.1f})
        AddMisses(request, target, player, ballsAside, 10);
}

void SearchUtilities::CreateRequestsPot(SimRequest& request, const BestPoolBallResult& target,
                                        PoolAIPlayer& player, const SearchPlayerParameters& parameters) {
    const int powerCount = std::max(3, parameters.powerNum);
    request.AddPowerRange(target.pottableState.cueToBallAimDirection, powerCount, {}, target);
    AddMisses(request, target, player, 0.1f, powerCount);
    for (int i = 1; i <= 10; i++)
        AddMisses(request, target, player, 0.001f * static_cast<float>(i), powerCount);
}

void SearchUtilities::CreateRequestFail(SimRequest& request, const BestPoolBallResult& target,
                                        PoolAIPlayer& player, const SearchPlayerParameters& parameters,
                                        bool useEightBallParams) {
    const FloatRange misses = useEightBallParams ? parameters.eightBallMissRange : parameters.angleMissRange;
    const std::vector<Vector3> spins = parameters.spins.empty() ? std::vector<Vector3>(1) : parameters.spins;
    const int powerCount = std::max(3, parameters.powerNum);
    for (int i = 0; i < 5; i++) {
        const Vector3 direction = SimRequest::GetMissDirectionInBalls(
            target.pottableState, *player.match->starter->selectedTableConfig,
            misses.Lerp(static_cast<float>(i) / 4));
        for (int k = 0; k < powerCount; k++) {
            const float step = static_cast<float>(k) / static_cast<float>(powerCount - 1);
            for (const Vector3 spin : spins)
                request.Add(direction, parameters.powerRange.Lerp(step), spin, target);
        }
    }
}

void SearchUtilities::CreateRequestsHittableBalls(SimRequest& request,
                                                  const std::vector<HittableBall>& hittableBalls) {
    for (const HittableBall& hittable : hittableBalls)
        request.AddPowerRange(hittable.angle, 3, {});
}

void SearchUtilities::CreateRequestsNoOptions(SimRequest& request, float interval) {
    for (float angle = 0; angle < 360; angle += interval)
        request.AddPowerRange(angle, 3, {});
}

void SearchUtilities::CreateRandomResult(Vector3 cuePosition, SimResult& result) {
    result.cuePos = cuePosition;
    result.angle = static_cast<float>(Chance::Search().Range(0, 360));
    result.spin = {};
    result.normalizedPower = 0;
}

// -- Questions

void SearchUtilities::SetHitCuePosition(HitInfo& hit, Vector3 cuePosition, PoolBallType cueBallType) {
    for (BallState& state : hit.stateAtStart.state)
        if (state.ball->myType == cueBallType)
            state.transform.position = Vector3Ex::OnGround(cuePosition, state.transform.position.y);
}

namespace {

bool IsPyramid(const PoolAIPlayer& player) { return player.match->isRussiaPool(); }

int CountPotted(const PoolMatch& match, const PoolPlayerBase& player) {
    const PoolBallType group = match.gameType->currentHit->PoolBallGroupForPlayer(player);
    return static_cast<int>(std::ranges::count_if(match.balls, [&](const Ref<PoolBall>& ball) {
        return !ball->inGame &&
               (group == PoolBallType::UnknownType || GetBallGroupForPoolType(ball->myType) == group);
    }));
}

} // namespace

int SearchUtilities::GetNumOfPlayerBalls(const PoolAIPlayer& player) {
    return IsPyramid(player) ? player.freePyramidPoints : CountPotted(*player.match, player);
}

int SearchUtilities::GetNumOfOtherPlayerBalls(const PoolAIPlayer& player) {
    const PoolPlayerBase* other = player.match->GetOtherPlayer(player.playerTag);
    if (!other) return 0;
    return IsPyramid(player) ? other->freePyramidPoints : CountPotted(*player.match, *other);
}

bool SearchUtilities::IsWinningShot(const PoolAIPlayer& player) {
    const PoolMatch& match = *player.match;
    const GameRecord& game = GameRecord::Of(*match.starter->gameParams);
    if (game.isAnyBallStruck) return player.freePyramidPoints > 7;
    if (game.decidingBall == PoolBallType::UnknownType) return false;
    if (game.on == GameRecord::On::OwnGroup) return GetNumOfPlayerBalls(player) == 7;
    return std::ranges::count_if(match.balls, [&](const Ref<PoolBall>& ball) {
               return ball->inGame && ball != match.cueBall;
           }) == 1;
}

float SearchUtilities::AngleFromDirection(Vector3 direction) { return Repeat(AngleForAim(direction), 360); }
