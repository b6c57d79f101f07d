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
        owned.Save();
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

// This program again, as that player: a process of its own, with all its threads.
pid_t StartSpending(const Files::Path& folder) {
    const pid_t child = fork();
    if (child) return child;
    setenv("SPENDS_IN", folder.c_str(), 1);
    execl("/proc/self/exe", "test", "--gtest_also_run_disabled_tests",
          "--gtest_filter=Killed.DISABLED_Spends", nullptr);
    _exit(1);
}

} // namespace

TEST(Killed, DISABLED_Spends) {
    if (const char* folder = std::getenv("SPENDS_IN")) Player(folder).SpendForEver();
}

TEST(Killed, EverythingHappensWholeOrNotAtAll) {
    const TestFolder folder;
    {
        Player player(folder.path);
        player.Begin();
    }
    int64_t lamps = 0;
    int lifetime = 200; // milliseconds, the start included: on a slow machine he needs longer
    for (int death = 0; death < 30; death++) {
        const pid_t child = StartSpending(folder.path);
        std::this_thread::sleep_for(std::chrono::milliseconds(lifetime + 13 * (death % 10)));
        kill(child, SIGKILL);
        waitpid(child, nullptr, 0);

        const Player player(folder.path);
        ASSERT_EQ(player.Worth(), start) << "after death " << death;
        const int64_t before = std::exchange(lamps, player.owned.GetNumberOfItemsOwned("Lamp"));
        if (lamps == before && lifetime < 5000) lifetime *= 2;
    }
    EXPECT_GT(lamps, 0) << "nobody lived long enough";
}
