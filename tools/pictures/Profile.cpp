// A player's profile: one who has played for a while, and one on the first day.

#include "engine/core/GameClock.h"
#include "engine/data/SceneTemplate.h"
#include "pictures/Pictures.h"
#include "profile/GameAchievementsConfig.h"
#include "profile/KoruPlayerSettings.h"
#include "screens/menus/MultiplayerProfileDialog.h"
#include "ui/navigation/NavigationManager.h"
#include "ui/navigation/UITabButton.h"

namespace {

// Writes straight into the player and achievements singletons, so it has to run before the dialog
// reads them. A second run in the same game would add twelve more games and more steps.
void PlayForAWhile() {
    KoruPlayerSettings& player = *KoruPlayerSettings::instance();
    player.SetName("Alexandra");
    player.model.Change([](auto& model) {
        model.rankLevelDouble = 6.6;
        model.multiplayerWins = 128;
        model.multiplayerLoses = 86;
        model.totalCashWon = 86'450;
    });
    const auto& feats = GameAchievementsConfig::instance()->achievements;
    // Indexes 0, 2, 4 and so on get i + 1 calls of two steps: index 4 gets five calls, which makes
    // ten steps. Odd indexes get none, so the page shows a mixture of progress.
    for (size_t i = 0; i < feats.size(); i += 2)
        for (size_t times = 0; times <= i; times++)
            feats[i].AddSteps(2);
    for (int i = 0; i < 12; i++) {
        auto game = std::make_shared<ProtoModels::MultiplayerStats::GameStats>();
        // The oldest game comes first: i = 0 lies 12 * 900 seconds, three hours, back, and i = 11
        // fifteen minutes.
        game->timeWhenPlayedTicks = GameClock::Current().LocalNow() - (12 - i) * 900 * ticksPerSecond;
        game->isGameWon = i % 3 != 0;
        game->isDisconnect = i == 10;
        game->coins = 2000 * (i + 1);
        // The winner has 7 and the loser i % 6, at most 5, so no game is a draw: i = 4 is won 7 to
        // 4, i = 3 is lost 3 to 7.
        game->myScore = game->isGameWon ? 7 : i % 6;
        game->opponentScore = game->isGameWon ? i % 6 : 7;
        game->opponentLevel = i * 1.4;
        player.AddStat(std::move(game));
    }
}

void ShowProfile(bool hasPlayed, bool showsGames) {
    if (hasPlayed) PlayForAWhile(); // before anybody would tell of it
    Scenes::Load("Main");
    MultiplayerProfileDialog::Open(nullptr);
    auto* screen = NavigationManager::instance()->GetObject<MultiplayerProfileDialog>();
    if (showsGames) screen->pastGamesTab->OnClick();
}
const RegisteredPicture profile("profile", [](Scene&) { ShowProfile(true, false); });
const RegisteredPicture games("profile-games", [](Scene&) { ShowProfile(true, true); });
const RegisteredPicture first("profile-first", [](Scene&) { ShowProfile(false, true); });

} // namespace
