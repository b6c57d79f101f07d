#include "rules/snooker/TableScoreList.h"

#include "table/PoolBall.h"

#include <algorithm>

using Type = PoolBallType;

namespace {

constexpr int smallestFoul = 4;

struct Left {
    int reds = 0, highestColor = 0, colors = 0; // a number and two values

    explicit Left(std::span<const Ref<PoolBall>> balls) {
        for (const Ref<PoolBall>& ball : balls) {
            if (!ball->inGame || !IsSnookerBallType(ball->myType)) continue;
            if (ball->myType == Type::RedBall) {
                reds++;
                continue;
            }
            const int value = GetScoreForBallType(ball->myType);
            highestColor = std::max(highestColor, value);
            colors += value;
        }
    }
    int Score() const { return reds * (1 + highestColor) + colors; }
};

} // namespace

int GetMaxScore(std::span<const Ref<PoolBall>> balls) { return Left(balls).Score(); }

int GetMaxPointsLeftOnTable(std::span<const Ref<PoolBall>> balls, PoolBallType onBall, bool isFreeBall) {
    const Left left(balls);
    if (isFreeBall) return left.Score() + 1 + (left.reds > 0 ? left.highestColor : 0);
    return left.Score() + (onBall == Type::AnyColorBall ? left.highestColor : 0);
}

const std::vector<TableScoreList::BallInScoreDescription>&
TableScoreList::GetMaxPointsLeftOnTableListed(const PoolBalls& balls, PoolBallType onBall, bool isFreeBall) {
    const auto typeOf = [](const Ref<PoolBall>& ball) { return ball->myType; };
    scoreList.clear();
    ballsOnTable.clear();
    for (const Ref<PoolBall>& ball : balls)
        if (ball->inGame && IsSnookerBallType(ball->myType)) ballsOnTable.push_back(ball);
    std::ranges::sort(ballsOnTable, {}, typeOf);
    redsCount = static_cast<size_t>(std::ranges::count(ballsOnTable, Type::RedBall, typeOf));
    const bool hasColors = redsCount < ballsOnTable.size();
    highestColor = hasColors ? ballsOnTable.back() : nullptr;

    PoolBallType on = onBall;
    if (isFreeBall && hasColors) {
        on = redsCount > 0 ? Type::AnyColorBall : onBall;
        AddFreeBall(onBall, on);
    }
    if (on == Type::AnyColorBall && hasColors)
        AddColorAfterRed(redsCount > 0 ? Type::RedBall : ballsOnTable.front()->myType, LeftWithout(0));
    for (size_t i = 0; i < ballsOnTable.size(); i++) {
        const Type type = ballsOnTable[i]->myType;
        const bool isRed = i < redsCount;
        scoreList.push_back({.ball = ballsOnTable[i],
                             .score = GetScoreForBallType(type),
                             .onBall = isRed ? type : Type{},
                             .opponentLeftOnTable = LeftWithout(i + 1),
                             .snookersScore = std::max(smallestFoul, GetScoreForBallType(type))});
        if (isRed && hasColors) AddColorAfterRed({}, LeftWithout(i + 1));
    }
    return scoreList;
}

void TableScoreList::AddFreeBall(PoolBallType onBall, PoolBallType nextOnBall) {
    scoreList.push_back({.isReturning = true,
                         .score = 1,
                         .onBall = onBall,
                         .nextOnBall = nextOnBall,
                         .isFreeBall = true,
                         .opponentLeftOnTable = LeftWithout(0),
                         .snookersScore = smallestFoul});
}

void TableScoreList::AddColorAfterRed(PoolBallType nextOnBall, int leftAfterwards) {
    scoreList.push_back({.isReturning = true,
                         .ball = highestColor,
                         .score = GetScoreForBallType(highestColor->myType),
                         .onBall = Type::AnyColorBall,
                         .nextOnBall = nextOnBall,
                         .opponentLeftOnTable = leftAfterwards,
                         .snookersScore = smallestFoul});
}

int TableScoreList::LeftWithout(size_t firstBalls) const {
    return GetMaxScore(std::span(ballsOnTable).subspan(firstBalls));
}

int TableScoreList::TotalLeftOnTable() const {
    int total = 0;
    for (const BallInScoreDescription& pot : scoreList)
        total += pot.score;
    return total;
}

int TableScoreList::SnookeredScore() const {
    if (ballsOnTable.empty() || redsCount > 0) return smallestFoul;
    return std::max(smallestFoul, GetScoreForBallType(ballsOnTable.front()->myType));
}
