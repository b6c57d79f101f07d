#include "multiplayer/PlayedGamesManager.h"

#include "engine/core/GameClock.h"

#include <algorithm>

bool PlayedGamesManager::IsTimeOk(const PlayedGame& game) {
    constexpr Ticks day = 24 * 3600 * ticksPerSecond;
    return game.timePlayed > GameClock::Current().UtcNow() - day;
}

bool PlayedGamesManager::IsGamePlayed(const std::string& playerId) const {
    const auto& games = model->playedGames;
    const auto found =
        std::ranges::find_if(games, [&](const auto& game) { return game->opponentId == playerId; });
    return found != games.end() && IsTimeOk(**found);
}

void PlayedGamesManager::OnGamePlayed(const std::string& opponentId, int room) {
    if (opponentId.empty()) return;
    model.Change([&](auto& played) {
        std::erase_if(played.playedGames.Elements(),
                      [&](const auto& game) { return !IsTimeOk(*game) || game->opponentId == opponentId; });
        PlayedGame& game = played.playedGames.AddNew();
        game.opponentId = opponentId;
        game.room = room;
        game.timePlayed = GameClock::Current().UtcNow();
    });
}
