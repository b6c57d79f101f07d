#pragma once

#include "play/PoolBallType.h"

class PoolGameType;
class SelectInitialAimDirectionLine;

// What made a finished shot of a challenge special enough to be shown again.
struct RewardedShot {
    const char* message = nullptr; // kept with the recorded turn; none: it was a shot like others
    Ref<PoolBall> ball;            // whose way is drawn on the cloth, if any

    explicit operator bool() const { return message; }

    // While its book is open. The pots are those that the player has next; the longer nothing was shown, the
    // less it takes.
    static RewardedShot Find(PoolGameType& game, const SelectInitialAimDirectionLine& nextPots,
                             int shotsWithoutReplay);
    // Draws the way that a ball took.
    static void AddPointsToLineForBall(PoolGameType& game, const PoolBall& ball);
};
