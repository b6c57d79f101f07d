#pragma once

#include "base/EnumNames.h"
#include "engine/core/Ref.h"

#include <cstdint>
#include <vector>

class PoolBall;
using PoolBalls = std::vector<Ref<PoolBall>>;

// Every kind of ball, and the groups and targets that rules speak of. Records and content hold the numbers.
enum class PoolBallType : int32_t {
    Stripes, // the groups
    Solids,
    EightBall,
    CueBall,
    RedBall, // snooker, by rising value
    YellowBall,
    GreenBall,
    BrownBall,
    BlueBall,
    PinkBall,
    BlackBall,
    DontTouchType,
    PoolBall1, // pool, by number
    PoolBall2,
    PoolBall3,
    PoolBall4,
    PoolBall5,
    PoolBall6,
    PoolBall7,
    PoolBall8,
    PoolBall9,
    PoolBall10,
    PoolBall11,
    PoolBall12,
    PoolBall13,
    PoolBall14,
    PoolBall15,
    UnknownType, // no group yet
    PickupBall,
    PickupBallActivated,
    BombBall,
    FrozenBall,
    PickupBall1,
    PickupBall2,
    PickupBall3,
    PickupBall4,
    PickupBall5,
    PickupBall6,
    PickupBall7,
    PickupBall8,
    PickupBall9,
    PickupBall10,
    PickupBall11,
    PickupBall12,
    PickupBall13,
    PickupBall14,
    PickupBall15,
    PickupBallActivated1,
    AnyColorBall, // as a ball on: any snooker colour
};
ENUM_NAMES(PoolBallType, Stripes, Solids, EightBall, CueBall, RedBall, YellowBall, GreenBall, BrownBall,
           BlueBall, PinkBall, BlackBall, DontTouchType, PoolBall1, PoolBall2, PoolBall3, PoolBall4,
           PoolBall5, PoolBall6, PoolBall7, PoolBall8, PoolBall9, PoolBall10, PoolBall11, PoolBall12,
           PoolBall13, PoolBall14, PoolBall15, UnknownType, PickupBall, PickupBallActivated, BombBall,
           FrozenBall, PickupBall1, PickupBall2, PickupBall3, PickupBall4, PickupBall5, PickupBall6,
           PickupBall7, PickupBall8, PickupBall9, PickupBall10, PickupBall11, PickupBall12, PickupBall13,
           PickupBall14, PickupBall15, PickupBallActivated1, AnyColorBall)

constexpr bool IsBetween(PoolBallType type, PoolBallType first, PoolBallType last) {
    return first <= type && type <= last;
}

constexpr bool IsPoolType(PoolBallType type) {
    return IsBetween(type, PoolBallType::PoolBall1, PoolBallType::PoolBall15);
}
constexpr bool IsSolid(PoolBallType type) {
    return IsBetween(type, PoolBallType::PoolBall1, PoolBallType::PoolBall7);
}
constexpr bool IsStripe(PoolBallType type) {
    return IsBetween(type, PoolBallType::PoolBall9, PoolBallType::PoolBall15);
}
constexpr bool IsEightBall(PoolBallType type) { return type == PoolBallType::PoolBall8; }
constexpr bool IsSnookerBallType(PoolBallType type) {
    return IsBetween(type, PoolBallType::RedBall, PoolBallType::BlackBall);
}
constexpr bool IsSnookerColor(PoolBallType type) {
    return IsBetween(type, PoolBallType::YellowBall, PoolBallType::BlackBall);
}

constexpr PoolBallType GetBallGroupForPoolType(PoolBallType type) {
    return IsSolid(type)       ? PoolBallType::Solids
           : IsStripe(type)    ? PoolBallType::Stripes
           : IsEightBall(type) ? PoolBallType::EightBall
                               : PoolBallType::UnknownType;
}

// The number on a pool ball; 0 on all others.
constexpr int GetBallNumber(PoolBallType type) {
    return IsPoolType(type) ? static_cast<int>(type) - static_cast<int>(PoolBallType::PoolBall1) + 1 : 0;
}

// How many pickups a ball holds. Only the first seven numbered ones count.
constexpr int NumberOfPickups(PoolBallType type) {
    if (type == PoolBallType::PickupBall) return 1;
    if (!IsBetween(type, PoolBallType::PickupBall1, PoolBallType::PickupBall7)) return 0;
    return static_cast<int>(type) - static_cast<int>(PoolBallType::PickupBall1) + 1;
}
constexpr bool IsPickupType(PoolBallType type) { return NumberOfPickups(type) > 0; }

// Snooker points: red 1 to black 7.
constexpr int GetScoreForBallType(PoolBallType type) {
    const int value = static_cast<int>(type) - static_cast<int>(PoolBallType::CueBall);
    return value > 1 ? value : 1;
}
