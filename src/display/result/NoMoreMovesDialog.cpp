#include "display/result/NoMoreMovesDialog.h"

#include "engine/core/Operations.h"
#include "profile/KoruPlayerSettings.h"
#include "ui/navigation/CurrencyShop.h"
#include "ui/navigation/NavigationManager.h"
#include "ui/tools/UITools.h"

#include <utility>

DESCRIBED(NoMoreMovesDialog)

void NoMoreMovesDialog::ListOperations(OperationList& list) {
    list.Add("Callback_OnClose", &NoMoreMovesDialog::Callback_OnClose);
    list.Add("Callback_OnPlayOn", &NoMoreMovesDialog::Callback_OnPlayOn);
}

void NoMoreMovesDialog::Show(Settings newSettings) {
    reset.Reset();
    settings = std::move(newSettings);
    isOpen = true;
    offer++;
    Owner().SetActive(true);
    Init();
}

void NoMoreMovesDialog::Init() {
    const SingleCurrencyPrice& price = settings.price;
    UITools::ChangeText(numMovesToBuyLabel, Text::Format("+{0} MOVES", settings.movesToBuy));
    UITools::ChangeText(buttonLabel, price.isFree() ? "Play On! (Free)"
                                                    : Text::Format("Play On {0}", price.ToPriceString()));
    UITools::PlayAnimation(inAnimation);
    UITools::SetActive(arrowContainer, price.isFree() || price.isPlayerAbleToBuy());
}

void NoMoreMovesDialog::Hide() {
    isOpen = false;
    Owner().SetActive(false);
}

void NoMoreMovesDialog::Callback_OnClose() { Complete(false); }

void NoMoreMovesDialog::Callback_OnPlayOn() {
    if (!isOpen || BuyAndComplete()) return;
    auto* shop = NavigationManager::instance()->GetObject<CurrencyShop>();
    if (!shop) return;
    // The shop reports every purchase and its closing: whatever comes after the answer is too late.
    const auto title = Loc::Format(L10N("More moves costs {0}"), settings.price.ToPriceString());
    shop->Show(settings.price.currency, title, [self = Ref<NoMoreMovesDialog>(this), asked = offer] {
        if (self && self->isOpen && self->offer == asked) self->TryToBuyAgain();
    });
}

void NoMoreMovesDialog::TryToBuyAgain() {
    Owner().SetActive(true);
    if (!BuyAndComplete()) Init();
}

bool NoMoreMovesDialog::BuyAndComplete() {
    if (!settings.price.isPlayerAbleToBuy()) return false;
    KoruPlayerSettings::instance()->walletManager->BuyItem(settings.price);
    Complete(true);
    return true;
}

void NoMoreMovesDialog::Complete(bool playsOn) {
    Completion<bool> answer = std::move(settings.onCompleteDelegate);
    Hide();
    answer(playsOn);
}
