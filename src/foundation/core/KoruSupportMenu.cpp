/*
 * Gives the platform services their default behaviour, used unless a platform object is put in
 * through Use. Store calls do nothing, while feedback and bug reports take their address from
 * ConfigBase and open it as a web page.
 */
#include "foundation/core/KoruSupportMenu.h"

#include "engine/core/Application.h"
#include "engine/platform/Device.h"
#include "foundation/core/ConfigBase.h"
#include "foundation/core/KoruDebug.h"

namespace {

// An empty address opens nothing, so a report without a configured page passes silently.
void ShowPage(const std::string& address) {
    if (!address.empty()) Device::Current().OpenWebAddress(address);
}

} // namespace

// The default object is made only when none is set, so a later Use replaces it.
KoruSupportMenu* KoruSupportMenu::instance() {
    if (!*current) *current = std::make_unique<KoruSupportMenu>();
    return current->get();
}

// The former object is destroyed here, so pointers kept from instance() become invalid. After a
// null one, the next instance() makes the default again.
void KoruSupportMenu::Use(std::unique_ptr<KoruSupportMenu> platform) { *current = std::move(platform); }

std::string KoruSupportMenu::GetInternalPath() { return Application::Current().folders.storage.string(); }

std::string KoruSupportMenu::appUrl(const std::string&, bool) { return {}; }
bool KoruSupportMenu::isAppInstalled(const std::string&) { return false; }
void KoruSupportMenu::showRateApp(const std::string&) { KoruDebug::DebugLog("show rate"); }
void KoruSupportMenu::OpenStoreUrl(const std::string&, const std::string&) {}
void KoruSupportMenu::OpenPublisherStoreUrl(const std::string&, const std::string&) {}

// Tells only that the device has some kind of network, not that a server answers.
bool KoruSupportMenu::isNetworkConnected() {
    return Device::Current().NetworkState() != Device::Network::None;
}

void KoruSupportMenu::dissableScreenSleep() { Device::Current().KeepScreenAwake(true); }

void KoruSupportMenu::SubmitFeedback(const std::string& playerName, const std::string& appName,
                                     const std::string& playerId) {
    KoruDebug::DebugLog("submit feedback");
    ShowPage(ConfigBase::instance()->GetSuggestionUrl(playerName, appName, playerId));
}

void KoruSupportMenu::SubmitBugReport(const std::string& playerName, const std::string& appName,
                                      const std::string& playerId) {
    ShowPage(ConfigBase::instance()->GetBugReportUrl(playerName, appName, playerId));
}
