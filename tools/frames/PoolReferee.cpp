#include "frames/PoolReferee.h"

#include <algorithm>

namespace {

constexpr PoolBallType OtherGroup(PoolBallType group) {
    return group == PoolBallType::Solids ? PoolBallType::Stripes : PoolBallType::Solids;
}

} // namespace

bool PoolReferee::IsOwn(Ball ball, const SeenShot& shot) const {
    if (isNineBall) return true;
    const Ball group = GetBallGroupForPoolType(ball);
    if (!groupOfSeat0) return group != Ball::EightBall;
    return group == (shot.seat == 0 ? *groupOfSeat0 : OtherGroup(*groupOfSeat0));
}

bool PoolReferee::IsGroupDown(const SeenShot& shot) const {
    return groupOfSeat0 &&
           std::ranges::none_of(shot.onTable, [&](const Ball ball) { return IsOwn(ball, shot); });
}

bool PoolReferee::IsOn(Ball ball, const SeenShot& shot) const {
    if (isNineBall) return ball == *std::ranges::min_element(shot.onTable);
    if (!groupOfSeat0) return true;
    return IsGroupDown(shot) ? IsEightBall(ball) : IsOwn(ball, shot);
}

Ruling PoolReferee::Judge(const SeenShot& shot) {
    constexpr size_t fewestBankedByBreak = 4;
    Ruling ruling;
    const bool isDry = shot.pots.empty() && !shot.isCueBallPotted;
    ruling.isFoul = shot.isCueBallPotted || !shot.firstHit || !IsOn(*shot.firstHit, shot) ||
                    (isDry && !shot.hasRailAfterHit) ||
                    (isDry && shot.isFirstBreak && shot.banked < fewestBankedByBreak);

    const Ball last = isNineBall ? Ball::PoolBall9 : Ball::PoolBall8;
    for (const SeenShot::Pot& pot : shot.pots) {
        ruling.down.push_back(pot.ball);
        if (pot.ball == last) {
            const bool isLegal =
                !ruling.isFoul && pot.isWhereCalled && (isNineBall || shot.isFirstBreak || IsGroupDown(shot));
            ruling.isFoul |= !isLegal;
            winner = isLegal ? shot.seat : 1 - shot.seat;
        }
        ruling.points += IsOwn(pot.ball, shot);
    }
    if (ruling.isFoul) ruling.points = 0;
    ruling.playsOn = !ruling.isFoul && ruling.points > 0;
    points[static_cast<size_t>(shot.seat)] += ruling.points;
    if (ruling.playsOn && !shot.isFirstBreak) GiveGroups(shot);
    return ruling;
}

// By the first shot after the break that pots of one group alone.
void PoolReferee::GiveGroups(const SeenShot& shot) {
    if (isNineBall || groupOfSeat0) return;
    const auto isOf = [](Ball group) {
        return [group](const SeenShot::Pot& pot) { return GetBallGroupForPoolType(pot.ball) == group; };
    };
    for (const Ball group : {Ball::Solids, Ball::Stripes})
        if (std::ranges::any_of(shot.pots, isOf(group)) &&
            std::ranges::none_of(shot.pots, isOf(OtherGroup(group))))
            groupOfSeat0 = shot.seat == 0 ? group : OtherGroup(group);
}
