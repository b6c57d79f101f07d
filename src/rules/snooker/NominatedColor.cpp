#include "rules/snooker/NominatedColor.h"

#include "play/shots/HitInfo.h"
#include "table/PoolBall.h"

#include <algorithm>

NominatedColor GetNominatedColor(const HitInfo& hit) {
    if (hit.isFreeBall) return {.canUseAnyColor = true};

    std::optional<PoolBallType> lowest, lowestColor;
    const auto keepLower = [](std::optional<PoolBallType>& kept, PoolBallType type) {
        if (!kept || type < *kept) kept = type;
    };
    for (const BallState& start : hit.stateAtStart.state) {
        const PoolBallType type = start.ball->myType;
        if (!start.isInGame || type == PoolBallType::CueBall || type == PoolBallType::DontTouchType) continue;
        keepLower(lowest, type);
        if (type >= PoolBallType::YellowBall) keepLower(lowestColor, type);
    }

    const PlayerTurn* last = hit.playerBreak.lastTurn();
    const bool isColorsTurn = hit.playerBreak.numShots() % 2 == 1 && lowestColor;
    if (!isColorsTurn) return {.color = lowest};
    if (lowest == PoolBallType::RedBall || last->IsPottedBallOfType(PoolBallType::RedBall) ||
        last->isFreeBall)
        return {.canUseAnyColorExceptRed = true};
    return {.color = lowestColor};
}

PoolBallType BallOn(std::span<const PoolBallType> ballsInPlay, bool isAfterRed) {
    if (isAfterRed && std::ranges::any_of(ballsInPlay, IsSnookerColor)) return PoolBallType::AnyColorBall;
    PoolBallType lowest = PoolBallType::UnknownType;
    for (const PoolBallType type : ballsInPlay)
        if (IsSnookerBallType(type)) lowest = std::min(lowest, type);
    return lowest;
}
