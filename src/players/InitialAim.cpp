/*
 * Chooses the angle and the ball that a turn starts with, and answers which balls can be reached
 * or potted. The selectors share one path: list the pairs of ball and pocket, sort them by
 * difficulty, drop those with something in the way, and aim at the ball of the first one left.
 * They differ in how difficulty is judged, and fall back to a plain ball or to the present aim
 * when no pot remains. The list in tableStateCheck is refilled by each search, so nothing should
 * rely on it afterwards.
 */
#include "players/InitialAim.h"

#include "aiming/AimingPressureConfig.h"
#include "aiming/StrikeMotion.h"
#include "base/Vector3Ex.h"
#include "play/PoolGameType.h"
#include "play/PoolMatch.h"
#include "play/PoolStarter.h"
#include "players/PotJudges.h"
#include "table/BallCast.h"
#include "table/BallTable.h"
#include "table/PoolBall.h"

#include <algorithm>

using Vector3Ex::OnGround;

namespace {

Vector3 PlaceOf(const PoolBall& ball) { return ball.body().currentTransform.position; }

// Through the centres of both balls. The result turns the player towards the target and is not the
// line that pots it.
float AngleTo(const PoolBall& target, const PoolBall& from) {
    return AngleForAim(PlaceOf(target) - PlaceOf(from));
}

// For a hand that may err so far.
float Score(const BallPocketState& state, TableConfig& table, float expectedMiss) {
    const FloatRange opening = table.GetDefinitionForPocket(*state.pocket->definition)
                                   .FindOpening(std::fabs(state.dotBallToPocketFwd));
    const float width = std::max(opening.max - opening.min, 0.0f);
    // The lower limit keeps a perfect hand from dividing by 0.
    return 1 - Clamp(width / std::max(2 * expectedMiss, 1e-5f), 0.0f, 2.0f);
}

// Judges each only once: networks take their time.
template<class Pot, class Judge> void SortEasiestFirst(std::vector<Pot>& pots, const Judge& difficulty) {
    std::vector<std::pair<float, Pot>> judged;
    judged.reserve(pots.size());
    for (const Pot& pot : pots)
        judged.emplace_back(difficulty(pot), pot);
    std::ranges::stable_sort(judged, MathEx::IsBefore, &std::pair<float, Pot>::first);
    std::ranges::transform(judged, pots.begin(), &std::pair<float, Pot>::second);
}

// The first that nothing is in the way of; else the first ball.
template<class Judge>
const PoolBall& EasiestBall(TableStateCheck& check, const PoolBalls& balls, const PoolPlayerBase& player,
                            const PotJudges::Difficulty& difficulty, const Judge& difficultyOfResult) {
    constexpr size_t maxPots = 10;
    const PoolBall& struck = *player.aimingBall();
    // Sorted once before the search, which is limited to ten pots, and again after it, when
    // neighbours that are touched can count too.
    SortEasiestFirst(check.ballPocketStates, difficulty);
    check.FindPottableBalls(check.ballPocketStates, struck.body(), PlaceOf(struck), *player.world(), maxPots);
    SortEasiestFirst(check.pottableBalls, difficultyOfResult);
    return check.pottableBalls.empty() ? *balls.front() : *check.pottableBalls.front().pottableBall;
}

} // namespace

SelectInitialAimDirectionBase::Result
SelectInitialAimDirectionBase::GetAimingInfo(const PoolBalls&, const PoolPlayerBase& player,
                                             const TablePocket*) {
    // Leaves everything as it is, which is why the other selectors use it when they have nothing
    // to offer.
    return {player.aimAngle, player.aimingBall()};
}

SelectInitialAimDirectionBase::Result
SelectInitialAimDirectionClasic::GetAimingInfo(const PoolBalls& availableBalls, const PoolPlayerBase& player,
                                               const TablePocket*) {
    // Guards the fallback to the first ball below.
    if (availableBalls.empty()) return SelectInitialAimDirectionBase::GetAimingInfo(availableBalls, player);
    PoolBall& struck = *player.aimingBall();
    tableStateCheck.CheckAndSortList(availableBalls, struck,
                                     *player.match->starter->selectedTableConfig->table);
    const BestPoolBallResult best = tableStateCheck.SelectBestPoolBall(struck.body(), *player.world());
    // Any ball that can be touched will do here, whether it can be potted or not.
    const PoolBall& target = best.touchableBall ? *best.touchableBall : *availableBalls.front();
    return {AngleTo(target, struck), &struck};
}

float SelectInitialAimDirectionLine::ScoreForState(const BallPocketState& state, TableConfig& table) {
    const AimingPressureParams pressure = AimingPressureConfig::instance()->GetParams();
    return Score(state, table, PotJudges::Provided().expectedMiss(state, pressure));
}

float SelectInitialAimDirectionLine::ScoreForResult(const BestPoolBallResult& result,
                                                    TableConfig& table) const {
    const AimingPressureParams pressure = AimingPressureConfig::instance()->GetParams();
    // Each side on which a ball is brushed widens the expected miss. With a difficulty of 0.5, one
    // side makes it 1.5 times as large and both make it 2.25 times.
    const float beside = 1 + touchBallDifficulty;
    return Score(result.pottableState, table,
                 PotJudges::Provided().expectedMiss(result.pottableState, pressure) *
                     (result.touchBallLeft ? beside : 1) * (result.touchBallRight ? beside : 1));
}

// Prepares the list that FindBestPottableBallForBallType searches, so it has to run first and
// again whenever the balls have moved. It judges with the default pressure, while GetAimingInfo
// takes that of the game.
void SelectInitialAimDirectionLine::InitPottableBalls(const PoolBalls& availableBalls,
                                                      const PoolMatch& match) {
    constexpr size_t maxPots = 100;
    // Emptied before the early return, so that no pots of an earlier position remain.
    pottableBalls.clear();
    if (availableBalls.empty()) return;
    TableConfig& table = *match.starter->selectedTableConfig;
    const PoolBall& struck = *match.cueBall;
    std::vector<BallPocketState>& states = tableStateCheck.ballPocketStates;
    tableStateCheck.FillBallPocketStates2(availableBalls, struck, *table.table);
    SortEasiestFirst(states, [&](const BallPocketState& state) { return ScoreForState(state, table); });
    tableStateCheck.FindPottableBalls(states, struck.body(), PlaceOf(struck), *match.world, maxPots);
    // A copy of its own, since GetAimingInfo uses tableStateCheck again.
    pottableBalls = tableStateCheck.pottableBalls;
    SortEasiestFirst(pottableBalls, [&](const auto& result) { return ScoreForResult(result, table); });
}

const BestPoolBallResult*
SelectInitialAimDirectionLine::FindBestPottableBallForBallType(PoolBallType type) const {
    // The list is sorted, so the first of this type is also the easiest. The pointer leads into it
    // and is good only until the next InitPottableBalls.
    const auto best = std::ranges::find_if(
        pottableBalls, [=](const auto& result) { return result.pottableBall->myType == type; });
    return best == pottableBalls.end() ? nullptr : &*best;
}

SelectInitialAimDirectionBase::Result
SelectInitialAimDirectionLine::GetAimingInfo(const PoolBalls& availableBalls, const PoolPlayerBase& player,
                                             const TablePocket*) {
    if (availableBalls.empty()) return SelectInitialAimDirectionBase::GetAimingInfo(availableBalls, player);
    const PoolStarter& starter = *player.match->starter;
    TableConfig& table = *starter.selectedTableConfig;
    const AimingPressureParams pressure =
        AimingPressureConfig::instance()->GetParamsForPressure(starter.gameParams->aimingPressure);
    const auto miss = [&](const BallPocketState& state) {
        return PotJudges::Provided().expectedMiss(state, pressure);
    };
    const auto score = [&](const BallPocketState& state) { return Score(state, table, miss(state)); };
    const auto scoreForResult = [&](const BestPoolBallResult& result) {
        const float beside = 1 + touchBallDifficulty;
        return Score(result.pottableState, table,
                     miss(result.pottableState) * (result.touchBallLeft ? beside : 1) *
                         (result.touchBallRight ? beside : 1));
    };
    PoolBall& struck = *player.aimingBall();
    tableStateCheck.FillBallPocketStates2(availableBalls, struck, *table.table);
    return {AngleTo(EasiestBall(tableStateCheck, availableBalls, player, score, scoreForResult), struck),
            &struck};
}

SelectInitialAimDirectionBase::Result SelectInitialAimDirectionLineNewDifficulty::GetAimingInfo(
    const PoolBalls& availableBalls, const PoolPlayerBase& player, const TablePocket* pocket) {
    if (availableBalls.empty()) return SelectInitialAimDirectionBase::GetAimingInfo(availableBalls, player);
    PoolBall& struck = *player.aimingBall();
    tableStateCheck.FillBallPocketStates2(availableBalls, struck,
                                          *player.match->starter->selectedTableConfig->table);
    // Done before judging, so that no time goes into other pockets. If no pair is left, the aim
    // goes to the first available ball.
    if (pocket)
        std::erase_if(tableStateCheck.ballPocketStates,
                      [&](const BallPocketState& state) { return state.pocket != pocket; });
    const PotJudges::Difficulty difficulty =
        PotJudges::Provided().difficulty(player, PoolPlayerBase::DifficultyType::HumanRatingANN);
    // Brushed neighbours make no difference here, unlike in SelectInitialAimDirectionLine.
    const auto ofResult = [&](const BestPoolBallResult& result) { return difficulty(result.pottableState); };
    return {AngleTo(EasiestBall(tableStateCheck, availableBalls, player, difficulty, ofResult), struck),
            &struck};
}

SelectInitialAimDirectionBase::Result
SelectInitialAimDirectionSwitchableCue::GetAimingInfo(const PoolBalls& availableBalls,
                                                      const PoolPlayerBase& player, const TablePocket*) {
    TableConfig& table = *player.match->starter->selectedTableConfig;
    // Any pair of balls may be struck and potted, so each state brings its own cue ball, which is
    // also the one returned.
    tableStateCheck.FillBallPocketStatesWhenCueBallCanSwitch(availableBalls, *table.table);
    SortEasiestFirst(tableStateCheck.ballPocketStates,
                     PotJudges::Provided().difficulty(player, player.difficultyTypeForSwitchableCueAiming));
    for (const BallPocketState& state : tableStateCheck.ballPocketStates) {
        // Where the centre of the struck ball has to be at the moment of contact: two radii from
        // the target, on the side away from the pocket.
        const Vector3 contact =
            OnGround(PlaceOf(*state.ball)) - state.ballToPocketDirection * (2 * table.ballRadius());
        if (IsPointReachableByBall(contact, *state.ball, *state.cueBall, *player.world()) &&
            IsBallPocketStatePossible(state, *player.world()))
            return {AngleTo(*state.ball, *state.cueBall), state.cueBall};
    }
    // Also reached when no balls are available, as there are no states then.
    return SelectInitialAimDirectionBase::GetAimingInfo(availableBalls, player);
}

const PoolBall* FirstBallOnTheWay(const PoolPlayerBase& player, const PoolBall& rolling, Vector3 direction) {
    const KoruPhysics::Collision hit = SphereCastBall(player, rolling.body(), {PlaceOf(rolling), direction});
    return hit.isColliding ? hit.collidingBody2()->GetUserData<PoolBall>() : nullptr;
}

// Tries one degree after another to both sides, so the aim found is the nearest to the given one:
// from 90 it goes to 91, 89, 92, 88 and so on.
float FindFairAim(const PoolPlayerBase& player, float angle, const PoolBalls& balls) {
    std::optional<float> open;
    for (int turn = 0; turn <= 180; turn++)
        for (const float aim : {angle + static_cast<float>(turn), angle - static_cast<float>(turn)}) {
            const PoolBall* ball = FirstBallOnTheWay(player, *player.aimingBall(), AimDirection(aim));
            if (ball && std::ranges::any_of(balls, [=](const Ref<PoolBall>& on) { return on == ball; }))
                return aim;
            // The nearest aim that meets no ball is kept in case no allowed ball can be hit, as it
            // at least avoids a wrong one.
            if (!ball && !open) open = aim;
        }
    return open.value_or(angle);
}

bool IsPointReachableByBall(Vector3 point, const PoolBall& hitBall, const PoolBall& struckBall,
                            KoruPhysics::PhysicsWorld& world) {
    const Vector3 from = PlaceOf(struckBall), way = OnGround(point - from);
    const BallCast cast{{from, way.Normalized()}, struckBall.radius(), way.Magnitude()};
    // The cast ends at the point, so what lies beyond does not count. The ball to be hit may be
    // touched on the way.
    for (const KoruPhysics::Collision& hit : GetAllCollisions(cast, struckBall.body(), world))
        if (!hit.ContainsBody(&hitBall.body()) && !hit.ContainsBody(&struckBall.body())) return false;
    // The target has to lie ahead when the ball arrives. If the way leads along -z and the target
    // lies at +z of the point, the product is negative. A way of no length gives 0 and fails too.
    return Dot(OnGround(PlaceOf(hitBall) - point), way) > 0; // not from behind
}

bool IsBallPocketStatePossible(const BallPocketState& state, KoruPhysics::PhysicsWorld& world) {
    const PoolBall& ball = *state.ball;
    const Vector3 from = PlaceOf(ball);
    // Aims at the opening as seen from the ball, not at the middle of the pocket.
    const Vector3 way =
        OnGround(state.pocket->definition->GetOpeningPosFromPosition(from, ball.radius()) - from);
    const BallCast cast{{from, way.Normalized()}, ball.radius(), way.Magnitude()};
    // The pocket's own bodies may be touched, but everything else blocks, the struck ball
    // included.
    for (const KoruPhysics::Collision& hit : GetAllCollisions(cast, ball.body(), world))
        if (!hit.ContainsBody(&ball.body()) && !hit.ContainsTag(PoolGameType::PocketTag)) return false;
    return true;
}
