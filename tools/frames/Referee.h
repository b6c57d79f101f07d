#pragma once

#include "match/OfferedGames.h"
#include "play/PoolBallType.h"

#include <array>
#include <memory>
#include <optional>

// What a referee sees of one shot.
struct SeenShot {
    struct Pot {
        PoolBallType ball = PoolBallType::CueBall;
        bool isWhereCalled = true;
    };
    int seat = 0;
    bool isFirstBreak = false, isFreeBall = false;
    bool isTouching = false;                     // the cue ball lay against a ball on,
    bool isTouchingPushed = false;               // and was played into it
    std::vector<PoolBallType> onTable;           // before the shot, without the cue ball
    PoolBallType struck = PoolBallType::CueBall; // at free pyramid any ball
    std::optional<PoolBallType> firstHit;        // by that one
    bool isCueBallPotted = false;                // likewise
    std::vector<Pot> pots;                       // of the other balls
    bool hasRailAfterHit = false;                // any ball reached a cushion after the first hit
    size_t banked = 0;                           // balls that reached a cushion
};

struct Ruling {
    bool isFoul = false;
    bool playsOn = false;
    int points = 0;                 // at pool the own balls
    int foulPoints = 0;             // for the other seat
    std::vector<PoolBallType> down; // pots that do not come back
};

// Judges a frame from what happened on the table. It knows the laws of the game and nothing of the program's
// rules, so where the two differ, one of them is wrong.
class Referee {
public:
    virtual ~Referee() = default;
    virtual Ruling Judge(const SeenShot& shot) = 0;
    virtual void TimeIsUp(int seat) {}
    virtual void BallsArePutBack() {}        // after a miss: the last shot is played again
    virtual bool MayWin(int seat) const = 0; // now that the frame has ended
    virtual bool MustBeOver() const { return false; }

    std::array<int, 2> points{};

    static std::unique_ptr<Referee> For(OfferedGame game, bool isOfficial);
};
