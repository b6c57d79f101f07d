#pragma once

#include "engine/core/PerGame.h"
#include "social/LeaderboardsAdapter.h"

// Knows where players stand in the weekly competition. There is one while the game can reach servers; the end
// of a match that counts empties it, since places have changed then.
class LeaderboardPositionInfoManager : public std::enable_shared_from_this<LeaderboardPositionInfoManager> {
public:
    using PlayerPosition = ProtoModels::PlayerPositions::PlayerPosition;
    using OnAnswer = std::function<void(std::shared_ptr<const PlayerPosition>)>;

    virtual ~LeaderboardPositionInfoManager() = default;
    // At once when it knows; with none after a failure.
    virtual void GetPlayerPostion(const std::string& pid, OnAnswer onAnswer);
    std::shared_ptr<const PlayerPosition> TryGetPlayerFromCachedList(const std::string& pid) const;
    void AddPlayerPositionFromExternalSource(std::shared_ptr<const PlayerPosition> position);
    void ClearPlayerCache();
    int timesCleared() const { return cleared; } // whoever waits for new places looks for a change here

    // The player's own leaderboards, asked for once for all. At once when they are here; none after a
    // failure.
    void FetchLeaderBoardSegmentedData(std::function<void(std::shared_ptr<LeaderboardsAdapter>)> onComplete);
    const std::shared_ptr<const ProtoModels::CombinationLeads>& KnownLeaderboards() const {
        return leaderboards; // without asking
    }

    static inline PerGame<std::shared_ptr<LeaderboardPositionInfoManager>> instance;

private:
    std::vector<std::shared_ptr<const PlayerPosition>> playerPositions;
    std::shared_ptr<const ProtoModels::CombinationLeads> leaderboards;
    int cleared = 0;
    using Waiting = std::vector<std::function<void(std::shared_ptr<LeaderboardsAdapter>)>>;
    std::shared_ptr<Waiting> requestInProgress; // who hears of the answer
};
