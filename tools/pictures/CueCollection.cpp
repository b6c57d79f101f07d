// The collection of cues, of a player who has some.

#include "cues/PoolCueConfig.h"
#include "engine/data/SceneTemplate.h"
#include "pictures/Pictures.h"
#include "profile/KoruPlayerSettings.h"
#include "profile/WalletManager.h"
#include "screens/cues/CueShopScrollingScreen.h"
#include "ui/navigation/NavigationManager.h"

namespace {

void ShowCues(int owned) {
    Scenes::Load("Main");
    KoruPlayerSettings::instance()->walletManager->SetCurrency(CurrencyType::coins, 12'480);
    const auto cues = PoolCueConfig::instance()->collectableCuesNoHidden();
    for (size_t i = 0; i < cues.size(); i++) {
        if (static_cast<int>(i) < owned) cues[i]->OwnWithoutSpending();
        if (owned > 0) cues[i]->AddCardsToCollection(static_cast<int>(i % 4), false);
    }
    NavigationManager::instance()->ClearAllLayers(false);
    CueShopScrollingScreen::Open(cues[static_cast<size_t>(owned > 3 ? 3 : 0)]);
}
const RegisteredPicture some("cues-some", [](Scene&) { ShowCues(9); });
const RegisteredPicture first("cues-first", [](Scene&) { ShowCues(0); });

} // namespace
