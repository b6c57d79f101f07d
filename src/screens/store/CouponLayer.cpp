/*
 * Redeems a typed coupon code by asking a web service and adds the money to the wallet.
 * RedeemCoupon starts DoRedeem, which takes the currency from the code's prefix, sends the rest
 * and reads the reply as a word or an amount. While inRequest is set no second request starts and
 * OnDone refuses to close the layer. The status label tells the player how it went.
 */
#include "screens/store/CouponLayer.h"

#include "engine/core/GameClock.h"
#include "engine/core/Operations.h"
#include "engine/text/Casing.h"
#include "engine/text/Codes.h"
#include "engine/text/Numbers.h"
#include "engine/widgets/TextField.h"
#include "foundation/core/KoruSupportMenu.h"
#include "foundation/requests/HttpTransport.h"
#include "profile/KoruPlayerSettings.h"
#include "profile/WalletManager.h"
#include "ui/navigation/BrisaDialog.h"
#include "ui/navigation/NavigationManager.h"
#include "ui/tools/SettingsUI.h"
#include "ui/tools/UITools.h"

DESCRIBED(CouponLayer)

namespace {

// "kc..." is for cash, "di..." for tokens, all others are for coins and go to the service as they are.
CurrencyType TakeCurrency(std::string& code) {
    // A prefix counts only in a code of more than six characters: "kc12345" gives korudollars and
    // leaves "12345", while "kc1234" stays whole and counts as coins. Case matters too.
    const auto begins = [&](const char* with) { return code.size() > 6 && code.starts_with(with); };
    const CurrencyType currency = begins("kc")   ? CurrencyType::korudollars
                                  : begins("di") ? CurrencyType::diamonds
                                                 : CurrencyType::coins;
    if (currency != CurrencyType::coins) code.erase(0, 2);
    return currency;
}

} // namespace

bool CouponLayer::IsThereAService() {
    const auto* layer = NavigationManager::instance()->GetObject<CouponLayer>();
    return layer && !layer->couponUrl.empty();
}

void CouponLayer::Open() { NavigationManager::OpenModal<CouponLayer>(); }

void CouponLayer::ListOperations(OperationList& list) {
    list.Add("RedeemCoupon", &CouponLayer::RedeemCoupon);
    list.Add("OnDone", &CouponLayer::OnDone);
}

void CouponLayer::OnEnabled() {
    UITools::ClearText(statusLabel);
    inRequest = false;
}

void CouponLayer::OnDone() {
    if (!inRequest) return NavigationManager::instance()->Pop();
    BrisaDialog::instance()->Tell(L10N("in request").ToTitle(),
                                  L10N("Please wait till the coupon is checked"));
}

void CouponLayer::RedeemCoupon() {
    Loc::ChangeText(statusLabel, L10N("checking coupon...").ToSentence());
    // The text is passed by value, so typing on during the request does not change the code being
    // checked.
    if (!inRequest && input) Start(DoRedeem(input->Value()));
}

Routine CouponLayer::DoRedeem(std::string code) {
    inRequest = true;
    const CurrencyType currency = TakeCurrency(code);
    const auto& network = *HttpTransport::current;
    if (!KoruSupportMenu::instance()->isNetworkConnected()) // it is tried all the same
        Loc::ChangeText(statusLabel,
                        L10N("No internet connection, please check your internet connection and try again"));
    // ts is appended with &, so couponUrl must already hold the ? and end where the code belongs.
    // Encoding keeps an & or # in the code from cutting it short.
    const std::string url =
        couponUrl + PercentEncode(code) + "&ts=" + std::to_string(GameClock::Current().LocalNow());
    const auto transfer = network ? network->Begin(HttpQuery::Get(url)) : nullptr;
    // A missing transfer counts as answered, or the routine would wait forever.
    const Until isAnswered{[transfer] { return !transfer || transfer->isDone; }};
    co_await isAnswered;
    // A failed transfer becomes an empty answer, which ends as amount 0 in the error branch.
    // Trimming lets "no" match in spite of a trailing line break.
    const std::string answer(Text::Trimmed(transfer && transfer->error.empty() ? transfer->Text() : ""));
    const int amount = Text::ToInt(answer).value_or(0);
    if (answer == "redeemed") {
        Loc::ChangeText(statusLabel, L10N("coupon already redeemed").ToSentence());
    } else if (answer == "no") {
        Loc::ChangeText(statusLabel, L10N("Wrong coupon code, please check and try again"));
    } else if (amount < 1) { // nothing that a service of ours says
        Loc::ChangeText(
            statusLabel,
            L10N("Error with the request, please check your internet connection or try again later"));
    } else {
        KoruPlayerSettings::instance()->walletManager->AddCurrency(currency, amount);
        const std::string money = SettingsUI::instance()->GetString(std::string(EnumText(currency)));
        Loc::ChangeText(statusLabel, Loc::Format("Coupon redeemed, added {0} {1}", amount, money));
    }
    inRequest = false;
}
