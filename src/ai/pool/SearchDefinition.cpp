#include "ai/pool/SearchDefinition.h"

#include "ai/pool/PoolAIPlayer.h"
#include "ai/pool/SearchUtilities.h"
#include "base/Vector3Ex.h"
#include "play/PoolGameType.h"
#include "play/PoolMatch.h"
#include "play/PoolStarter.h"
#include "table/PoolBall.h"

#include <algorithm>

namespace {

constexpr size_t mostPots = 10;

// A cue ball in hand may still be on its way to where it will be struck.
class CueBallPlaced {
public:
    CueBallPlaced(const PoolBall& cueBall, Vector3 place)
        : position(cueBall.body().currentTransform.position), before(position) {
        position = Vector3Ex::OnGround(place, position.y);
    }
    ~CueBallPlaced() { position = before; }
    CueBallPlaced(const CueBallPlaced&) = delete;
    CueBallPlaced& operator=(const CueBallPlaced&) = delete;

private:
    Vector3& position;
    const Vector3 before;
};

// In the middle, nearly there, thin on both sides, and anywhere between.
void LookForWaysToHit(PoolAIPlayer& player, Vector3 cuePosition) {
    Random& chance = Chance::Search();
    const float nearMiddle = chance.Range(-0.25f, 0.25f), anywhere = chance.Range(-1.5f, 1.5f);
    player.offsets = {0, nearMiddle, -1.98f, 1.98f, anywhere};
    player.hittableBalls = FindHittableBalls(player.availableBalls, player.offsets, *player.aimingBall(),
                                             cuePosition, *player.match->world);
}

// Rating a pot takes longer than sorting, so each is rated once.
void SortByDifficulty(std::vector<BallPocketState>& states, const PoolAIPlayer& player) {
    std::vector<std::pair<float, BallPocketState>> rated;
    rated.reserve(states.size());
    for (const BallPocketState& state : states)
        rated.emplace_back(player.ScoreForState2(state), state);
    std::ranges::stable_sort(rated, {}, &std::pair<float, BallPocketState>::first);
    std::ranges::transform(rated, states.begin(), &std::pair<float, BallPocketState>::second);
}

} // namespace

const std::vector<BestPoolBallResult>&
SearchDefinition::FindPots(const PoolAIPlayer& player, const Sight& sight, TableStateCheck& check) {
    const Vector3 from = Vector3Ex::OnGround(sight.cuePosition);
    check.FillBallPocketStates2(sight.balls, sight.cueBall, from,
                                *player.match->starter->selectedTableConfig->table);
    SortByDifficulty(check.ballPocketStates, player);
    check.FindPottableBalls(check.ballPocketStates, sight.cueBall, from, sight.world, mostPots);
    return check.pottableBalls;
}

std::vector<BestPoolBallResult> SearchDefinition::ExploreTable(PoolAIPlayer& player, Vector3 cuePosition) {
    PoolMatch& match = *player.match;
    const PoolBall& cueBall = *player.aimingBall();
    const CueBallPlaced placed(cueBall, cuePosition);
    const std::shared_ptr<HitInfo> hit = match.gameType->currentHit->Clone();
    SearchUtilities::SetHitCuePosition(*hit, cuePosition, cueBall.myType);
    match.gameType->FillAvailableBalls(player.availableBalls, *hit, &player);

    TableStateCheck::Bodies bodies;
    for (const Ref<PoolBall>& ball : player.availableBalls)
        bodies.push_back(&ball->body());
    TableStateCheck check;
    FindPots(player, {bodies, cueBall.body(), cuePosition, *match.world}, check);
    LookForWaysToHit(player, cuePosition);
    return std::move(check.pottableBalls);
}

std::vector<BestPoolBallResult> SearchDefinition::ExploreTableWithStateGiven(PoolAIPlayer& player,
                                                                             const BallPocketState& state,
                                                                             Vector3 cuePosition) {
    if (std::ranges::find(player.availableBalls, state.ball) == player.availableBalls.end())
        player.availableBalls.push_back(state.ball);
    const CueBallPlaced placed(*player.aimingBall(), cuePosition);
    TableStateCheck check;
    check.FindPottableBalls({state}, player.aimingBall()->body(), cuePosition, *player.match->world,
                            mostPots);
    LookForWaysToHit(player, cuePosition);
    return std::move(check.pottableBalls);
}
