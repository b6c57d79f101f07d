#include "base/Random.h"
#include "boxes/Loot.h"
#include "boxes/LootBoxesBackend.h"
#include "cues/ChalkDefinitionDB.h"
#include "cues/PoolCueConfig.h"
#include "economy/PlayerInventory.h"
#include "engine/TestGame.h"
#include "profile/KoruPlayerSettings.h"

#include <gtest/gtest.h>

#include <csignal>
#include <sys/wait.h>
#include <thread>
#include <unistd.h>
#include <utility>

// A player whose device goes dark again and again while he spends: each purchase, upgrade and opening has
// happened whole or not at all.

namespace {

constexpr int chalkPrice = 30, lampPrice = 7, giftInBox = 50, start = 1'000'000;

struct Player {
    explicit Player(const Files::Path& folder) : game({Application::ShippedAssets(), folder}, time) {
        LootDescription& loot = LootBoxesDB::instance()->boxes.front().variations.front().seasonLoot.front();
        loot.predefinedLoot = {true, {{LootElementType::Coins, {}, giftInBox}}};
    }

    TestTime time;
    Application game;
    WalletManager& wallet = *KoruPlayerSettings::instance()->walletManager;
    LootBoxesBackend& boxes = *LootBoxesBackend::instance();
    const ChalkDefinition& chalk = ChalkDefinitionDB::instance()->chalkDefinitions.front();
    const PoolCueDefinition& cue = *PoolCueConfig::instance()->GetDefaultCue();
    OwnedItems& owned = PlayerInventory::instance()->owned;

    // All that he ever had, in coins.
    int64_t Worth() const {
        int64_t worth = wallet.CurrencyCount(CurrencyType::coins);
        worth +=
            int64_t{chalkPrice} * chalk.numOwned() + int64_t{lampPrice} * owned.GetNumberOfItemsOwned("Lamp");
        worth -=
            int64_t{giftInBox} * KoruPlayerSettings::instance()->Model().lootCratesModel->numberOFBoxesGiven;
        for (int level = 0; level < cue.currentLevel(); level++)
            worth += cue.GetUpgradeableParam(level).upgradePrice.cost;
        return worth;
    }

    void Begin() {
        wallet.SetCurrency(CurrencyType::coins, start);
        boxes.SetSpeedType(LootBoxesBackend::SpeedType::def); // makes the record of the boxes
        owned.items.Change([](auto&) {});                     // makes the other file
        game.Frame();
    }

    [[noreturn]] void SpendForEver() {
        for (int i = 0;; i++) {
            if (i % 4 == 0 && SingleCurrencyPrice{chalkPrice}.Pay()) chalk.SetNumOwned(chalk.numOwned() + 1);
            if (i % 4 == 1 && SingleCurrencyPrice{lampPrice}.Pay()) owned.AddToOwned("Lamp", true);
            if (i % 4 == 2) {
                LootBoxSpace& space = *boxes.FirstFreeSpace();
                space.PlaceBoxInSpace(LootBoxType::Box1, LootBoxSubtype::Normal, 0, false, true);
                space.Open();
            }
            if (i % 4 == 3) {
                cue.AddCardsToCollection(1, false);
                cue.PayUpgrade("test");
            }
            time.Advance(7200);
            game.Frame();
        }
    }
};

// Returns when he spends. Between two players this process has one thread, so he begins as a plain copy.
pid_t StartSpending(const Files::Path& folder) {
    int ready[2];
    if (pipe(ready) != 0) return -1;
    const pid_t child = fork();
    if (child == 0) {
        const Log::Capture quiet;
        Player player(folder);
        if (write(ready[1], "!", 1) == 1) player.SpendForEver();
        _exit(1);
    }
    close(ready[1]);
    char byte;
    const bool isSpending = read(ready[0], &byte, 1) == 1;
    close(ready[0]);
    return isSpending ? child : -1;
}

} // namespace

// MANY_DEATHS=500 build/bin/test_boxes --gtest_filter='Killed*' takes longer.
TEST(Killed, EverythingHappensWholeOrNotAtAll) {
    const TestFolder folder;
    {
        Player player(folder.path);
        player.Begin();
    }
    const char* many = std::getenv("MANY_DEATHS");
    const int deaths = many ? std::atoi(many) : 30;
    Random chance(static_cast<uint64_t>(getpid()));
    int64_t lamps = 0;
    for (int death = 0; death < deaths; death++) {
        const pid_t child = StartSpending(folder.path);
        ASSERT_GT(child, 0);
        const int longest = 20'000 * (lamps > 0 ? 1 : death + 1); // slow machines need time for a purchase
        std::this_thread::sleep_for(std::chrono::microseconds(chance.Range(0, longest)));
        kill(child, SIGKILL);
        int fate = 0;
        waitpid(child, &fate, 0);
        ASSERT_TRUE(WIFSIGNALED(fate) && WTERMSIG(fate) == SIGKILL) << "he ended by himself";

        const Log::Capture log;
        const Player player(folder.path);
        ASSERT_EQ(player.Worth(), start) << "after death " << death;
        ASSERT_FALSE(log.Contains("error: ") || log.Contains("warning: ")) << log.lines;
        const int64_t before = std::exchange(lamps, player.owned.GetNumberOfItemsOwned("Lamp"));
        ASSERT_GE(lamps, before) << "after death " << death;
    }
    EXPECT_GT(lamps, 0) << "nobody lived long enough";
}
