// The collection of cues, of a player who has some.

#include "cues/ChalkDefinitionDB.h"
#include "cues/PoolCueConfig.h"
#include "engine/data/SceneTemplate.h"
#include "multiplayer/MultiplayerRooms.h"
#include "pictures/Pictures.h"
#include "profile/KoruPlayerSettings.h"
#include "profile/WalletManager.h"
#include "screens/boxes/LootTestScreen.h"
#include "screens/cues/ChalkBuyDialog.h"
#include "screens/cues/ChangeCueConfigScreen.h"
#include "screens/cues/ConfigureCueScreen.h"
#include "screens/cues/ConnectedCardsDisplay.h"
#include "screens/cues/CueBoughtScreen.h"
#include "screens/cues/CueOfferScreen.h"
#include "screens/cues/CueShopScrollingScreen.h"
#include "screens/cues/CueShops.h"
#include "screens/cues/PoolCueDetails.h"
#include "screens/cues/SelectCueBeforeMatchScreenSimple.h"
#include "screens/cues/SelectCueGameScreen.h"
#include "screens/cues/UpgradeCardDialog.h"
#include "screens/store/CouponLayer.h"
#include "ui/navigation/NavigationManager.h"

#include <algorithm>

namespace {

// Nearly all pictures below start here, because it loads the scene and sets the wallet and the
// cues. The list is static and refilled by each call, so a reference from an earlier call shows
// the newer contents; copy it to keep it.
const PoolCueConfig::Cues& OwnCues(int owned) {
    Scenes::Load("Main");
    KoruPlayerSettings::instance()->walletManager->SetCurrency(CurrencyType::coins, 12'480);
    static PoolCueConfig::Cues cues;
    cues = PoolCueConfig::instance()->collectableCuesNoHidden();
    for (size_t i = 0; i < cues.size(); i++) {
        // A number beyond the end of the list, such as 99, simply owns every cue when there are
        // fewer than that.
        if (static_cast<int>(i) < owned) cues[i]->OwnWithoutSpending();
        // Cards go to cues that are not owned too, in the pattern 0, 1, 2, 3, 0 and so on. With
        // owned at 0 no cue gets a card.
        if (owned > 0) cues[i]->AddCardsToCollection(static_cast<int>(i % 4), false);
    }
    // The layers that the scene brought along are cleared, so that the caller opens its own screen
    // on an empty stack.
    NavigationManager::instance()->ClearAllLayers(false);
    return cues;
}

void ShowCues(int owned) {
    // With 9 owned the screen opens at index 3, which is an owned cue; with 0 it opens at the
    // first, which is not.
    CueShopScrollingScreen::Open(OwnCues(owned)[static_cast<size_t>(owned > 3 ? 3 : 0)]);
}

const RegisteredPicture some("cues-some", [](Scene&) { ShowCues(9); });
const RegisteredPicture first("cues-first", [](Scene&) { ShowCues(0); });
const RegisteredPicture all("cues-all", [](Scene&) { ShowCues(99); });
const RegisteredPicture collected("cues-collected", [](Scene&) {
    // Index 17 lies past the nine owned cues. It has 17 % 4 = 1 card already and gets two more
    // here, which makes three.
    const PoolCueDefinition& cue = *OwnCues(9)[17];
    cue.AddCardsToCollection(2, false);
    CueShopScrollingScreen::Open(&cue);
});
const RegisteredPicture today("cues-today", [](Scene&) {
    OwnCues(9);
    CueShopScrollingScreen::Open(CueShopScrollingScreen::CuesPool::Today, nullptr);
});
const RegisteredPicture details("cue-details", [](Scene&) { PoolCueDetails::Open(OwnCues(9)[3]); });
// Unlike index 3 above, index 17 is not among the nine owned cues, so the same screen shows a cue
// still to be won.
const RegisteredPicture locked("cue-details-case", [](Scene&) { PoolCueDetails::Open(OwnCues(9)[17]); });
const RegisteredPicture upgrade("cue-upgraded", [](Scene&) {
    // OwnCues has given this cue 3 % 4 = 3 cards. The upgrade comes before the dialog, which is
    // handed the same cue and so finds it upgraded.
    const PoolCueDefinition& cue = *OwnCues(9)[3];
    cue.Upgrade();
    UpgradeCardDialog::Show(cue);
});
const RegisteredPicture bought("cue-bought", [](Scene&) {
    CueBoughtScreen::Show(*OwnCues(9)[5], CueBoughtScreen::News::Bought);
});

// Sets up cues and chalk, then opens the choice of a cue for the first room, so there must be at
// least one room.
void ChooseForRoom(int owned, int chalk) {
    OwnCues(owned);
    int count = chalk;
    // Up to 99 the stock counts down from one below chalk: 6 gives 5, 4, 3, 2, 1, 0 and then stays
    // at 0. Above 99 each chalk gets the full number.
    for (const ChalkDefinition& each : ChalkDefinitionDB::instance()->chalkDefinitions)
        each.SetNumOwned(count = chalk > 99 ? chalk : std::max(0, count - 1));
    SelectCueBeforeMatchScreenSimple::Show(MultiplayerRooms::Active().rooms.front());
}
const RegisteredPicture choice("cue-choice", [](Scene&) { ChooseForRoom(9, 6); });
// Everything that can befall a cue, at once.
const RegisteredPicture someWait("cue-choice-waiting", [](Scene&) {
    // Nothing is owned and no cards are given, so the states below start from a clean slate. The
    // indices that follow refer to cueDefinitions and not to the list that OwnCues returns, whose
    // order and length may differ.
    OwnCues(0);
    PoolCueConfig& catalogue = *PoolCueConfig::instance();
    auto& cues = catalogue.cueDefinitions;
    for (const size_t i : {1, 2, 3, 6, 7})
        cues[i].AddCardsToCollection(5, false);
    // Cue 1 is given 37 games, while cues 2 and 3 are put exactly at their own break threshold.
    for (const size_t i : {1, 2, 3})
        cues[i].Change([games = i == 1 ? 37 : cues[i].cueBreakThreshold()](auto& item) {
            item.numOfGamesSinceLastRepair = games;
        });
    // Cues 2 and 3 have both reached the threshold, but they part here: 3 is left waiting with a
    // price as its kind of repair, and 2 has its repair started now.
    cues[3].repairType = CueRepairType::PayPrice;
    cues[2].StartRepairing(TimeProvider::Utc());
    // Cue 4 was given no cards above. Its borrowing condition is emptied before Use is called on
    // it.
    cues[4].borrowDescription._lockCondition = {};
    cues[4].Use();
    cues[6].Upgrade();
    cues[6].upgradeableParams[0].timeToUpgradeHours = 1;
    // 4000 seconds are 1 hour, 6 minutes and 40 seconds, so the time left has hours as well as
    // minutes.
    cues[7]._secondsToArrive = 4000;
    cues[7].Change([](auto& item) { item.needsToArrive = true; });
    SelectCueBeforeMatchScreenSimple::Show(MultiplayerRooms::Active().rooms.front());
});
const RegisteredPicture noChoice("cue-choice-none", [](Scene&) { ChooseForRoom(0, 0); });
// 12'345 is above 99, so every chalk gets that same large number instead of a falling row.
const RegisteredPicture muchChoice("cue-choice-full", [](Scene&) { ChooseForRoom(99, 12'345); });
const RegisteredPicture inMatch("cue-switch", [](Scene&) {
    // Taken by value, so this list stays as it is even if OwnCues is called again. Index 2 is
    // among the five owned.
    const auto cues = OwnCues(5);
    SelectCueGameScreen::Open(PoolCueConfig::instance()->GetSinglePlayerCues(), cues[2], {});
});
const RegisteredPicture configure("cue-configure", [](Scene&) {
    OwnCues(5);
    ConfigureCueScreen::Open();
});
const RegisteredPicture boxesToTry("boxes-to-try", [](Scene&) {
    OwnCues(5);
    LootTestScreen::Open();
});
// A catalogue whose cues are put together.
const RegisteredPicture parts("cue-parts", [](Scene&) {
    OwnCues(5);
    PoolCueConfig& catalogue = *PoolCueConfig::instance();
    // The three fractions add up to 1; keep that in mind when adding a part.
    catalogue.partsConfig.parts = {{ItemType::Cue, 0, 0, 0.6f, "Cue"},
                                   {ItemType::CueTip, 0, 1, 0.2f, "Tip"},
                                   {ItemType::CueFerrel, 1, 0, 0.2f, "Ferrule"}};
    // Both connections start at the cue and lead to a type that is in the parts list above.
    catalogue.synergyConfig.connections = {
        {ItemType::Cue, ItemType::CueTip, 0.1f, 10, {CuProperty::Spin}},
        {ItemType::Cue, ItemType::CueFerrel, 0.1f, 10, {CuProperty::Power}}};
    // A copy, so turning it into a tip leaves the cue at index 1 of the catalogue unchanged.
    PoolCueDefinition tip = catalogue.cueDefinitions[1];
    tip.itemType = ItemType::CueTip;
    tip.cueName = "Soft tip";
    tip.synergy1 = 1;
    tip.isDefaultCue = true;
    catalogue.cueParts = {tip};
    // The assignment above copied the tip into the list, so Init has to be called on that element
    // and not on the local variable. The 0 matches its place there.
    catalogue.cueParts[0].Init(catalogue, 0);
    ConnectedCardsDisplay::Open();
});
const RegisteredPicture makers("cue-shop-makers", [](Scene&) {
    OwnCues(3);
    PoolShopManufacturer::Open();
});
const RegisteredPicture looked("cue-shop-look", [](Scene&) {
    const PoolCueDefinition& cue = *OwnCues(3)[5];
    PoolShopManufacturer::Open();
    // The shop is opened first and then fetched to be turned to the cue. Index 5 is not among the
    // three owned.
    NavigationManager::instance()->GetObject<PoolShopManufacturer>()->LookAt(cue);
});
const RegisteredPicture ownCues("cue-shop-own", [](Scene&) {
    OwnCues(9);
    // Here the request is made before the shop opens, the other way round from the picture above.
    NavigationManager::instance()->GetObject<PoolShopManufacturer>()->ShowCueInMyCollection(nullptr);
    PoolShopManufacturer::Open();
});
const RegisteredPicture groups("cue-shop-groups", [](Scene&) {
    OwnCues(3);
    // The flag is set on the definitions before the shop opens, so it is there when the shop first
    // reads them.
    for (PoolCueDefinition& cue : PoolCueConfig::instance()->cueDefinitions)
        cue.displayedInOriginalShop = true;
    PoolCueShop::Open();
});
const RegisteredPicture cardShop("cue-shop-cards", [](Scene&) {
    OwnCues(3);
    CardCueShop::Open();
});
const RegisteredPicture arrived("cue-shop-arrived", [](Scene&) {
    OwnCues(3);
    PoolCueConfig& catalogue = *PoolCueConfig::instance();
    // The locked state is saved while the star conditions still hold. Saved after the loops, it
    // would already contain the unlocked cues, and nothing would count as new.
    catalogue.SaveLockedState();
    for (auto& section : catalogue.cueManufacturers[1].sections)
        section.lockCondition.numStarsToUnlock = 0;
    for (PoolCueDefinition& cue : catalogue.cueDefinitions)
        if (cue.season() == 1) cue.lockCondition.numStarsToUnlock = 0;
    CuesArrivedDialog::Open();
});
const RegisteredPicture offer("cue-offer", [](Scene&) {
    OwnCues(0);
    CueOfferScreen::Open();
});
const RegisteredPicture workshop("cue-workshop", [](Scene&) {
    OwnCues(3);
    ChangeCueConfigScreen::Open();
});
const RegisteredPicture forSale("cues-workshop", [](Scene&) {
    OwnCues(3);
    PoolCueConfig::ChangeConfigPathToLoad("cues/Workshop");
    // The instance is fetched again after the path has changed, and no cue from OwnCues is used
    // beyond that point.
    CueShopScrollingScreen::Open(PoolCueConfig::instance()->GetCueForName("Ember"));
});
const RegisteredPicture tips("cue-tips", [](Scene&) {
    OwnCues(3);
    PoolCueConfig::ChangeConfigPathToLoad("cues/Workshop");
    CueShopScrollingScreen::OpenParts(ItemType::CueTip);
});
const RegisteredPicture coupon("coupon", [](Scene&) {
    OwnCues(5);
    CouponLayer::Open();
});
const RegisteredPicture chalkShop("chalk-shop", [](Scene&) {
    // A chalk of 3 leaves stocks of 2, 1 and then 0, and the buying dialog opens after the choice
    // of cue.
    ChooseForRoom(9, 3);
    ChalkBuyDialog::Open({});
});

} // namespace
