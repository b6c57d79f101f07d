#pragma once

#include "engine/core/PerGame.h"
#include "records/models/Lead.h"

#include <functional>

// Knows where players stand on the leaderboards. The room that talks to servers provides it.
class LeaderboardPositionInfoManager {
public:
    using PlayerPosition = ProtoModels::PlayerPositions::PlayerPosition;
    using OnAnswer = std::function<void(std::shared_ptr<const PlayerPosition>)>;

    virtual ~LeaderboardPositionInfoManager() = default;
    // At once when it knows; with none after a failure.
    virtual void GetPlayerPostion(const std::string& pid, OnAnswer onAnswer) = 0;

    static inline PerGame<std::shared_ptr<LeaderboardPositionInfoManager>> instance;
};
