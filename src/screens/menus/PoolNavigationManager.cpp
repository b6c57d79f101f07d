/*
 * Leads from the end of loading to the first screen. OnLoadingOver gathers the layers to show; a
 * first run may take its own way through BeginFirstRun or ShowIntro, which give the starting money
 * and push the layers themselves. Otherwise ShowFirst pushes them, and two routines go on over the
 * next frames: one reads large screens ahead, the other opens a lesson or a link. The flag
 * shownMainMenuTutorial parts a first run from later ones.
 */
#include "screens/menus/PoolNavigationManager.h"

#include "aiming/AimingPressureConfig.h"
#include "career/CityDefinition.h"
#include "economy/EnergyControlConfig.h"
#include "economy/EnergyManager.h"
#include "engine/data/SceneTemplate.h"
#include "foundation/core/ConfigBase.h"
#include "foundation/core/KoruApplication.h"
#include "foundation/core/KoruUrlLink.h"
#include "foundation/requests/KoruServerConstants.h"
#include "foundation/switches/KoruTest.h"
#include "profile/KoruPlayerSettings.h"
#include "profile/SoundManager.h"
#include "screens/career/BossScreen.h"
#include "screens/career/PoolPlayerCareerLayer.h"
#include "screens/career/VariantCareerMainScreen.h"
#include "screens/menus/FirstLesson.h"
#include "screens/menus/InitialGameFlow.h"
#include "screens/talk/IntroScreen.h"
#include "screens/talk/PoolIntroLayer.h"
#include "social/FriendProfilesManager.h"
#include "social/Notifications.h"
#include "social/cloud/SnapshotSyncManager.h"
#include "social/cloud/StartupPanelController.h"
#include "store/InAppPurchase.h"
#include "ui/navigation/NoticeDialog.h"
#include "ui/tools/UITools.h"

#include <algorithm>
#include <utility>

DESCRIBED(PoolNavigationManager)

namespace {

// The name and country page sets the same flag when it is enabled, so showing that page ends the
// first run too.
bool IsFirstRunOver() { return KoruPlayerSettings::instance()->Model().shownMainMenuTutorial; }

void EndFirstRun() {
    KoruPlayerSettings::instance()->model.Change([](auto& player) { player.shownMainMenuTutorial = true; });
}

WalletManager& Wallet() { return *KoruPlayerSettings::instance()->walletManager; }

// Raises but never lowers: with 75 asked for, 50 becomes 75 and 200 stays 200.
void GiveAtLeast(CurrencyType type, int64_t amount) {
    Wallet().SetCurrency(type, std::max(Wallet().CurrencyCount(type), amount));
}

// In place of what a new record holds. What came before the first screen, as the store brings a purchase back
// to a new installation, is the player's on top.
void BeginWith(CurrencyType type, int64_t amount) {
    // With 60 coins to begin with, a wallet 500 above the usual ends at 560, and one at or below
    // it at 60. Other currencies have no usual amount, so 5 held and 10 given make 15. A second
    // call would count the first gift as the player's own, so call it once for a record.
    const int64_t usual = type == CurrencyType::coins ? WalletManager::coinsOfNewPlayer : 0;
    Wallet().SetCurrency(type, amount + std::max<int64_t>(0, Wallet().CurrencyCount(type) - usual));
}

// The same reckoning for chips, against the configured total: three above it and a count of 4 make
// 7.
void BeginWithChips(int count) {
    EnergyManager& energy = *EnergyManager::instance();
    const int usual = EnergyControlConfig::instance()->totalCoin;
    energy.SetOwnedPlayCoins(count + std::max(0, energy.ownedPlayCoins() - usual));
}

// Null if there is no such layer; OnLoadingOver strips nulls before it pushes.
template<class Layer> SceneObject* ScreenWith() {
    Layer* layer = NavigationManager::instance()->GetObject<Layer>();
    return layer ? &layer->Owner() : nullptr;
}

// The largest screens, one after the other, while the player looks at the first one.
Routine ReadScreensAhead() {
    for (const char* screen : {"screens/Match", "screens/Career"}) {
        // The pause comes before each read, so that frames pass between them: the first after 0.4
        // seconds, the second no sooner than 0.8.
        co_await Seconds{0.4f};
        SceneTemplates::Find(screen);
    }
}

} // namespace

void PoolNavigationManager::OnEnabled() {
    SoundManager::instance()->SetVolumesToDefault();
    NavigationManager::OnEnabled();
}

void PoolNavigationManager::OnStarted() { SoundManager::instance()->SetVolumesToDefault(); }

void PoolNavigationManager::Init() {
    SetFrameRateToDefault();
    for (const ScreenSceneObject& screen : objects)
        if (screen.isScreen && !screen.isTemplate) UITools::SetActive(screen.sceneObject, false);
    Notifications::instance()->ClearNotifications();
    InAppPurchase::instance()->QueryInventory(); // what was paid for before the game was killed comes now
    syncing = SnapshotSyncManager::instance()->onSyncComplete.Subscribe(
        [] { FriendProfilesManager::instance()->RefreshFriendProfiles(); });
}

void PoolNavigationManager::OnLoadingOver() {
    FriendProfilesManager::instance()->RefreshFriendProfiles();
    SetLoadingOver();
    Layers layers{GetStartLayerSceneObject()};
    if (KoruTest::repeatsInSinglePlayer()) {
        if (!IsFirstRunOver() && showIntroScene) return ShowIntro(layers, false);
    } else {
        // Ending the first run here makes the next test fail, so even the very first start goes on
        // to the career screen, unless the startup layer is enforced.
        if (KoruTest::isCareerFirst() && !IsFirstRunOver()) {
            GiveAtLeast(CurrencyType::korudollars, 20);
            GiveAtLeast(CurrencyType::coins, 75);
            BeginWithChips(8);
            EndFirstRun();
        }
        if (!IsFirstRunOver()) {
            // True means that the layers are pushed already, so the rest of this method must not
            // push them again.
            if (BeginFirstRun(layers)) return;
        } else if (KoruTest::isCareerFirst() && !enforceStartupLayer) {
            layers.push_back(KoruTest::isVariantCareer() ? ScreenWith<VariantCareerMainScreen>()
                                                         : ScreenWith<PoolPlayerCareerLayer>());
        }
    }
    std::erase(layers, nullptr);
    ShowFirst(layers);
    TellOfNewPolicy();
    SetFrameRateToDefault();
    AimingPressureConfig::instance(); // read now rather than at the first strike
    Start(ReadScreensAhead());
    Start(GoOnFromStart());
}

// To the lesson that was broken off, as by a call, or to where a link leads.
Routine PoolNavigationManager::GoOnFromStart() {
    // Taken out of the shared place, so that a link is followed once.
    const KoruUrlLink link(std::exchange(*startLink, {}));
    const bool canFollow = link.isInternal() && !KoruServerConstants::instance()->Address().empty();
    const bool beginsWithLesson =
        startAtStartup && !showIntroScene && !KoruTest::repeatsInSinglePlayer() && !KoruTest::isCareerFirst();
    // A function and not a value, as it is asked again after the wait, when the fetched saves may
    // have changed the answer.
    const auto isLessonOpen = [&] { return beginsWithLesson && FirstLesson::IsOpen(); };
    if (!canFollow && !isLessonOpen()) co_return;
    // Waits one frame at least, then until there is a top layer other than the startup panel.
    do
        co_await NextFrame{}; // while the saves are fetched
    while (!TopLayer() || TopLayer()->Get<StartupPanelController>());
    // An open lesson goes before the link, which is then dropped.
    if (!isLessonOpen()) {
        if (canFollow) link.Open();
    } else if (auto* flow = GetObject<InitialGameFlow>()) {
        flow->StartInitialFlow();
    }
}

// With a copy in the cloud the saves are fetched before any screen shows them.
void PoolNavigationManager::ShowFirst(const Layers& layers) {
    using Type = ConfigBase::KoruFileIOCloudSyncTypes;
    const bool isInCloud = ConfigBase::instance()->cloudSyncType == Type::KoruSnapshotCloudSync;
    // With the cloud the last layer is pushed without being enabled, and the sync starts once the
    // layers are in place.
    PushLayers(layers, !isInCloud);
    if (isInCloud) SnapshotSyncManager::instance()->DoInitialSync(true);
}

// Once, to those who have played under the old one.
void PoolNavigationManager::TellOfNewPolicy() {
    const ConfigBase& config = *ConfigBase::instance();
    KoruPlayerSettings& settings = *KoruPlayerSettings::instance();
    const auto& player = settings.Model();
    // The higher of the two versions counts. With a minimum of 120, a player at 100 and 0 is told;
    // once 130 is remembered he is not told again. This needs an initialPlayerVersion no lower
    // than the minimum.
    if (!config.showUpdatedPrivacyPolicyNotice || std::max(player.version, player.lastPolicyUpdateShown) >=
                                                      config.minVersionThatHasUpdatedPrivacyPolicy)
        return;
    const auto remember = [&settings, version = config.initialPlayerVersion] {
        settings.model.Change([&](auto& model) { model.lastPolicyUpdateShown = version; });
    };
    // Marked as told without seeing the notice, so a later log-in does not bring it up.
    if (config.onlyShowNoticeIfUserLoggedIntoFacebook && !player.hasLoggedIntoFacebook) return remember();
    // Either answer is remembered. Without the dialog nothing is, and the next start tries again.
    if (auto* notice = GetObject<NoticeDialog>())
        notice->ShowGDPRUpdateNotice([this, remember](bool) {
            remember();
            Pop();
        });
}

// Tells whether the layers have been pushed. On false the caller pushes them, with what was added
// here.
bool PoolNavigationManager::BeginFirstRun(Layers& layers) {
    if (showIntroScene) {
        ShowIntro(layers, true);
        return true;
    }
    if (startAtStartup) {
        BeginWith(CurrencyType::coins, 60);
        BeginWith(CurrencyType::korudollars, KoruTest::initialDollarsCount());
        EndFirstRun();
        if (auto* flow = GetObject<InitialGameFlow>()) {
            PushLayers(layers, true);
            flow->StartInitialFlow();
            return true;
        }
        // Without the flow the player still has the starting money and sees the start layer alone.
        return false;
    }
    EndFirstRun();
    layers.push_back(startAtCareer ? ScreenWith<PoolPlayerCareerLayer>() : ScreenWith<PoolIntroLayer>());
    return false;
}

void PoolNavigationManager::ShowIntro(const Layers& layers, bool shouldEnableLast) {
    EndFirstRun();
    // Pushed before IntroScreen opens, so that the intro comes on top of them.
    PushLayers(layers, shouldEnableLast);
    BeginWith(CurrencyType::korudollars, 10);
    BeginWithChips(4);
    const auto& cities = BossCities::instance()->cityList;
    // With no city there is no intro, but the layers are up, the money is given and the first run
    // is over.
    if (cities.empty()) return;
    IntroScreen::Open(*cities.front(), [] {
        if (auto* city = NavigationManager::instance()->GetObject<BossScreen>())
            city->StartGameWithCurrentCity();
    });
}
