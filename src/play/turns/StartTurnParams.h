#pragma once

#include "base/Vector.h"
#include "play/PoolBallType.h"
#include "play/turns/CueBallRepositionBounds.h"

#include <optional>

class KoruNetwork;
class PoolMatch;
class PoolPlayerBase;

// How a turn begins: whose it is, and what that player may do before the strike.
struct StartTurnParams {
    static constexpr int currentVersion = 1;

    int version = 0; // of a message that it came in
    Ref<PoolPlayerBase> player;
    int playerTag = 0; // likewise
    bool canMoveCueBall = false;
    bool isFirstBreak = false;
    std::optional<CueBallRepositionBounds> bounds; // the match fills them in when they are missing
    bool canPutBallsBack = false;

    // What the seat begins with, in place of its own choice.
    bool adjustStartAim = false;
    Vector3 aimDirection;
    bool adjustStartSpin = false;
    Vector3 startSpin;

    bool isMock = false;
    bool isReplay = false;                   // after a rewind
    bool isNominationOfPocketNeeded = false; // the player calls a pocket
    PoolBallType ballOnType = PoolBallType::Stripes;
    int nominationType = 0; // which pockets can be called
    bool useAimLineDistanceMult = false;
    float aimLineDistanceMult = 0;
    bool canSwitchCueBall = false; // any ball may be struck
    PoolBalls touchingBalls;       // that the cue ball lies against
    bool isReplayingShot = false;
    std::optional<int> aimingBall; // which of the match's balls is struck

    bool isHavingTouchingBall() const { return !touchingBalls.empty(); }
    bool IsTouchingBall(const PoolBall* ball) const;

    // A plain turn. The match, when given, tells whether a pocket must be called and any ball may be struck.
    static StartTurnParams StartTurn(PoolPlayerBase* player, bool canMoveCueBall, bool isFirstBreak,
                                     const std::optional<CueBallRepositionBounds>& bounds, PoolMatch* match);

    // Near its end some rooms make the aim of a frame harder, or easier.
    void TakeAimLine(PoolMatch& match);

    // The seat itself is not sent, only its number.
    void Serialize(KoruNetwork& network);
    void Deserialize(KoruNetwork& network);
};
