#pragma once

#include "engine/data/DataAsset.h"
#include "foundation/core/CurrencyType.h"
#include "foundation/localisation/L10NString.h"

// The game's main configuration: assets/data/Config.json, or the file that it names in `activeConfig`.
// Secrets are never part of it: what ships, everybody can read.
class ConfigBase : public DataAsset {
public:
    // Without a usable file the defaults below hold.
    static ConfigBase* instance();

    enum class KoruGameName { Unknown, Quillon, Marrowick };
    friend ENUM_NAMES(KoruGameName, Unknown, Quillon, Marrowick);
    enum class KoruFileIOCloudSyncTypes {
        WhisperSync,
        KoruCloudSync,
        KoruSaveLocalOnly,
        KoruSnapshotCloudSync
    };
    friend ENUM_NAMES(KoruFileIOCloudSyncTypes, WhisperSync, KoruCloudSync, KoruSaveLocalOnly,
                      KoruSnapshotCloudSync);
    enum class SocialProvider { GooglePlayServices, AmazonGameCircle };
    friend ENUM_NAMES(SocialProvider, GooglePlayServices, AmazonGameCircle);
    enum class InAppProvider { GooglePlayServices, AmazonInApp };
    friend ENUM_NAMES(InAppProvider, GooglePlayServices, AmazonInApp);

    // ---- The product ----
    KoruGameName gameName = KoruGameName::Unknown;
    std::string appName, appNameOverrideForPrint;
    std::string styleName; // the style sheet of the interface
    std::string webSite;   // the game's own, with "https://" and no slash at the end
    std::string menuSceneName;
    std::string activeConfig; // another file that replaces this one
    bool isDebug = false, isDebugOnDevice = false;

    // ---- The player's record and settings ----
    int initialPlayerVersion = 3;
    int initialVolumeLevel = 50;            // 0 to 100
    int minAudioVal = -80, maxAudioVal = 0; // decibels
    bool useSinglePlayerSettings = false;
    bool useDeck = false;
    bool canChangeCuesMidGame = false;
    bool updateSpinControlFromCueSpin = false;

    // ---- Cloud save ----
    KoruFileIOCloudSyncTypes cloudSyncType = KoruFileIOCloudSyncTypes::WhisperSync;
    float cloudSyncTimeDelay = 30, cloudSyncTimeDelayWhenRequestFails = 120; // seconds
    int maxSyncFrequency = 10;
    int maxStatsKept = 100, maxStatsSent = 20;

    // ---- Servers and multiplayer ----
    std::string experimentsResourceName, roomsPositionOnServer, matchServerApp;
    bool returnSameMatchServerAppNameWhenDebug = false;
    std::string realtimeUrl; // "tls://host:port"; without one nobody can be met
    bool usingNewRealtimeClient = false;
    bool useAddaptiveAIOnMultiplayer = false;
    bool useProfilePictureInMultiplayer = false;
    bool usingProfileData = false;
    bool useGuestForNonLoggedInUsers = false;

    // ---- Identity and social networks ----
    std::string playerId;
    bool fakePlayerId = false;
    std::string facebookAppId, facebookLoginPermissions = "public_profile, user_friends";
    std::string facebookError = "100";
    bool canUseFacebook = false;
    SocialProvider socialProvider = SocialProvider::GooglePlayServices;
    std::string gameCenterCategory, leaderboardId;

    // ---- Feedback ----
    std::string suggestionUrl, bugReportUrl;
    bool canUseRate = false;
    std::string rateProvider;
    bool KoruOfficialUserEnabled_ = false;
    std::string KoruofficialUserName = "Lumo Studio", KoruOfficialImageURL;
    bool showUpdatedPrivacyPolicyNotice = false;
    int minVersionThatHasUpdatedPrivacyPolicy = 0;
    bool onlyShowNoticeIfUserLoggedIntoFacebook = false;

    // ---- Store, gifts and notifications ----
    InAppProvider inAppProvider = InAppProvider::GooglePlayServices;
    bool allowStockpiling = false;
    bool overrideEnergyDurationOnlyIfBigger = false;
    std::string inAppAdsName, promotionMessage, bannerAdId, interstitialAdId, amazonAppKey;
    int freeCoins = 50, coinsForLike = 50;
    CurrencyType freeCoinsCurrencyType = CurrencyType::diamonds;
    bool overrideTimeForFreeCoins = false;
    float freeCoinsTimeHours = 0;
    int notificationEarliestTime = 9, notificationLatestTime = 22; // hours of the day

    FIELDS(ConfigBase, DataAsset, gameName, appName, appNameOverrideForPrint, styleName, webSite,
           menuSceneName, activeConfig, isDebug, isDebugOnDevice, initialPlayerVersion, initialVolumeLevel,
           minAudioVal, maxAudioVal, useSinglePlayerSettings, useDeck, canChangeCuesMidGame,
           updateSpinControlFromCueSpin, cloudSyncType, cloudSyncTimeDelay,
           cloudSyncTimeDelayWhenRequestFails, maxSyncFrequency, maxStatsKept, maxStatsSent,
           experimentsResourceName, roomsPositionOnServer, matchServerApp,
           returnSameMatchServerAppNameWhenDebug, realtimeUrl, usingNewRealtimeClient,
           useAddaptiveAIOnMultiplayer, useProfilePictureInMultiplayer, usingProfileData,
           useGuestForNonLoggedInUsers, playerId, fakePlayerId, facebookAppId, facebookLoginPermissions,
           facebookError, canUseFacebook, socialProvider, gameCenterCategory, leaderboardId, suggestionUrl,
           bugReportUrl, canUseRate, rateProvider, KoruOfficialUserEnabled_, KoruofficialUserName,
           KoruOfficialImageURL, showUpdatedPrivacyPolicyNotice, minVersionThatHasUpdatedPrivacyPolicy,
           onlyShowNoticeIfUserLoggedIntoFacebook, inAppProvider, allowStockpiling,
           overrideEnergyDurationOnlyIfBigger, inAppAdsName, promotionMessage, bannerAdId, interstitialAdId,
           amazonAppKey, freeCoins, coinsForLike, freeCoinsCurrencyType, overrideTimeForFreeCoins,
           freeCoinsTimeHours, notificationEarliestTime, notificationLatestTime)

    bool debug() const { return isDebug && isDebugOnDevice; }
    bool isFakePlayerIdOn() const { return debug() && fakePlayerId && !playerId.empty(); }
    const std::string& printAppName() const {
        return appNameOverrideForPrint.empty() ? appName : appNameOverrideForPrint;
    }
    L10NString localisedPrintAppName() const { return Loc::StrNotLoc(printAppName()); }
    // A developer's own, from the environment variable FACEBOOK_TEST_ACCESS_TOKEN.
    static std::string facebookTestAccessToken();
    // The variable POOL_REALTIME takes its place; there it may hold a name and password, too.
    std::string GetRealtimeUrl() const;
    bool isCollectingWithStarsEnabled() const; // a switch of the experiments
    bool IsSyncEnabledInCurrentScene() const;
    std::string GetMatchServerAppName() const;
    std::string GetSuggestionUrl(const std::string& playerName, const std::string& app,
                                 const std::string& id) const;
    std::string GetBugReportUrl(const std::string& playerName, const std::string& app,
                                const std::string& id) const;
};
