/*
 * Asks a yes/no question through BrisaDialog; either answer pops the dialog, and yes then calls
 * showRateApp with the configured provider.
 */
#include "ui/navigation/UpdateDialog.h"

#include "foundation/core/ConfigBase.h"
#include "foundation/core/KoruSupportMenu.h"
#include "ui/navigation/BrisaDialog.h"
#include "ui/navigation/NavigationManager.h"

void OfferUpdate(const L10NString& header, const L10NString& text, const L10NString& yes, const L10NString& no) {
    BrisaDialog::instance()->ShowYesNo(header, text, yes, no, [](bool isYes) {
        NavigationManager::instance()->Pop();
        if (isYes) KoruSupportMenu::instance()->showRateApp(ConfigBase::instance()->rateProvider);
    });
}
