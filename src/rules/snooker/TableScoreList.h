#pragma once

#include "play/PoolBallType.h"

#include <span>

// The most that one player could still score with the balls in play: every red with the dearest colour, then
// the colours.
int GetMaxScore(std::span<const Ref<PoolBall>> balls);
// More while a colour is on, or a free ball.
int GetMaxPointsLeftOnTable(std::span<const Ref<PoolBall>> balls, PoolBallType onBall, bool isFreeBall);

// The highest break that is still possible, ball by ball. Its owner keeps it and asks it again after each
// shot.
class TableScoreList {
public:
    struct BallInScoreDescription {
        bool isReturning = false; // to its spot
        Ref<PoolBall> ball;       // none for the free ball
        int score = 0;
        int otherPlayerLeftOnTable = 0;
        PoolBallType onBall{}, nextOnBall{};
        bool isFreeBall = false;
        int opponentLeftOnTable = 0; // after this pot
        int snookersScore = 0;       // what a foul on it costs
    };

    std::vector<BallInScoreDescription> scoreList;

    const std::vector<BallInScoreDescription>&
    GetMaxPointsLeftOnTableListed(const PoolBalls& balls, PoolBallType onBall, bool isFreeBall);

    // Of the last list.
    int TotalLeftOnTable() const;
    bool isSnookeringPossible() const { return ballsOnTable.size() > 1; }
    int SnookeredScore() const; // what one snooker is worth

private:
    void AddFreeBall(PoolBallType onBall, PoolBallType nextOnBall);
    void AddColorAfterRed(PoolBallType nextOnBall, int leftAfterwards);
    int LeftWithout(size_t firstBalls) const;

    PoolBalls ballsOnTable; // reds first, then the colours by value
    size_t redsCount = 0;
    Ref<PoolBall> highestColor;
};
