#include "app/PlayedGame.h"
#include "base/Random.h"
#include "career/PlayerCareerStages.h"
#include "display/PoolGameScreen.h"
#include "engine/widgets/Touchables.h"
#include "play/PoolGameType.h"
#include "profile/KoruPlayerSettings.h"
#include "profile/WalletManager.h"
#include "ui/navigation/NavigationManager.h"

#include <cstdlib>

#include <gtest/gtest.h>

// Somebody who presses whatever there is, and goes back now and then.

namespace {

class Wanderer : public PlayedGame {
public:
    using PlayedGame::PlayedGame;

    void GoBack() {
        input.Feed({.kind = InputEvent::Kind::KeyDown, .code = Key::Escape});
        Frame();
        Frame();
    }
};

class Wandering : public testing::TestWithParam<uint64_t> {};

TEST_P(Wandering, NeverLeadsToAnErrorOrADeadEnd) {
    Wanderer game;
    Random chance(GetParam());
    std::string way;
    for (int step = 0; step < 250 && !game.app.IsQuitting(); step++) {
        const Log::Capture log;
        const auto targets = Touchables();
        // On the last screen it would ask whether to leave the game.
        const bool canGoBack = NavigationManager::instance()->HistorySize() > 1;
        if (targets.empty() || (canGoBack && chance.Range(0, 6) == 0)) {
            way += "\n  back";
            game.GoBack();
        } else {
            const auto& chosen =
                targets[static_cast<size_t>(chance.Range(0, static_cast<int>(targets.size())))];
            const std::string path = PathOf(*chosen.object);
            way += "\n  " + path;
            const std::string& top = NavigationManager::instance()->TopLayer()->name;
            ASSERT_TRUE(path.find("/Menu/") != path.npos || path.find("/" + top + "/") != path.npos)
                << top << " does not cover what lies below" << way;
            game.Tap(chosen.middle);
        }
        game.Frames(40);
        ASSERT_FALSE(log.Contains("error: ")) << log.lines.substr(log.lines.find("error: ")) << way;
        ASSERT_TRUE(NavigationManager::instance()->TopLayer()) << way;
    }
}

INSTANTIATE_TEST_SUITE_P(Evenings, Wandering, testing::Values(1, 2, 3));

// Plays too, in a hurry and without looking: with two fingers, through cameras and results.
class HastyPlayer {
public:
    explicit HastyPlayer(uint64_t seed) : chance(seed) {}

    std::string way;
    void SpendEvening(Wanderer& game) {
        for (int step = 0; step < 60 && !game.app.IsQuitting(); step++) {
            const Log::Capture log;
            const SceneObject* top = NavigationManager::instance()->TopLayer();
            way += "\n  [" + (top ? top->name : "") + "] ";
            const int dice = chance.Range(0, 100);
            if (!game.Match() || dice >= 40 || !Play(game, *game.Match(), dice)) Touch(game, dice);
            game.Frames(std::array{0, 3, 10, 40, 40, 90}[static_cast<size_t>(chance.Range(0, 6))]);
            ASSERT_FALSE(log.Contains("error: ")) << log.lines.substr(log.lines.find("error: ")) << way;
            ASSERT_TRUE(NavigationManager::instance()->TopLayer()) << way;
        }
    }

private:
    bool Play(Wanderer& game, PoolMatch& match, int dice) {
        if (dice < 25) {
            way += "strikes";
            game.Strike(0.2f + 0.8f * chance.Range(0.0f, 1.0f));
            game.Frames(chance.Range(0, 200));
        } else if (dice < 36) {
            way += "waits";
            game.Frames(chance.Range(1, 300), 1.0 / 20);
        } else {
            auto* type = dynamic_cast<WinnableGameType*>(match.gameType.Get());
            if (!type || match.gameDone) return false;
            way += "ends the frame";
            type->OnGameWon(dice % 2);
            game.Frames(chance.Range(0, 200));
        }
        return true;
    }
    void Touch(Wanderer& game, int dice) {
        const auto targets = Touchables();
        const auto any = [&] {
            return targets[static_cast<size_t>(chance.Range(0, static_cast<int>(targets.size())))];
        };
        const auto place = [&] { return Vector2{chance.Range(5.0f, 1275.0f), chance.Range(5.0f, 715.0f)}; };
        if (dice < 46) {
            way += "drags";
            const Vector2 from = place(), to = place();
            game.Drag(from, to, chance.Range(1, 12));
        } else if (targets.empty() || (dice < 57 && NavigationManager::instance()->HistorySize() > 1)) {
            way += "back";
            game.GoBack();
        } else if (dice < 64) {
            const auto first = any(), second = any();
            way += PathOf(*first.object) + " and " + PathOf(*second.object);
            game.Press(first.middle, 0);
            game.Press(second.middle, 1);
            game.Release(0);
            game.Release(1);
        } else {
            const auto chosen = any();
            way += PathOf(*chosen.object);
            game.Tap(chosen.middle);
            if (dice < 70) game.Tap(chosen.middle);
        }
    }

    Random chance;
};

std::array<int64_t, 3> MoneyInPurse() {
    const WalletManager& wallet = *KoruPlayerSettings::instance()->walletManager;
    return {wallet.CurrencyCount(CurrencyType::coins), wallet.CurrencyCount(CurrencyType::korudollars),
            wallet.CurrencyCount(CurrencyType::diamonds)};
}

// `tools/endurance touches 30` plays on with other players.
TEST(Hasty, FindsTheMoneyAgainTheNextEvening) {
    const char* number = std::getenv("PLAYER");
    const uint64_t seed = number ? static_cast<uint64_t>(std::atoi(number)) : 1;
    Chance::SeedAll(seed);
    HastyPlayer player(seed);
    const TestFolder device;
    std::optional<std::array<int64_t, 3>> money;
    for (int evening = 0; evening < 4 && !testing::Test::HasFatalFailure(); evening++) {
        player.way += "\n evening " + std::to_string(evening);
        const Log::Capture log;
        Wanderer game(&device);
        EXPECT_EQ(money.value_or(MoneyInPurse()), MoneyInPurse()) << player.way;
        EXPECT_FALSE(log.Contains("error: ") || log.Contains("warning: ")) << log.lines << player.way;
        player.SpendEvening(game);
        game.CloseWindow(device.path);
        money = MoneyInPurse();
    }
}

// Misses, offers, second tries and the trainer's shots, with fingers that never wait.
TEST(Hasty, GoesThroughStagesWithoutAnError) {
    const char* number = std::getenv("PLAYER");
    const uint64_t seed = number ? static_cast<uint64_t>(std::atoi(number)) : 1;
    Chance::SeedAll(seed);
    HastyPlayer player(seed);
    Wanderer game;
    const auto& stages = PlayerCareerStages::instance()->stages;
    for (const size_t stage : {0, 5, 6, 26, 37}) {
        player.way += "\n stage " + std::to_string(stage + 1);
        const auto params = stages[(stage + seed) % stages.size()]->GetPoolGameParams();
        params->showRecordedStrikes = params->internalChallenge->shouldShowIntro();
        PoolGameScreen::Open(params);
        player.SpendEvening(game);
        if (testing::Test::HasFatalFailure()) return;
    }
}

} // namespace
