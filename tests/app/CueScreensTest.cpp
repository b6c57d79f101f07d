#include "app/PlayedGame.h"
#include "base/Random.h"
#include "boxes/LootBoxesBackend.h"
#include "boxes/LootShow.h"
#include "cues/PoolCueConfig.h"
#include "economy/EnergyManager.h"
#include "engine/widgets/Touchables.h"
#include "foundation/core/ConfigBase.h"
#include "foundation/switches/KoruAB.h"
#include "multiplayer/MultiplayerRooms.h"
#include "profile/KoruPlayerSettings.h"
#include "screens/boxes/BoxesDialog.h"
#include "screens/boxes/DeckScreens.h"
#include "screens/boxes/FlipCardScreen.h"
#include "screens/cues/ChangeCueConfigScreen.h"
#include "screens/cues/CueShops.h"
#include "screens/cues/SelectCueBeforeMatchScreenSimple.h"
#include "screens/energy/ConsumeChipScreen.h"
#include "screens/energy/EnergyDialog.h"
#include "screens/goods/Purse.h"
#include "screens/online/PoolMultiplayerLobbyLayer.h"
#include "screens/store/Paycheck.h"
#include "store/InAppPurchase.h"
#include "ui/navigation/NavigationManager.h"

#include <cstdlib>

#include <gtest/gtest.h>

// Somebody who touches whatever there is on the screens about cues, boxes, energy and the store, whichever
// switches are on and however much he has.

namespace {

NavigationManager& Screens() { return *NavigationManager::instance(); }

void ThrowSwitches(Random& chance, std::string& way) {
    KoruOptimize::ExperimentsDefinition switches;
    for (const char* name :
         {"use_new_shop", "Show_New_Shop", "Show_New_Cues", "useCueDetailsForShop", "sellCuesDisabled",
          "push_after_stage", "push_after_new", "push_after_upgradable", "push_after_imported",
          "collecting_with_stars", "UseEnergyDialogMultiple", "forceLegacyOpenCardScreen", "first_drink_free",
          "auto_upgrade_if_possible", "push_after_upgrade", "useCardsSelection", "LootBoxesForbidden"}) {
        const bool isOn = chance.Range(0, 2) == 1;
        switches.defaultProperties.properties.push_back({.name = name, .boolVal = isOn});
        if (isOn) way += std::string(" ") + name;
    }
    KoruAB::instance()->optimize.Init(switches);
}

// Some new, some worn, some on their way: what can befall a cue.
void GiveCues(Random& chance) {
    for (const PoolCueDefinition& cue : PoolCueConfig::instance()->cueDefinitions) {
        if (chance.Range(0, 3) == 0) cue.AddCardsToCollection(chance.Range(1, 12), false);
        if (!cue.isOwned()) continue;
        if (chance.Range(0, 4) == 0)
            cue.Change([games = cue.cueBreakThreshold() - chance.Range(0, 2)](auto& item) {
                item.numOfGamesSinceLastRepair = games;
            });
        if (cue.canBeUpgraded() && chance.Range(0, 3) == 0) cue.Upgrade();
    }
}

void GiveBoxes(Random& chance) {
    LootBoxesBackend& boxes = *LootBoxesBackend::instance();
    for (int i = chance.Range(0, 4); i > 0; i--) {
        LootBoxSpace* space = boxes.FirstFreeSpace();
        if (!space) return;
        space->PlaceBoxInSpace(static_cast<LootBoxType>(chance.Range(0, 4)), LootBoxSubtype::Normal, 0, true,
                               true);
        if (chance.Range(0, 2) == 0) continue;
        space->StartOpeningBox();
        if (chance.Range(0, 2) == 0) space->HurryUpTime();
    }
}

// A device's store that sells, is out of order, or is not there.
struct MoodyStore : KoruInAppPurchase {
    explicit MoodyStore(Random& chance) : chance(chance) {
        if (chance.Range(0, 2) == 0) Provide(this);
    }
    ~MoodyStore() override { Provide(nullptr); }
    bool IsInventoryAvailable() const override { return true; }
    void buy(const std::string& productId) override {
        const bool isSold = chance.Range(0, 2) == 0;
        onPurchaseComplete({productId,
                            isSold ? PurchaseResponseCode::Success : PurchaseResponseCode::Canceled,
                            "purchase " + std::to_string(purchases++)});
    }
    Random& chance;
    int purchases = 0;
};

class CueEvening {
public:
    explicit CueEvening(uint64_t seed) : chance(seed) {
        ConfigBase::instance()->isDebug = ConfigBase::instance()->isDebugOnDevice = true;
        ThrowSwitches(chance, way);
        if (chance.Range(0, 2) == 1) PoolCueConfig::ChangeConfigPathToLoad("cues/Workshop");
        ConfigBase::instance()->useDeck = chance.Range(0, 2) == 1;
        GiveCues(chance);
        GiveBoxes(chance);
        EnergyManager::instance()->SetEnergy(
            std::array{0.0f, 7.0f, 30.0f}[static_cast<size_t>(chance.Range(0, 3))]);
        const int64_t money = std::array{0, 1500, 1'000'000}[static_cast<size_t>(chance.Range(0, 3))];
        for (const CurrencyType each : {CurrencyType::coins, CurrencyType::korudollars})
            KoruPlayerSettings::instance()->walletManager->SetCurrency(each, money);
        way += " with " + std::to_string(money);
    }

    void Spend() {
        for (int round = 0; round < 8 && !testing::Test::HasFatalFailure(); round++) {
            ChangeWindow();
            Enter();
            for (int step = 0; step < 20 && !IsPlaying() && !testing::Test::HasFatalFailure(); step++)
                Touch();
            IsPlaying() ? ClearTable() : GoHome();
        }
    }

private:
    void ChangeWindow() {
        constexpr std::array<std::array<int, 2>, 3> shapes = {{{1280, 720}, {1024, 768}, {2340, 1080}}};
        const auto [width, height] = shapes[static_cast<size_t>(chance.Range(0, 3))];
        game.screen.Resize(width, height);
        way += "\n " + std::to_string(width) + "x" + std::to_string(height);
    }

    void Enter() {
        using Page = CueShopScrollingScreen::CuesPool;
        const int door = chance.Range(0, 14);
        way += "\n door " + std::to_string(door);
        if (door == 0) CueShopScrollingScreen::Open();
        if (door == 1) CueShopScrollingScreen::Open(Page::Today, nullptr);
        if (door == 2) OpenCueShop();
        if (door == 3) ChangeCueConfigScreen::Open();
        if (door == 4) SelectCueBeforeMatchScreenSimple::Show(MultiplayerRooms::Active().rooms.front());
        if (door == 5) BoxesDialog::Open();
        if (door == 6) EnergyDialog::Show("");
        if (door == 7) ConsumeChipScreen::Show({});
        if (door == 8) ShowShopFor({0, CurrencyType::coins}, {}, {}, chance.Range(0, 2) == 0);
        if (door == 9) PaycheckScreen::Show();
        if (door == 10 && ConfigBase::instance()->useDeck) DeckMainMenu::Open();
        if (door == 11) OpenBox();
        if (door == 12) TurnCards();
        if (door == 13) ChipAnimationScreen::Show({});
        game.Frames(chance.Range(1, 60));
    }

    void OpenBox() {
        const auto& boxes = LootBoxesDB::instance()->boxes;
        const auto& box = boxes[static_cast<size_t>(chance.Range(0, static_cast<int>(boxes.size())))];
        const Loot loot = box.CreateLoot(0, 0);
        loot.GiveLootToPlayer();
        LootShow::Show(loot);
    }
    void TurnCards() {
        const auto& tables = LootBoxesDB::instance()->cardDescriptors;
        if (!tables.empty()) Screens().GetObject<FlipCardScreen>()->Show(tables.front());
    }

    void Touch() {
        if (chance.Range(0, 40) == 0) ChangeWindow();
        const Log::Capture log;
        auto targets = Touchables();
        for (int frames = 0; targets.empty() && frames < 180; frames++) {
            game.Frame();
            targets = Touchables();
        }
        ASSERT_FALSE(targets.empty()) << "deaf for 3 s" << way;
        const auto& chosen = targets[static_cast<size_t>(chance.Range(0, static_cast<int>(targets.size())))];
        const std::string path = PathOf(*chosen.object);
        if (path.find("/Menu/Tabs/") != path.npos) return; // away from cues
        way += "\n  " + path;
        game.Tap(chosen.middle);
        game.Frames(std::array{0, 3, 20, 60, 120}[static_cast<size_t>(chance.Range(0, 5))]);
        ASSERT_FALSE(log.Contains("error: ")) << log.lines.substr(log.lines.find("error: ")) << way;
        ASSERT_TRUE(Screens().TopLayer()) << way;
    }

    // Each press of the back key leads on within three seconds.
    void GoHome() {
        for (int presses = 0; Screens().HistorySize() > 1; presses++) {
            ASSERT_LT(presses, 40) << "no end to it" << way;
            const auto before = Screens().GetHistory();
            way += "\n  back from " + Screens().TopLayer()->name;
            for (int tries = 0; tries < 6 && Screens().GetHistory() == before; tries++) {
                game.input.Feed({.kind = InputEvent::Kind::KeyDown, .code = Key::Escape});
                game.Frames(30);
            }
            ASSERT_NE(Screens().GetHistory(), before) << "deaf for 3 s" << way;
        }
    }

    // A cue was chosen for a match: that is another evening.
    bool IsPlaying() { return game.Match() || Screens().ContainsLayer<PoolMultiplayerLobbyLayer>(); }
    void ClearTable() {
        Screens().ClearAllLayers(false);
        Screens().Push(Screens().GetStartLayerSceneObject(), true);
        game.Frames(30);
    }

    PlayedGame game; // first: all else needs it
    Random chance;
    MoodyStore store{chance};
    std::string way;
};

// `EVENINGS=500 FIRST=1000 build/bin/test_app --gtest_filter=CueScreens*` goes on with other players.
TEST(CueScreens, AlwaysLeadBackAndNeverGoDeaf) {
    const char *count = std::getenv("EVENINGS"), *first = std::getenv("FIRST");
    const uint64_t from = first ? static_cast<uint64_t>(std::atoi(first)) : 1;
    for (uint64_t seed = from; seed < from + (count ? static_cast<uint64_t>(std::atoi(count)) : 6); seed++) {
        SCOPED_TRACE("player " + std::to_string(seed));
        Chance::SeedAll(seed);
        CueEvening(seed).Spend();
        if (HasFatalFailure()) return;
    }
}

} // namespace
