#include "rules/snooker/NeededBalls.h"

#include "play/PoolGameType.h"
#include "play/PoolMatch.h"
#include "rules/snooker/NominatedColor.h"
#include "table/PoolBall.h"

#include <algorithm>

using Type = PoolBallType;
using NeededBalls::BallSettings;

namespace {

struct TableToClear {
    int reds = 0, colors = 0;
    Type lowest = Type::BlackBall, highest = Type::YellowBall;
    NominatedColor on;

    explicit TableToClear(const PoolGameType& game) : on(GetNominatedColor(*game.currentHit)) {
        for (const Ref<PoolBall>& ball : game.match->balls) {
            if (!ball->inGame || !IsSnookerBallType(ball->myType)) continue;
            if (ball->myType == Type::RedBall) {
                reds++;
                continue;
            }
            colors++;
            lowest = std::min(lowest, ball->myType);
            highest = std::max(highest, ball->myType);
        }
        if (on.canUseAnyColor) reds++;
    }
};

// Reds and blacks are counted together, each color that follows stands alone.
struct PotsInOrder {
    BallSettings balls;
    int taken = 0;

    void Take(Type type, int count = 1) {
        const auto known = std::ranges::find(balls, type, &NeededBalls::Balls::ballType);
        known == balls.end() ? balls.push_back({type, count}) : void(known->count += count);
        taken += count * GetScoreForBallType(type);
    }
    void TakeAlone(Type type) {
        balls.push_back({type, 1});
        taken += GetScoreForBallType(type);
    }
};

template<class IsEnough> BallSettings PotUntil(TableToClear table, IsEnough isEnough) {
    PotsInOrder pots;
    if (table.on.canUseAnyColorExceptRed) pots.Take(Type::BlackBall);
    for (int next = static_cast<int>(table.lowest);
         !isEnough(pots.taken) && (table.reds > 0 || table.colors > 0);) {
        if (table.reds > 0) {
            table.reds--;
            pots.Take(Type::RedBall);
            if (!isEnough(pots.taken)) pots.Take(Type::BlackBall);
        } else {
            table.colors--;
            pots.TakeAlone(static_cast<Type>(std::min(next++, static_cast<int>(table.highest))));
        }
    }
    return std::move(pots.balls);
}

} // namespace

BallSettings NeededBalls::GetBallSettingsForScore(const PoolGameType& game, int score1, int score2,
                                                  int totalScore) {
    return PotUntil(TableToClear(game),
                    [=](int taken) { return score1 + taken >= score2 + totalScore - taken; });
}

BallSettings NeededBalls::GetBallSettingsForScore(const PoolGameType& game, int score) {
    return PotUntil(TableToClear(game), [=](int taken) { return taken >= score; });
}

BallSettings NeededBalls::GetBallSettingsToGetToScore(const PoolGameType& game, int playerScore,
                                                      int desiredScore) {
    if (playerScore >= desiredScore) return {};
    const int need = desiredScore - playerScore;
    TableToClear table(game);
    PotsInOrder pots;
    Type color = Type::BlackBall;
    if (table.on.canUseAnyColorExceptRed && table.colors > 0) {
        color = table.highest;
        pots.Take(color);
    }
    for (; table.reds > 0 && pots.taken < need; table.reds--) {
        pots.Take(Type::RedBall);
        if (table.colors > 0 && pots.taken < need) pots.Take(color);
    }
    for (int type = static_cast<int>(Type::YellowBall);
         type <= static_cast<int>(Type::BlackBall) && pots.taken < need; type++) {
        const Type next = static_cast<Type>(type);
        const auto there =
            static_cast<int>(std::ranges::count_if(game.match->balls, [&](const Ref<PoolBall>& ball) {
                return ball->inGame && ball->myType == next;
            }));
        const int value = GetScoreForBallType(next), wanted = (need - pots.taken + value - 1) / value;
        if (there == 0) continue;
        pots.balls.push_back({next, std::min(there, wanted)});
        pots.taken += std::min(there, wanted) * value;
    }
    return std::move(pots.balls);
}
