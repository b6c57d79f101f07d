/*
 * Leads the player to a timed free gift and pays it out. The button component counts down to the
 * gift and opens PaycheckScreen once it is due; the screen collects it from the wallet, lets the
 * money fly and closes itself. Both use the same wallet, and take the amount they show from
 * ConfigBase.
 */
#include "screens/store/Paycheck.h"

#include "economy/SingleCurrencyPrice.h"
#include "engine/core/Operations.h"
#include "engine/widgets/SpriteEmitter.h"
#include "foundation/core/ConfigBase.h"
#include "foundation/core/KoruFormat.h"
#include "profile/KoruPlayerSettings.h"
#include "screens/goods/Purse.h"
#include "table/MenuSceneController.h"
#include "ui/animation/UIAnimTools.h"
#include "ui/navigation/BrisaDialog.h"
#include "ui/navigation/NavigationManager.h"
#include "ui/tools/UISounds.h"
#include "ui/tools/UITools.h"

DESCRIBED(DayJobFreeCoinsButton)
DESCRIBED(PaycheckScreen)

namespace {

WalletManager& PaidInto() { return *KoruPlayerSettings::instance()->walletManager; }

std::string PayText() {
    const ConfigBase& config = *ConfigBase::instance();
    return SingleCurrencyPrice{config.freeCoins, config.freeCoinsCurrencyType}.ToPriceString();
}

} // namespace

// ---- The way there ----

void DayJobFreeCoinsButton::ListOperations(OperationList& list) {
    list.Add("OpenPaycheck", &DayJobFreeCoinsButton::OpenPaycheck);
}

void DayJobFreeCoinsButton::OnEnabled() {
    UITools::SetActive(button, false);
    // Run at once, so that a due paycheck shows its button without waiting for the next frame.
    OnFrame(0);
}

void DayJobFreeCoinsButton::OnFrame(float) {
    // The button is only switched on here, and off again only in OnEnabled. After a collection it
    // may therefore stay while the text counts down, and OpenPaycheck then answers with the
    // dialog.
    const TimeSpan left = PaidInto().TimeTillNextCoinsActive();
    // On his first visit the player is given enough as it is.
    if (left.ticks <= 0 && KoruPlayerSettings::instance()->MultiplayerGamesPlayed() > 0)
        UITools::SetActive(button, true);
    Loc::ChangeText(coinText, left.ticks <= 0
                                  ? Loc::Format("Paycheck is here: {0}", PayText())
                                  : Loc::Format("in {0}", KoruFormat::FormatTimeSpanHuman(left, "h", "m", "s",
                                                                                          false, "", 1)));
}

void DayJobFreeCoinsButton::OpenPaycheck() {
    if (PaidInto().isNextCoinsActive()) return PaycheckScreen::Show();
    BrisaDialog::instance()->Tell(
        L10N("come Back Later").ToTitle(),
        Loc::Format("paycheck will be available again for collection in {0}",
                    KoruFormat::FormatTimeSpan(PaidInto().TimeTillNextCoinsActive()))
            .ToSentence());
}

// ---- The paycheck ----

void PaycheckScreen::Show() { NavigationManager::Open<PaycheckScreen>(); }

void PaycheckScreen::ListOperations(OperationList& list) {
    UILayer::ListOperations(list);
    list.Add("Callback_OnCollect", &PaycheckScreen::Callback_OnCollect);
}

void PaycheckScreen::OnEnabled() {
    MenuSceneController::ShowEmptyTable();
    UITools::ChangeText(amountLabel, PayText());
    UITools::SetActive(collectButton, true);
}

void PaycheckScreen::Callback_OnCollect() {
    // The active button stands for a paycheck not yet taken: it is hidden before collecting, so a
    // second tap ends here, and OnEnabled brings it back.
    if (!UITools::IsActiveSelf(collectButton)) return;
    UITools::SetActive(collectButton, false);
    // If the wallet refuses, the screen closes without sound or flying money.
    if (!PaidInto().CollectFreeCoins()) return GoBack();
    FlyToPurse(money, ConfigBase::instance()->freeCoinsCurrencyType);
    UISounds::Play("coins");
    Start(AnimateMoney());
}

Routine PaycheckScreen::AnimateMoney() {
    co_await UIAnimTools::DoWaitRealTime(1.1f); // the money flies, and is counted
    // The player may have left or opened something during the wait; without this test Pop would
    // close whatever is on top.
    if (NavigationManager::instance()->TopLayer() == &Owner()) NavigationManager::instance()->Pop();
}
