/*
 * Describes two kinds of advertisement, weighted ones and messages, and a separate log of shows
 * and clicks. The counts live in the log and not in the configuration, so replacing the
 * configuration leaves them as they were.
 */
#pragma once

#include "records/Record.h"

namespace ProtoModels {

// The values count from 0, so AppLink is 0 and PublisherLink is 1. Add new ones at the end:
// inserting one would renumber those after it.
enum class ActionLinkType : int32_t { AppLink, PublisherLink };
// The names are repeated by hand, so a new enumerator has to be added here too.
ENUM_NAMES(ActionLinkType, AppLink, PublisherLink)

struct AdConfigModel {
    // Has no value until set, which differs from an empty string; check before reading it.
    std::optional<std::string> actionLink;
    ActionLinkType linkType = ActionLinkType::AppLink;
    std::optional<std::string> iconImage;
    std::optional<std::string> badgeImage;
    float weight = 0;
    float minWeight = 0;
    // Impressions and clicks have a limit each, but both go with the one minWeight above.
    int32_t impressionsToMinWeight = 0;
    int32_t clicksToMinWeight = 0;
    int32_t groupIndex = 0;

    static const RecordTable recordTable;
};

struct MessageAdConfigModel {
    std::optional<std::string> actionLink;
    ActionLinkType linkType = ActionLinkType::AppLink;
    std::optional<std::string> iconImage;
    std::optional<std::string> screenshotImage;
    int32_t minVersion = 0;
    int32_t playedGamesBeforeShow = 0;
    int32_t maxNumShows = 0;
    int32_t playedGamesBeforeShowAgain = 0;
    std::optional<std::string> adUID;
    std::optional<std::string> title;
    std::optional<std::string> subtitle;
    std::optional<std::string> message;

    static const RecordTable recordTable;
};

// Advertisements for our other games.
struct InAppAdsModel {
    RecordList<AdConfigModel> adConfig;
    int64_t secondsTillPoll = 0;
    std::optional<std::string> serverURL;
    std::optional<std::string> campaignName;
    int32_t columnsTip = 0;
    RecordList<MessageAdConfigModel> adMessageConfig;

    static const RecordTable recordTable;
};

struct AdLogModel {
    // An entry carries the link and no adUID, so that id can't be used to find it.
    std::optional<std::string> adLink;
    int32_t timesShown = 0;
    int32_t timesClicked = 0;
    // A count of games, not a time, so compare it with another game count.
    int32_t gamesPlayedWhenLastClick = 0;

    static const RecordTable recordTable;
};

// How often they were shown. Kept in "AdLog.bytes".
struct InAppAdsLogModel {
    RecordList<AdLogModel> adLog;
    int64_t lastSuccessfullsuccessPollUnixTimestamp = 0;
    int32_t lastInterstitialClick = 0;

    static const RecordTable recordTable;
};

} // namespace ProtoModels
