// The week's leaderboards, as a server would send them.

#include "backend/Backend.h"
#include "engine/core/Scene.h"
#include "engine/data/SceneTemplate.h"
#include "pictures/Pictures.h"
#include "screens/social/LeaderboardEntry.h"
#include "screens/social/LeaderboardsLayer.h"

#include <array>

namespace {

using namespace ProtoModels;

std::shared_ptr<Lead::Leaderboard::Ranking> Player(int place, std::string name) {
    auto player = std::make_shared<Lead::Leaderboard::Ranking>();
    player->leaderboardIndex = place;
    player->name = std::move(name);
    player->playerId = std::to_string(place);
    player->score = std::to_string(48'200'000 / (place + 1));
    player->rank2 = std::to_string(30 - place % 24);
    player->stars = std::to_string(1900 - place % 24 * 31);
    player->country = place % 3 ? "ireland" : "japan";
    return player;
}

void ShowBoards(bool hasPlayers) {
    Scenes::Load("Main");
    Lead lead;
    lead.compEndTimestamp = 6 * 86400 + 23 * 3600 + 59 * 60 + 58;
    for (const char* name : {"World", "Weekend"}) {
        auto& board = lead.leaderboards.AddNew();
        board.name = name;
        if (!hasPlayers) continue;
        board.totalInLead = 523'204;
        constexpr std::array names{"Wilhelmina-Alexandrina-Constance", "Kofi", "Ines",
                                   "WWWWWWWWWWWWWWWWWWWWWWWWWW"};
        for (const int place : {0, 1, 2, 3, 4, 488'880, 488'881, 488'882, 488'883})
            board.rankings.Add(Player(place, names[static_cast<size_t>(place) % names.size()]));
        board.player = Player(488'881, "Alexandra");
        for (const int coins : {500'000, 250'000, 100'000})
            board.prizes.AddNew().prize_coins = coins;
    }
    LeaderboardsLayer::Open(std::make_shared<LeaderboardsAdapter>(lead));
}
const RegisteredPicture longest("leaderboards-longest", [](Scene&) { ShowBoards(true); });
const RegisteredPicture profile("leaderboards-profile", [](Scene& scene) {
    ShowBoards(true);
    scene.Find<LeaderboardEntry>()->OpenProfile();
});
const RegisteredPicture nobody("leaderboards-nobody", [](Scene&) { ShowBoards(false); });

// Needs `build/bin/test_backend` beside it and its address in POOL_SERVER; without one it shows how that
// looks.
const RegisteredPicture boards("leaderboards", [](Scene&) {
    ConnectBackend();
    Scenes::Load("Main");
    LeaderboardsLayer::Open();
});

} // namespace
