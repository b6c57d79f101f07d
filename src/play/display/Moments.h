#pragma once

#include "base/EnumNames.h"
#include "engine/core/Completion.h"

#include <optional>
#include <string>

class PoolMatch;

namespace MatchDisplay {

// Something that has happened at the table. The rules tell it; the display knows who looks, and finds the
// words, their place and their time.
struct Moment {
    enum class Kind {
        GoesOn, // the same player, who knows it
        Break,
        Turn,      // the other one has missed
        Foul,      // or fouled: `what`
        Timeout,   // or let his time run out
        BallsBack, // the last shot is played again
        Groups,    // stripes and solids have their players
        Decided,   // `seat` has ended the frame by a foul: `what`, and `why`
        Try,       // of a stage, the `count`th; `left` pots were missing last time
        CueBall,   // another one, of `count`
        Pot,       // the `count`th in a row; `what` comes next
        Moves      // `count` are left
    };
    friend ENUM_NAMES(Kind, GoesOn, Break, Turn, Foul, Timeout, BallsBack, Groups, Decided, Try, CueBall, Pot,
                      Moves);
    Kind kind = Kind::GoesOn;
    int seat = 0;       // whose turn it is now
    std::string what{}; // translated
    std::string why{};  // more about a foul, translated
    int points = 0;     // that it brings `seat`
    int count = 0;      // of a turn: the balls that the other one had potted
    int left = 0;
    bool isBallInHand = false;
    bool isAnyBall = false;           // the break has given no groups
    std::optional<bool> hasStripes{}; // once there are groups
    bool isOnEight = false;           // all of his group are down
    bool isFreeBall = false, isSnookered = false, isTouchingBall = false;
    bool isBlackDeciding = false; // at level scores
};

class Moments {
public:
    virtual ~Moments() = default;
    // In place of what is out of date. Play may go on when it has been read, or beside it.
    virtual void Tell(const PoolMatch&, const Moment&, Completion<> onRead = {}) { onRead(); }
    virtual void Clear() {} // the next shot begins
};

} // namespace MatchDisplay
