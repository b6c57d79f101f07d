#pragma once

#include "engine/text/Dates.h"
#include "foundation/core/Singleton.h"
#include "foundation/records/Kept.h"
#include "records/models/rooms/MultiplayerStats.h"

#include <string>

// Whom the player has met lately: a second match within a day does not count for the leaderboards. Kept in a
// file.
class PlayedGamesManager : public Singleton<PlayedGamesManager> {
public:
    bool IsGamePlayed(const std::string& playerId) const;
    void OnGamePlayed(const std::string& opponentId, int room);

private:
    using PlayedGame = ProtoModels::PlayedGamesTracker::PlayedGame;
    static bool IsTimeOk(const PlayedGame& game);

    Kept<ProtoModels::PlayedGamesTracker> model{"mp.bytes"};
};
