#include "screens/menus/MenuHeader.h"

#include "economy/EnergyManager.h"
#include "engine/core/Operations.h"
#include "foundation/core/KoruFormat.h"
#include "profile/KoruPlayerSettings.h"
#include "screens/menus/AvatarDisplay.h"
#include "screens/menus/SettingsPanel.h"
#include "social/FriendProfilesManager.h"
#include "ui/navigation/CurrencyShop.h"
#include "ui/navigation/NavigationManager.h"
#include "ui/tools/UITools.h"

#include <cmath>

DESCRIBED(MenuHeader)

namespace {

void OpenShop(CurrencyType currency) {
    if (auto* shop = NavigationManager::instance()->GetObject<CurrencyShop>()) shop->Show(currency, {}, [] {});
}

// In full up to a million.
std::string Amount(int64_t count) {
    return count < 1'000'000 ? KoruFormat::FormatPriceLong(count) : KoruFormat::FormatWinnings(count, 1'000'000, 1'000'000);
}

} // namespace

void MenuHeader::ListOperations(OperationList& list) {
    list.Add("GetCoins", &MenuHeader::GetCoins);
    list.Add("GetCash", &MenuHeader::GetCash);
    list.Add("ShowSettings", &MenuHeader::ShowSettings);
}

void MenuHeader::GetCoins() { OpenShop(CurrencyType::coins); }
void MenuHeader::GetCash() { OpenShop(CurrencyType::korudollars); }

void MenuHeader::ShowSettings() {
    SettingsPanel::Open();
}

void MenuHeader::OnEnabled() {
    if (avatar) avatar->Show("portrait-you");
}

void MenuHeader::OnFrame(float) {
    const KoruPlayerSettings& player = *KoruPlayerSettings::instance();
    const double rank = player.Model().rankLevelDouble;
    UITools::ChangeText(name, FriendProfilesManager::instance()->PlayerName());
    Loc::ChangeText(level, Loc::Format("Level {0}", static_cast<int>(std::floor(rank)) + 1));
    UITools::SetFill(levelProgress, static_cast<float>(rank - std::floor(rank)));
    const WalletManager& wallet = *player.walletManager;
    UITools::ChangeText(coins, Amount(wallet.CurrencyCount(CurrencyType::coins)));
    UITools::ChangeText(cash, Amount(wallet.CurrencyCount(CurrencyType::korudollars)));
    UITools::ChangeText(tokens, Amount(wallet.CurrencyCount(CurrencyType::diamonds)));
    UITools::ChangeText(chips, EnergyManager::instance()->ownedPlayCoins());
}
