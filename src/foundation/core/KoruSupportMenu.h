#pragma once

#include "engine/core/PerGame.h"

#include <memory>
#include <string>

// The game's door to the platform for small services. A phone puts in its own; the desktop has no store and
// no other apps, and shows pages in the browser.
class KoruSupportMenu {
public:
    virtual ~KoruSupportMenu() = default;
    static KoruSupportMenu* instance();
    static void Use(std::unique_ptr<KoruSupportMenu> platform);

    // Messages on the event bus that report a finished rating and a finished like.
    static constexpr const char* RateSuccessNotification = "Rate.Success";
    static constexpr const char* LikeSuccessNotification = "Like.Success";

    virtual std::string GetInternalPath(); // the folder of everything the player keeps
    virtual std::string appUrl(const std::string& buildType, bool webFormat);
    virtual bool isAppInstalled(const std::string& appId);
    virtual void showRateApp(const std::string& rateProvider);
    virtual void OpenStoreUrl(const std::string& packageName, const std::string& provider);
    virtual void OpenPublisherStoreUrl(const std::string& publisherName, const std::string& provider);
    virtual bool canShowFacebookLike() { return false; } // the game's page, where a player can like it
    virtual void showFacebookLike() {}
    virtual void Exit() {}
    virtual bool isNetworkConnected();
    virtual bool isWifiConnected() { return true; }
    virtual void dissableScreenSleep();
    virtual void SubmitFeedback(const std::string& playerName, const std::string& appName,
                                const std::string& playerId);
    virtual void SubmitBugReport(const std::string& playerName, const std::string& appName,
                                 const std::string& playerId);

private:
    static inline PerGame<std::unique_ptr<KoruSupportMenu>> current;
};
