#pragma once

#include "play/shots/HitInfo.h"

// Every shot of a match, for rewinds, replays, displays and opponents.
struct GameScore {
    struct PottedBallDescription {
        PoolBallType pottedType = PoolBallType::Stripes;
        Vector3 pottedPosition; // of the pocket
    };

    struct PlayerShot {
        int playerIndex = 0;
        std::vector<PottedBallDescription> potted; // in order, the cue ball included
        HitBallParams hitParams;
        BoardState stateAtStart;
        StartTurnParams startTurnParams;
        bool isFoul = false;
        bool isReplayed = false;          // taken back and played again
        std::shared_ptr<HitInfo> hitInfo; // a copy with events of its own

        static std::shared_ptr<PlayerShot> Create(HitInfo& hit, bool isFoul);
    };
    using Shots = std::vector<std::shared_ptr<PlayerShot>>;

    int timesReplayed = 0;
    int cashSpent = 0; // on rewinds
    Shots playerShots;

    void AddShot(std::shared_ptr<PlayerShot> shot) { playerShots.push_back(std::move(shot)); }
    PlayerShot* lastShot() const { return playerShots.empty() ? nullptr : playerShots.back().get(); }
    PlayerShot* GetLastShotForPlayer(int seat) const;
    PlayerShot* GetShotBeforeThisShotForPlayer(int seat, const PlayerShot* shot) const;
    int IndexOfShot(const PlayerShot* shot) const; // -1 when absent
    void SetLastShotToReplayed(int seat);

    int numberOfRewinds() const;
    int NumberOfConsecutiveRewindsForPlayerForLastShot(int seat) const;

    Shots GetLastBreakForPlayer(int seat) const; // newest first; empty when the other player struck last
    static int PottedBallsForBreak(const Shots& shots); // without the cue ball and what was taken back
    int LongestRun(int seat) const;                     // of any balls, in one visit
    int MaxNumberOfPottedBallsForPlayer(int seat, PoolBallType ballGroup, RulesName rules) const;
};
