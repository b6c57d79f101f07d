/*
 * Chooses the configuration in force and answers questions that need more than one field. The
 * first call of instance() reads the main file, follows its activeConfig if that can be found, and
 * keeps the result for later calls. The other methods combine fields with environment variables,
 * the current scene or an experiment switch.
 */
#include "foundation/core/ConfigBase.h"

#include "engine/core/PerGame.h"
#include "engine/data/SceneTemplate.h"
#include "engine/text/Codes.h"
#include "foundation/core/LoadedAsset.h"
#include "foundation/switches/KoruTest.h"

#include <cstdlib>

DESCRIBED(ConfigBase)

namespace {

struct Loaded {
    LoadedAsset<ConfigBase> file;
    Ref<ConfigBase> inForce;
};
PerGame<Loaded> loaded;

std::string FeedbackAddress(const std::string& base, const std::string& playerName, const std::string& app,
                            const std::string& playerId) {
    // Without a base there is no address at all, rather than a query that leads nowhere.
    if (base.empty()) return {};
    std::string address = base + "?player_name=" + PercentEncode(playerName) + "&game=" + PercentEncode(app);
    if (!playerId.empty()) address += "&player_id=" + PercentEncode(playerId);
    return address;
}

} // namespace

ConfigBase* ConfigBase::instance() {
    if (loaded->inForce) return loaded->inForce.Get();
    ConfigBase* config = loaded->file.Get({"Config"});
    // Followed one step only: an activeConfig inside the second file is not looked at.
    ConfigBase* active =
        config->activeConfig.empty() ? nullptr : Assets::Find<ConfigBase>(config->activeConfig);
    loaded->inForce = active ? active : config;
    return loaded->inForce.Get();
}

bool ConfigBase::isCollectingWithStarsEnabled() const { return KoruTest::isCollectingWithStarsEnabled(); }

std::string ConfigBase::facebookTestAccessToken() {
    const char* token = std::getenv("FACEBOOK_TEST_ACCESS_TOKEN");
    return token ? token : "";
}

std::string ConfigBase::GetRealtimeUrl() const {
    const char* url = std::getenv("POOL_REALTIME");
    // A variable that is set but empty still wins over the field, since only null falls back.
    return url ? url : realtimeUrl;
}

bool ConfigBase::IsSyncEnabledInCurrentScene() const {
    // Without a menu scene name every scene may sync.
    return menuSceneName.empty() || Scenes::CurrentName() == menuSceneName;
}

std::string ConfigBase::GetMatchServerAppName() const {
    return debug() && !returnSameMatchServerAppNameWhenDebug ? matchServerApp + "testing" : matchServerApp;
}

std::string ConfigBase::GetSuggestionUrl(const std::string& playerName, const std::string& app,
                                         const std::string& id) const {
    return FeedbackAddress(suggestionUrl, playerName, app, id);
}

std::string ConfigBase::GetBugReportUrl(const std::string& playerName, const std::string& app,
                                        const std::string& id) const {
    return FeedbackAddress(bugReportUrl, playerName, app, id);
}
