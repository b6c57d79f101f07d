#pragma once

#include "physics/Motion.h"
#include "play/PoolBallType.h"

#include <optional>
#include <span>

struct HitInfo;

enum class TurnFinishReason : int32_t { ShotComplete, Replay, Timeout };

// One shot of a visit to the table.
struct PlayerTurn {
    PoolBalls pottedBalls; // in order, the cue ball included
    std::vector<PoolBallType> pottedBallType;
    KoruPhysics::Transform cuePositionWhenHit;
    KoruPhysics::MotionParams cueMotion;
    TurnFinishReason turnFinishReason = TurnFinishReason::ShotComplete;
    int turnNumber = 0;
    bool isFreeBall = false;
    bool isSnookered = false; // and had no free ball

    void AddPottedBall(PoolBall& ball);
    bool IsPottedBallOfType(PoolBallType type) const;
};

// A visit to the table: the shots that one player takes in a row.
struct PlayerBreak {
    bool isFoul = false; // both of the shot that ended it
    bool isFoulWithoutScratch = false;
    std::vector<PlayerTurn> turns;

    int numShots() const { return static_cast<int>(turns.size()); }
    const PlayerTurn* lastTurn() const { return turns.empty() ? nullptr : &turns.back(); }
    bool isFinished() const;

    void Clear() { *this = {}; }
    PlayerBreak Clone() const { return *this; }
    // Every shot, time-out and put-back ends here; the match recorder hears of it too.
    void FinishTurn(HitInfo& hit, bool foul, bool foulWithoutScratch, TurnFinishReason reason);

    int BreakScore() const; // snooker points, without those of a foul
    int numberOfSnookersEscaped() const;

    struct PerfectBreakDescription {
        bool isPerfect = false;        // every red with the black
        bool isComlete = false;        // the table is cleared
        bool isPerfectPartial = false; // perfect so far
    };
    PerfectBreakDescription IsPerfectBreak(std::span<const PoolBallType> allBalls) const;
};
