#include "screens/cues/CueOfferScreen.h"

#include "base/Log.h"
#include "base/Random.h"
#include "cues/PoolCueConfig.h"
#include "screens/cues/CuePanel.h"
#include "screens/goods/Purse.h"
#include "table/MenuSceneController.h"
#include "ui/navigation/NavigationManager.h"

#include <algorithm>

DESCRIBED(CueOfferScreen)

namespace {

std::optional<TimeLimitedCue> AnyOffer() {
    auto places = PoolCueConfig::instance()->timeLimitedCues.availableCuesWithAvailablePremiumNoHidden();
    std::erase_if(places, [](const TimeLimitedCue& place) {
        return !place.cue() || place.cue()->isOwned() || !place.isCardsLeft();
    });
    if (places.empty()) return {};
    return places[static_cast<size_t>(Chance::Looks().Range(0, static_cast<int>(places.size())))];
}

Routine DoLeave() {
    co_await EndOfFrame{}; // it has just come
    NavigationManager::instance()->Pop();
}

} // namespace

void CueOfferScreen::Open(std::optional<TimeLimitedCue> offer) {
    auto* screen = NavigationManager::instance()->GetObject<CueOfferScreen>();
    if (!screen) return;
    screen->offer = std::move(offer);
    NavigationManager::instance()->Push(screen, true);
}

void CueOfferScreen::OnCreated() {
    panel->place = "BuyCueCardScreen";
    panel->ownAction = [this](const PoolCueDefinition&) -> std::optional<CueAction> {
        if (!offer) return {};
        return CueAction{L10N("Buy a card"), offer->price(), [this] {
                             const TimeLimitedCue place = *offer;
                             if (place.price().isPlayerAbleToBuy())
                                 Buy(place);
                             else
                                 ShowShopToBuy(place.price(), [self = Ref(this), place] {
                                     if (self) self->Buy(place);
                                 });
                             return true;
                         }};
    };
}

void CueOfferScreen::OnEnabled() {
    MenuSceneController::ShowEmptyTable();
    ShowOffer();
}

void CueOfferScreen::ShowOffer() {
    if (!offer || !offer->cue()) offer = AnyOffer(); // the shop of the day may have changed
    shown = offer ? offer->cue() : nullptr;
    if (shown) return panel->Show(*shown);
    Log::Info("All Available Cues are owned");
    Start(DoLeave());
}

// After midnight the place holds another cue, which is shown before anybody pays for it.
void CueOfferScreen::Buy(const TimeLimitedCue& place) {
    if (place.cue() != shown) return ShowOffer();
    if (place.Buy()) NavigationManager::instance()->Pop();
}
