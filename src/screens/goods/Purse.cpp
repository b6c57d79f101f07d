/*
 * Counts the player's money and energy in the headers, and sends him to the shop when he lacks
 * some. The counters are told of no change: they compare the wallet or the energy manager with
 * what they show, frame by frame. Money that still has to fly in is held back by Expect and let go
 * by Receive, while FlyToPurse finds the counter it flies to. Two small components keep the
 * header's layout in step with which counters are visible.
 */
#include "screens/goods/Purse.h"

#include "economy/EnergyControlConfig.h"
#include "economy/EnergyManager.h"
#include "engine/core/Easing.h"
#include "engine/core/GameClock.h"
#include "engine/core/Operations.h"
#include "engine/widgets/SpriteEmitter.h"
#include "engine/widgets/WidgetCollider.h"
#include "foundation/core/KoruFormat.h"
#include "profile/KoruPlayerSettings.h"
#include "screens/energy/EnergyDialog.h"
#include "ui/animation/TickProgressAnimation.h"
#include "ui/navigation/NavigationManager.h"
#include "ui/tools/UITools.h"
#include "ui/widgets/UIStack.h"

#include <algorithm>
#include <cmath>
#include <limits>

DESCRIBED(BrisaCoinController)
DESCRIBED(TokensWhenOwned)
DESCRIBED(BesidePurse)
DESCRIBED(EnergyCounter)

// None where he has enough.
static L10NString WhatIsMissing(const SingleCurrencyPrice& price) {
    // With a cost of 500 and 380 in the wallet, 120 are missing. A cost of 0, as the plus of a
    // counter sends it, gives no headline.
    const int64_t missing =
        price.cost - KoruPlayerSettings::instance()->walletManager->CurrencyCount(price.currency);
    // A currency without a symbol here gets an empty headline, however much is missing.
    const char* symbol = price.currency == CurrencyType::coins         ? "(Coin)"
                         : price.currency == CurrencyType::korudollars ? "(Cash)"
                                                                       : "";
    return price.cost > 0 && missing > 0 && *symbol
               ? Loc::Format("You need {0} more", KoruFormat::FormatPriceLong(missing) + " " + symbol)
               : L10NString();
}

static void OpenShop(CurrencyType currency, const std::function<L10NString()>& headline,
                     std::function<void()> onComplete, std::function<Subject()> purpose, bool canShowBox) {
    auto* shop = NavigationManager::instance()->GetObject<CurrencyShop>();
    if (!shop) return;
    // These are set before Show, so the shop has them when it opens. It also keeps the headline as
    // a function and can ask for it again after a purchase, when less is missing.
    shop->purpose = std::move(purpose);
    shop->headline = headline;
    shop->canShowBox = canShowBox;
    shop->Show(currency, headline(), std::move(onComplete));
}

void ShowShopFor(const SingleCurrencyPrice& price, std::function<void()> onComplete,
                 std::function<Subject()> purpose, bool canShowBox) {
    OpenShop(
        price.currency, [price] { return WhatIsMissing(price); }, std::move(onComplete), std::move(purpose),
        canShowBox);
}

void ShowShopToBuy(const SingleCurrencyPrice& price, std::function<void()> buy,
                   std::function<Subject()> purpose, bool canShowBox) {
    // Asks the wallet at each call, so the text turns from what is missing to the price as soon as
    // there is enough.
    const auto headline = [price] {
        const L10NString missing = WhatIsMissing(price);
        return missing ? missing : Loc::Format("Go back to pay {0}", price.ToPriceString());
    };
    // Runs when the shop is done, which doesn't mean that he bought something. The price is
    // therefore checked again, and without enough money nothing happens.
    const auto buyIfPossible = [price, buy = std::move(buy)] {
        if (price.isPlayerAbleToBuy()) buy();
    };
    OpenShop(price.currency, headline, buyIfPossible, std::move(purpose), canShowBox);
}

void FlyToPurse(const Ref<SpriteEmitter>& money, CurrencyType currency) {
    if (!money) return;
    // Plays once for each active counter of this currency, so two on show both get a flight. With
    // none on show nothing flies.
    for (const BrisaCoinController* counter : money->GetScene().FindAll<BrisaCoinController>())
        if (counter->IsActive() && counter->currency == currency)
            money->Play(counter->GetTransform().Position());
}

// ---- Money ----

std::string BrisaCoinController::Text(int64_t amount) {
    // 9,999,999 still takes the long form; 10,000,000 is the first amount to be shortened.
    return amount < 10'000'000
               ? KoruFormat::FormatPriceLong(amount)
               : KoruFormat::FormatWinnings(amount, 10'000'000, std::numeric_limits<int64_t>::max());
}

void BrisaCoinController::ListOperations(OperationList& list) {
    list.Add("OnClickToAddCoins", &BrisaCoinController::OnClickToAddCoins);
}

void BrisaCoinController::OnClickToAddCoins() { ShowShopFor({0, currency}); }

void BrisaCoinController::SetCanAdd(bool canAdd) const {
    UITools::SetActive(plus, canAdd);
    // The collider goes with the plus, or a tap on the counter would still lead to the shop.
    UITools::SetEnabled(Ref<Component>(Get<WidgetCollider>()), canAdd);
}

int64_t BrisaCoinController::Present() const {
    // With 1500 in the wallet and 500 expected, 1000 is shown. Receive(200) makes it 1200, and the
    // next frame starts to count up to that.
    return KoruPlayerSettings::instance()->walletManager->CurrencyCount(currency) - expected;
}

void BrisaCoinController::Expect(int64_t amount) {
    // Replaces what was expected before, it doesn't add to it. OnEnabled then sets the lower
    // number at once, where OnFrame would count down to it.
    expected = amount;
    OnEnabled();
}

void BrisaCoinController::OnEnabled() {
    from = to = Present();
    counted = 1;
    UITools::ChangeText(coins, Text(to));
}

void BrisaCoinController::OnFrame(float) {
    const NavigationManager* screens = NavigationManager::instance();
    // Leaves before `to` is touched, so a change made while muted isn't lost: it is noticed and
    // counted once the mute ends.
    if (screens && screens->muteUIChangesToCurrency) return;
    const auto shown = [this] {
        return from + std::llround(static_cast<double>(to - from) * Ease(Easing::CubicOut, 0, 1, counted));
    };
    if (const int64_t now = Present(); now != to) {
        // Must come before `to` and `counted` change, as shown() is worked out from both. If 700
        // is on show on the way from 0 to 800 when the wallet reaches 1000, the new count runs
        // from 700 and doesn't jump.
        from = shown();
        to = now;
        counted = 0;
    }
    if (counted >= 1) return;
    // A count takes 0.8 seconds of real time, whatever the amount. Its last step writes `to`
    // itself, not a rounded value.
    counted = std::min(1.0f, counted + GameClock::Current().RealDelta() / 0.8f);
    UITools::ChangeText(coins, Text(counted < 1 ? shown() : to));
}

void TokensWhenOwned::OnFrame(float) {
    if (!purse || !tokens) return;
    const bool hasAny =
        KoruPlayerSettings::instance()->walletManager->CurrencyCount(CurrencyType::diamonds) > 0;
    auto& expendable = purse->expendable; // the purse shows and hides those
    const auto listed = std::ranges::find(expendable, tokens);
    // Goes on only when the list and the wallet disagree, so the list is changed once for each
    // change and not with each frame.
    if (hasAny == (listed != expendable.end())) return;
    if (hasAny) {
        expendable.insert(expendable.begin(), tokens);
    } else {
        expendable.erase(listed);
        // Once off the list the purse no longer hides it, so that is done here.
        UITools::SetActive(Ref<Component>(tokens.Get()), false);
    }
}

void BesidePurse::OnFrame(float) {
    if (!row) return;
    // Searches the scene only while it has no purse or the one it has is out of sight. The purse
    // is the parent of an active coin counter, so a change of screen is followed by itself.
    if (!purse || !purse->IsActive())
        for (const BrisaCoinController* coins : GetScene().FindAll<BrisaCoinController>())
            if (coins->currency == CurrencyType::coins && coins->Owner().Parent()->IsActive())
                purse = coins->Owner().Parent();
    if (!purse) return;
    const auto& counters = purse->Children();
    // Children that are switched off are passed over, so the row reaches further when the player
    // has fewer counters.
    const auto first = std::ranges::find_if(counters, [](const auto& each) { return each->IsActiveSelf(); });
    if (first != counters.end()) row->rightAnchor = {first->get(), 0, -16};
}

// ---- Chips ----

void EnergyCounter::ListOperations(OperationList& list) {
    list.Add("OnClickAddEnergy", &EnergyCounter::OnClickAddEnergy);
}

void EnergyCounter::OnClickAddEnergy() { EnergyDialog::Show(""); }

void EnergyCounter::Refresh() {
    const EnergyManager& energy = *EnergyManager::instance();
    // In points, as every price is told.
    const float value = energy.GetCurrentEnergyValue();
    // Less than one whole point can't be spent, so 0.9 still counts as waiting. Free energy never
    // waits.
    const bool isWaiting = !energy.isFreeEnergy() && value < 1;
    UITools::SetActive(coinTick, isWaiting);
    UITools::SetColor(coin, isWaiting ? Color{0.35f, 0.35f, 0.35f, 1} : Color{});
    if (energy.isFreeEnergy()) return Loc::ChangeText(amountDisplayLabel, L10N("infinite").ToTitle());
    // At 0.25 points and 600 seconds a point, 0.75 * 600 = 450 seconds are left, shown as 7:30.
    // Rounding up keeps 0:00 away while a part of a second remains.
    const float left =
        (1 - value) * static_cast<float>(EnergyControlConfig::instance()->secondsToRefreshPoint);
    const int seconds = static_cast<int>(std::ceil(left));
    UITools::ChangeText(amountDisplayLabel, isWaiting ? Text::Format("{0}:{1:00}", seconds / 60, seconds % 60)
                                                      : std::to_string(static_cast<int>(value)));
}
