// Boxes, energy and the store, with empty, usual and absurdly full pockets.

#include "boxes/LootBoxesBackend.h"
#include "boxes/LootShow.h"
#include "cues/ChalkDefinitionDB.h"
#include "cues/PoolCueConfig.h"
#include "economy/EnergyManager.h"
#include "engine/core/GameClock.h"
#include "engine/data/SceneTemplate.h"
#include "pictures/Moment.h"
#include "pictures/Pictures.h"
#include "profile/KoruPlayerSettings.h"
#include "screens/boxes/BoxesDialog.h"
#include "screens/boxes/DeckScreens.h"
#include "screens/boxes/FlipCardScreen.h"
#include "screens/boxes/LootBoxDialog.h"
#include "screens/boxes/OpenCardScreen.h"
#include "screens/boxes/UIOpenCardsLootScreen.h"
#include "screens/career/PoolPlayerCareerLayer.h"
#include "screens/energy/ConsumeChipScreen.h"
#include "screens/energy/EnergyDialog.h"
#include "screens/energy/OneDrinkDialog.h"
#include "screens/goods/PrizesPopUpLayer.h"
#include "screens/goods/Purse.h"
#include "screens/store/BonusLayer.h"
#include "screens/store/MessageAdLayer.h"
#include "screens/store/Paycheck.h"
#include "screens/store/PromotionsDialog.h"
#include "table/MenuSceneController.h"
#include "ui/navigation/NavigationManager.h"

namespace {

enum class Pockets { Empty, Usual, Full };

void Fill(Pockets pockets) {
    Scenes::Load("Main");
    KoruPlayerSettings& player = *KoruPlayerSettings::instance();
    const bool isFull = pockets == Pockets::Full;
    const auto amount = [&](int64_t usual) {
        return pockets == Pockets::Empty ? 0 : isFull ? 999'999'999 : usual;
    };
    player.walletManager->SetCurrency(CurrencyType::coins, amount(12'480));
    player.walletManager->SetCurrency(CurrencyType::korudollars, amount(36));
    EnergyManager::instance()->SetOwnedPlayCoins(static_cast<int>(isFull ? 9999 : amount(4)));
    player.model.Change(
        [&](auto& model) { model.energyDrinkCount = isFull ? 9999 : static_cast<float>(amount(2)); });
    LootBoxesBackend& boxes = *LootBoxesBackend::instance();
    boxes.SetProgressBoxProgress(pockets == Pockets::Empty ? 0 : isFull ? 60 : 14);
    if (pockets == Pockets::Empty) {
        boxes.OnFreeBoxGiven();
        return boxes.OnFreeBoxGiven();
    }
    const auto place = [&](LootBoxType type) {
        LootBoxSpace* space = boxes.FirstFreeSpace();
        space->PlaceBoxInSpace(type, LootBoxSubtype::Normal, 0, true, true);
        return space;
    };
    LootBoxSpace* ready = place(LootBoxType::Box3);
    ready->StartOpeningBox();
    ready->HurryUpTime();
    ready->isReadyToOpen();
    place(LootBoxType::Box4)->StartOpeningBox();
    place(LootBoxType::Box2);
    if (isFull) place(LootBoxType::Box4);
    boxes.justOccupiedSpaces.clear();
}

const RegisteredPicture noBoxes("boxes-none", [](Scene&) {
    Fill(Pockets::Empty);
    BoxesDialog::Open();
});
const RegisteredPicture someBoxes("boxes", [](Scene&) {
    Fill(Pockets::Usual);
    BoxesDialog::Open();
});
const RegisteredPicture allBoxes("boxes-full", [](Scene&) {
    Fill(Pockets::Full);
    BoxesDialog::Open();
});
const RegisteredPicture boxDialog("box-dialog", [](Scene&) {
    Fill(Pockets::Usual);
    LootBoxDialog::Show(std::make_shared<SlotDescription>(1));
});
const RegisteredPicture boxStart("box-start", [](Scene&) {
    Fill(Pockets::Usual);
    LootBoxesBackend::instance()->lootSpaces()[1].OpenBox();
    LootBoxDialog::Show(std::make_shared<SlotDescription>(2));
});

Loot MakeLoot(int more) {
    Fill(Pockets::Usual);
    const PoolCueConfig& cues = *PoolCueConfig::instance();
    Loot loot;
    loot.box = LootBoxesDB::instance()->GetBox(LootBoxType::Box3);
    loot.Add(LootElementType::Coins, 40);
    loot.Add(*cues.GetCueForName("House Oak"), 3);
    loot.Add(*cues.GetCueForName("Tideline"), 2);
    loot.Add(*cues.GetCueForName("Nightfall"), 5);
    loot.Add(ChalkDefinitionDB::instance()->chalkDefinitions.front(), 2);
    loot.Add(LootElementType::Cash, 3);
    for (int i = 0; i < more; i++)
        loot.Add(*cues.GetCueForName("Fernway"), 1);
    return loot;
}
void ShowLoot(int drawn, int more) {
    LootShow::Show(MakeLoot(more));
    auto* screen = NavigationManager::instance()->GetObject<UIOpenCardsLootScreen>();
    for (int i = 0; i < drawn; i++)
        screen->Draw();
}
// A finger draws card after card.
Routine TouchTheChest() {
    auto* screen = NavigationManager::instance()->GetObject<OpenCardScreen>();
    for (int i = 0; i < 4; i++) {
        co_await Seconds{i == 0 ? 0.7f : 2.6f};
        screen->OnAreaClick();
    }
}
const RegisteredPicture older("box-older", [](Scene&) {
    OpenCardScreen::Open(MakeLoot(0));
    secondsToMoment = 8.4f;
    RoutineHandle handle;
    Routines::Current().Start(handle, TouchTheChest(), nullptr);
});
const RegisteredPicture closed("box-closed", [](Scene&) { ShowLoot(0, 0); });
const RegisteredPicture opening("box-open", [](Scene&) { ShowLoot(4, 0); });
const RegisteredPicture large("box-large", [](Scene&) { ShowLoot(5, 7); });
const RegisteredPicture emptied("box-emptied", [](Scene&) { ShowLoot(6, 0); });

const RegisteredPicture noEnergy("energy-none", [](Scene&) {
    Fill(Pockets::Empty);
    EnergyDialog::Show("");
});
const RegisteredPicture someEnergy("energy", [](Scene&) {
    Fill(Pockets::Usual);
    EnergyDialog::Show("");
});
const RegisteredPicture freeEnergy("energy-free", [](Scene&) {
    Fill(Pockets::Usual);
    EnergyManager::instance()->BuyFreePlay();
    EnergyDialog::Show("");
});
const RegisteredPicture muchEnergy("energy-full", [](Scene&) {
    Fill(Pockets::Full);
    EnergyDialog::Show("");
});
const RegisteredPicture coins("store", [](Scene&) {
    Fill(Pockets::Usual);
    ShowShopFor({0, CurrencyType::coins});
});

// A device with a store; it stands there for all that is drawn after it.
struct DrawnTill : KoruInAppPurchase {
    bool IsInventoryAvailable() const override { return true; }
    std::string GetFormatedPrice(const std::string& productId) const override {
        const InAppObject* item = InAppPurchase::instance()->GetItemForProductId(productId);
        return item ? Text::Format("${0}.{1:00}", item->cost / 100, item->cost % 100) : "";
    }
};
void OpenTill() {
    static DrawnTill till;
    KoruInAppPurchase::Provide(&till);
}
const RegisteredPicture sold("store-sold", [](Scene&) {
    Fill(Pockets::Usual);
    OpenTill();
    auto& products = InAppPurchase::instance()->products;
    products[1].discountProductId = products[2].productId;
    products[2].bonusTagMessage = "+10 %";
    products.push_back({.name = "Evening",
                        .productId = "e",
                        .getsCoins = 7000,
                        .getsChips = 10,
                        .getsCues = {"Tideline"},
                        .energyDrinks = 2,
                        .cost = 499});
    products.push_back({.name = "Cue", .productId = "c", .getsCues = {"Tideline"}, .cost = 499});
    ShowShopFor({0, CurrencyType::coins});
});
const RegisteredPicture bonus("store-bonus", [](Scene&) {
    Fill(Pockets::Usual);
    OpenTill();
    BonusLayer::Offer(L10N("Rewind Offers, 1 rewind costs 5 (Cash)"), {5, CurrencyType::korudollars}, {});
});
const RegisteredPicture soldWithBoxes("store-boxes", [](Scene&) {
    Fill(Pockets::Usual);
    ShowShopFor({20'000, CurrencyType::coins}, {}, {}, true);
});
const RegisteredPicture paycheck("paycheck", [](Scene&) {
    Fill(Pockets::Usual);
    PaycheckScreen::Show();
});
const RegisteredPicture messageAd("message-ad", [](Scene&) {
    Fill(Pockets::Usual);
    const auto ad = std::make_shared<AdBundle::MessageAd>();
    ad->iconImage = "ball-9";
    ad->screenshotImage = "room-dockside";
    ad->title = "Nine Lanterns";
    ad->subtitle = "Our new game for long evenings";
    ad->message =
        "Light nine lanterns before the tide comes in. No two nights on the harbour wall are alike.";
    MessageAdLayer::Open(ad);
});
const RegisteredPicture offers("offers", [](Scene&) {
    Fill(Pockets::Usual);
    InAppPromotion first{.Id = "night", .RedirectLink = "internal://onlineEventsList", .isTimeLimited = true};
    first.PromotionBundle = {
        .name = "Lantern night", .productId = "night", .getsCoins = 200, .getsDollars = 5, .freeItem = true};
    first.timer.durationHours = 30;
    InAppPromotion second{.Id = "opening"};
    second.PromotionBundle = {.name = "Opening night",
                              .productId = "open",
                              .getsCoins = 10'000,
                              .getsDollars = 60,
                              .getsChips = 10};
    InAppPromotionDB::instance()->promotionList = {first, second};
    PromotionsDialog::OpenPromotionsDialog();
});
const RegisteredPicture oneDrink("energy-one", [](Scene&) {
    Fill(Pockets::Usual);
    NavigationManager::instance()->GetObject<OneDrinkDialog>()->Show({});
});
const RegisteredPicture cash("store-cash", [](Scene&) {
    Fill(Pockets::Full);
    ShowShopFor({0, CurrencyType::korudollars});
});

void ShowCards() {
    Fill(Pockets::Usual);
    NavigationManager::instance()->GetObject<FlipCardScreen>()->Show({.chanceForCue = 2,
                                                                      .chanceForCoins = 1,
                                                                      .chanceForCash = 1,
                                                                      .chanceForNormal = 3,
                                                                      .chanceForRare = 2,
                                                                      .chanceForEpic = 1,
                                                                      .coins = {{{20, 200}, 1}},
                                                                      .cash = {{{1, 5}, 1}},
                                                                      .rows = 2,
                                                                      .columns = 4});
}
const RegisteredPicture cards("flip-cards", [](Scene&) { ShowCards(); });

const RegisteredPicture deck("deck", [](Scene&) {
    Fill(Pockets::Usual);
    DeckCardsDB::instance()->cardDefinitions[0].SetNumOwned(5);
    DeckCardsDB::instance()->cardDefinitions[0].SetInDeck(true);
    DeckMainMenu::Open();
});
const RegisteredPicture deckCard("deck-card", [](Scene&) {
    Fill(Pockets::Usual);
    DeckCardsDB::instance()->cardDefinitions[0].SetNumOwned(5);
    NavigationManager::instance()->GetObject<DeckCardMenu>()->Show(
        DeckCardsDB::instance()->cardDefinitions[0]);
});

const RegisteredPicture chip("chip-slot", [](Scene&) {
    Fill(Pockets::Usual);
    ConsumeChipScreen::Show({});
});
const RegisteredPicture snookerChip("chip-slot-snooker", [](Scene&) {
    Fill(Pockets::Usual);
    MenuSceneController::instance()->SetUpStage(RulesName::SnookerRules, 1, 3);
    ConsumeChipScreen::Show({});
});
const RegisteredPicture noChip("chip-slot-none", [](Scene&) {
    Fill(Pockets::Empty);
    ConsumeChipScreen::Show({});
});

const RegisteredPicture chipOfMany("chip-slot-many", [](Scene&) {
    Fill(Pockets::Full);
    ConsumeChipScreen::Show({});
});
const RegisteredPicture freeChip("chip-slot-free", [](Scene&) {
    Fill(Pockets::Usual);
    EnergyManager::instance()->BuyFreePlay();
    ConsumeChipScreen::Show({});
});
const RegisteredPicture chipInsert("chip-insert", [](Scene&) {
    Fill(Pockets::Usual);
    ChipAnimationScreen::Show({});
});

const RegisteredPicture chipInsertNone("chip-insert-none", [](Scene&) {
    Fill(Pockets::Empty);
    ChipAnimationScreen::Show({});
});

const RegisteredPicture emptyPurse("purse-empty", [](Scene&) {
    Fill(Pockets::Empty);
    PoolPlayerCareerLayer::GoToCareer();
});

const RegisteredPicture prizes("prizes", [](Scene&) {
    Fill(Pockets::Usual);
    LeaderboardsAdapter winnings{ProtoModels::Lead{}};
    const auto add = [&](const char* name, int place, const char* prize, int coins, int cash) {
        auto board = std::make_shared<ProtoModels::Lead::Leaderboard>();
        board->name = name;
        board->player = std::make_shared<ProtoModels::Lead::Leaderboard::Ranking>();
        board->player->leaderboardIndex = place;
        board->winnings = std::make_shared<ProtoModels::Lead::Leaderboard::Prize>();
        board->winnings->name = prize;
        board->winnings->prize_rank = std::min(place, 3);
        board->winnings->prize_coins = coins;
        board->winnings->prize_cash = cash;
        winnings.leaderboards.push_back(
            std::make_shared<LeaderboardsAdapter::SingleNonSegmentedLeaderboard>(board));
    };
    add("World", 12'041, "Top 10%", 500, 0);
    add("Country", 2, "Third Place", 12'000, 25);
    PrizesPopUpLayer::Open(winnings, {});
});

} // namespace
