#include "players/InitialAim.h"

#include "base/Vector3Ex.h"
#include "play/PoolGameType.h"
#include "play/PoolMatch.h"
#include "play/PoolStarter.h"
#include "players/StrikeMotion.h"
#include "table/BallCast.h"
#include "table/BallTable.h"
#include "table/PoolBall.h"

#include <algorithm>

using Vector3Ex::OnGround;

namespace {

Vector3 PlaceOf(const PoolBall& ball) { return ball.body().currentTransform.position; }

float AngleTo(const PoolBall& target, const PoolBall& from) {
    return AngleForAim(PlaceOf(target) - PlaceOf(from));
}

// How far from the middle of the pocket the ball will go by, for a hand that errs by a quarter of a degree:
// what the cue ball misses grows with its way, and far more in thin cuts.
float ExpectedMiss(const BallPocketState& state, float ballRadius) {
    constexpr float handError = 0.0044f;
    const float beside = handError * state.cueToBallDistance;
    return state.ballToPocketDistance *
           (handError + beside / (2 * ballRadius * std::max(0.05f, state.dotWithBallDirection)));
}

// -1 for a pot that cannot be missed, 1 for a pocket that is closed from there.
float Difficulty(const BallPocketState& state, TableConfig& table) {
    const FloatRange opening = table.GetDefinitionForPocket(*state.pocket->definition)
                                   .FindOpening(std::fabs(state.dotBallToPocketFwd));
    const float width = std::max(opening.max - opening.min, 0.0f);
    return 1 - Clamp(width / std::max(2 * ExpectedMiss(state, table.ballRadius()), 1e-5f), 0.0f, 2.0f);
}

} // namespace

SelectInitialAimDirectionBase::Result
SelectInitialAimDirectionBase::GetAimingInfo(const PoolBalls&, const PoolPlayerBase& player) {
    return {player.aimAngle, player.aimingBall()};
}

SelectInitialAimDirectionBase::Result
SelectInitialAimDirectionClasic::GetAimingInfo(const PoolBalls& availableBalls,
                                               const PoolPlayerBase& player) {
    if (availableBalls.empty()) return SelectInitialAimDirectionBase::GetAimingInfo(availableBalls, player);
    PoolBall& struck = *player.aimingBall();
    tableStateCheck.CheckAndSortList(availableBalls, struck,
                                     *player.match->starter->selectedTableConfig->table);
    const BestPoolBallResult best = tableStateCheck.SelectBestPoolBall(struck.body(), *player.world());
    const PoolBall& target = best.touchableBall ? *best.touchableBall : *availableBalls.front();
    return {AngleTo(target, struck), &struck};
}

SelectInitialAimDirectionBase::Result
SelectInitialAimDirectionSwitchableCue::GetAimingInfo(const PoolBalls& availableBalls,
                                                      const PoolPlayerBase& player) {
    TableConfig& table = *player.match->starter->selectedTableConfig;
    tableStateCheck.FillBallPocketStatesWhenCueBallCanSwitch(availableBalls, *table.table);
    std::vector<std::pair<float, const BallPocketState*>> byDifficulty;
    for (const BallPocketState& state : tableStateCheck.ballPocketStates)
        byDifficulty.emplace_back(Difficulty(state, table), &state);
    std::ranges::stable_sort(byDifficulty, MathEx::IsBefore,
                             &std::pair<float, const BallPocketState*>::first);

    for (const auto& [difficulty, state] : byDifficulty) {
        const Vector3 contact =
            OnGround(PlaceOf(*state->ball)) - state->ballToPocketDirection * (2 * table.ballRadius());
        if (IsPointReachableByBall(contact, *state->ball, *state->cueBall, *player.world()) &&
            IsBallPocketStatePossible(*state, *player.world()))
            return {AngleTo(*state->ball, *state->cueBall), state->cueBall};
    }
    return SelectInitialAimDirectionBase::GetAimingInfo(availableBalls, player);
}

bool IsPointReachableByBall(Vector3 point, const PoolBall& hitBall, const PoolBall& struckBall,
                            KoruPhysics::PhysicsWorld& world) {
    const Vector3 from = PlaceOf(struckBall), way = OnGround(point - from);
    const BallCast cast{{from, way.Normalized()}, struckBall.radius(), way.Magnitude()};
    for (const KoruPhysics::Collision& hit : GetAllCollisions(cast, struckBall.body(), world))
        if (!hit.ContainsBody(&hitBall.body()) && !hit.ContainsBody(&struckBall.body())) return false;
    return Dot(OnGround(PlaceOf(hitBall) - point), way) > 0; // not from behind
}

bool IsBallPocketStatePossible(const BallPocketState& state, KoruPhysics::PhysicsWorld& world) {
    const PoolBall& ball = *state.ball;
    const Vector3 from = PlaceOf(ball);
    const Vector3 way =
        OnGround(state.pocket->definition->GetOpeningPosFromPosition(from, ball.radius()) - from);
    const BallCast cast{{from, way.Normalized()}, ball.radius(), way.Magnitude()};
    for (const KoruPhysics::Collision& hit : GetAllCollisions(cast, ball.body(), world))
        if (!hit.ContainsBody(&ball.body()) && !hit.ContainsTag(PoolGameType::PocketTag)) return false;
    return true;
}
