#pragma once

#include "engine/text/Dates.h"
#include "foundation/core/Singleton.h"
#include "records/models/MultiplayerStats.h"

#include <memory>
#include <string>

// Whom the player has met lately: a second match within a day does not count for the leaderboards. Kept in a
// file.
class PlayedGamesManager : public Singleton<PlayedGamesManager> {
public:
    static constexpr const char* Filename = "mp.bytes";
    PlayedGamesManager();

    bool IsGamePlayed(const std::string& playerId) const;
    void OnGamePlayed(const std::string& opponentId, int room);

private:
    using PlayedGame = ProtoModels::PlayedGamesTracker::PlayedGame;
    static bool IsTimeOk(const PlayedGame& game);

    std::shared_ptr<ProtoModels::PlayedGamesTracker> model;
};
