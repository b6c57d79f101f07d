#include "multiplayer/PlayedGamesManager.h"

#include "engine/core/GameClock.h"
#include "records/ProtoIO.h"

#include <algorithm>

PlayedGamesManager::PlayedGamesManager()
    : model(ProtoIO::LoadFromFileCloudSync<ProtoModels::PlayedGamesTracker>(Filename)) {
    if (!model) model = std::make_shared<ProtoModels::PlayedGamesTracker>();
}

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
    auto& games = model->playedGames.Elements();
    std::erase_if(games,
                  [&](const auto& game) { return !IsTimeOk(*game) || game->opponentId == opponentId; });
    PlayedGame& game = model->playedGames.AddNew();
    game.opponentId = opponentId;
    game.room = room;
    game.timePlayed = GameClock::Current().UtcNow();
    ProtoIO::SaveToFileCloudSync(Filename, model);
}
