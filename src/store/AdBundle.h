#pragma once

#include "engine/core/Event.h"
#include "engine/data/DataAsset.h"
#include "foundation/core/BehaviourSingleton.h"
#include "foundation/records/Kept.h"
#include "records/models/goods/InAppAdsModel.h"

#include <memory>
#include <optional>
#include <span>
#include <string>
#include <vector>

class HttpTransfer;
class Texture;

// What the game brings along of its maker's other games, until the first bundle has come.
class InAppAdsConfig : public DataAsset {
public:
    struct Ad {
        std::string actionLink, iconImage, badgeImage;
        ProtoModels::ActionLinkType linkType = ProtoModels::ActionLinkType::AppLink;
        float weight = 1;
        FIELDS(Ad, NoBase, actionLink, iconImage, badgeImage, linkType, weight)
    };
    struct MessageAd { // with a page of its own
        std::string adUID, actionLink, iconImage, screenshotImage, title, subtitle, message;
        ProtoModels::ActionLinkType linkType = ProtoModels::ActionLinkType::AppLink;
        int minVersion = 0, playedGamesBeforeShow = 0, maxNumShows = 1, playedGamesBeforeShowAgain = 10;
        FIELDS(MessageAd, NoBase, adUID, actionLink, iconImage, screenshotImage, title, subtitle, message,
               linkType, minVersion, playedGamesBeforeShow, maxNumShows, playedGamesBeforeShowAgain)
    };
    std::vector<Ad> adConfig; // with pictures of the interface
    std::vector<MessageAd> adMessageConfig;
    std::string serverURL; // of the service that sends bundles; without one nobody is asked
    int secondsTillPoll = 43200;
    FIELDS(InAppAdsConfig, DataAsset, adConfig, adMessageConfig, serverURL, secondsTillPoll)
};

// Pictures that lead to its maker's other games, fetched now and then from his own service. It stays silent
// without an address.
class AdBundle : public BehaviourSingleton<AdBundle> {
public:
    using Ad = ProtoModels::AdConfigModel;
    using MessageAd = ProtoModels::MessageAdConfigModel;
    struct Bundle {
        std::shared_ptr<Texture> texture; // none: the pictures are those of the interface
        std::string text;                 // which part of it each name means
        std::shared_ptr<ProtoModels::InAppAdsModel> model;
    };
    // A tar archive with a picture, its description and the ads; what else is in it is left alone. None when
    // it holds no ads.
    static std::optional<Bundle> Read(std::span<const uint8_t> archive);

    const Bundle& GetBundle();
    Event<> onChange;

    // Those that lead somewhere on this device, in an order of chance: heavy ones rather come first.
    std::vector<std::shared_ptr<Ad>> ChooseAdsToDisplay();
    void ReportShownAds(const std::vector<std::shared_ptr<Ad>>& ads);
    void AdClick(const Ad& ad); // opens its page, and counts it

    // The one that it is time for; mostly none.
    std::shared_ptr<MessageAd> MessageAdToShow();
    void ReportShown(const MessageAd& ad);
    void AdClick(const MessageAd& ad);

private:
    void OnFrame(float seconds) override;
    void TryToRefreshBundle();
    void OnAnswer();
    std::string CacheFile() const;
    static ProtoModels::AdLogModel& Entry(ProtoModels::InAppAdsLogModel& log, const std::string& key);
    void Follow(const std::string& link, ProtoModels::ActionLinkType type, const std::string& key);

    Kept<ProtoModels::InAppAdsLogModel> log{"AdLog.bytes"};
    std::optional<Bundle> bundle;
    std::shared_ptr<HttpTransfer> request;
    float timeToNextPoll = 0;
};
