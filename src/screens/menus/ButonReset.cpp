#include "screens/menus/ButonReset.h"

#include "boxes/LootBoxesBackend.h"
#include "career/PlayerCareer.h"
#include "cues/PoolCueConfig.h"
#include "economy/CollectableItemsManager.h"
#include "engine/core/Operations.h"
#include "multiplayer/MultiplayerRooms.h"
#include "profile/KoruPlayerSettings.h"
#include "profile/PoolRateCallerSettings.h"
#include "profile/RateSettings.h"
#include "screens/cues/CueOfferScreen.h"
#include "screens/menus/InitialGameFlow.h"
#include "ui/navigation/BrisaDialog.h"
#include "ui/navigation/NavigationManager.h"

DESCRIBED(ButonReset)

namespace {

void AskThen(const char* title, const char* text, const char* yes, std::function<void()> reset) {
    BrisaDialog::instance()->ShowYesNo(L10N(title).ToTitle(), L10N(text), L10N(yes).ToTitle(),
                                       L10N("cancel").ToTitle(), [reset = std::move(reset)](bool isYes) {
                                           if (isYes) reset();
                                           NavigationManager::instance()->Pop();
                                       });
}

void EmptyWallet() {
    for (const CurrencyType type : {CurrencyType::coins, CurrencyType::korudollars, CurrencyType::diamonds})
        KoruPlayerSettings::instance()->walletManager->SetCurrency(type, 0);
}

// Offers of sponsors for cues that are gone would stay until their time is over.
void ForgetSponsorships() {
    KoruPlayerSettings& player = *KoruPlayerSettings::instance();
    for (const auto& room : player.roomDataBackend().rooms)
        if (room->roomSponsorship)
            player.model.Change(*room->roomSponsorship, [](auto& offers) {
                offers.sponsorships = emptyList;
                offers.timeOfLastUpdate = 0;
                offers.currentUpdateIteration = 0;
            });
}

void ForgetCues() {
    KoruPlayerSettings::instance()->ClearSelectedCues();
    CollectableItemsManager::instance()->Clear();
    ForgetSponsorships();
    auto& cues = PoolCueConfig::instance()->cueDefinitions;
    if (!cues.empty()) cues.front().Use();
}

void ForgetWinRatios() {
    KoruPlayerSettings& player = *KoruPlayerSettings::instance();
    for (const RoomInfo& room : MultiplayerRooms::Active().rooms) {
        if (!room.isOffline) continue;
        player.model.Change(player.GetOrCreateDataBackendForRoom(static_cast<int>(room.room)),
                            [](auto& played) { played.timesPlayed = played.wonGames = 0; });
    }
}

void ForgetRatings() {
    RateSettings::instance()->Reset();
    PoolRateCallerSettings::instance()->Reset();
}

void ForgetEverything() {
    ForgetCues();
    PlayerCareer::instance()->Reset();
    EmptyWallet();
    LootBoxesBackend::instance()->ResetProgressBox();
    ForgetRatings();
    KoruPlayerSettings::instance()->ResetEverything();
}

} // namespace

void ButonReset::ListOperations(OperationList& list) {
    list.Add("ResetCareer", &ButonReset::ResetCareer);
    list.Add("ResetCues", &ButonReset::ResetCues);
    list.Add("ResetEconomy", &ButonReset::ResetEconomy);
    list.Add("ResetWinBox", &ButonReset::ResetWinBox);
    list.Add("ResetWinRatios", &ButonReset::ResetWinRatios);
    list.Add("ResetEverything", &ButonReset::ResetEverything);
    list.Add("ResetRateData", &ButonReset::ResetRateData);
    list.Add("ResetCities", &ButonReset::ResetCities);
    list.Add("BeginLesson", &ButonReset::BeginLesson);
    list.Add("ShowCueOffer", &ButonReset::ShowCueOffer);
}

void ButonReset::ResetCareer() {
    AskThen("reset career", "This will delete all career progress?", "reset",
            [] { PlayerCareer::instance()->Reset(); });
}

void ButonReset::ResetCues() {
    AskThen("reset cues", "This will delete all cues you own?", "delete", ForgetCues);
}

void ButonReset::ResetEconomy() {
    AskThen("reset economy", "This will empty your wallet?", "empty", EmptyWallet);
}

void ButonReset::ResetWinBox() {
    AskThen("reset win box", "This will reset your win box progress?", "reset",
            [] { LootBoxesBackend::instance()->ResetProgressBox(); });
}

void ButonReset::ResetWinRatios() {
    AskThen("reset win ratios", "This will reset your win ratios for offline rooms?", "reset ratios?",
            ForgetWinRatios);
}

void ButonReset::ResetEverything() {
    AskThen("reset everything", "This will all progress you made?", "restart everything?", ForgetEverything);
}

void ButonReset::ResetCities() {
    AskThen("reset cities", "All their players will have to be beaten again?", "reset",
            [] { KoruPlayerSettings::instance()->ResetCityData(); });
}

void ButonReset::ResetRateData() { ForgetRatings(); }

void ButonReset::BeginLesson() {
    if (auto* flow = NavigationManager::instance()->GetObject<InitialGameFlow>()) flow->Restart();
}

void ButonReset::ShowCueOffer() { CueOfferScreen::Open(); }
