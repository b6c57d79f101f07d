#pragma once

#include "engine/core/PerGame.h"
#include "engine/data/DataAsset.h"
#include "foundation/requests/UrlBuilder.h"

// How the game's server is reached: assets/data/KoruServerAssets/KoruServerConstants.json. Without an address
// the game plays on as without a network.
class KoruServerConstants : public DataAsset {
public:
    static KoruServerConstants* instance();

    // In place of `urlBase`, for whoever runs a server of his own.
    static inline PerGame<std::string> otherUrlBase;
    const std::string& Address() const { return otherUrlBase->empty() ? urlBase : *otherUrlBase; }

    // Of every request: the beginning of its address, and all of it with the signature.
    static UrlBuilder Url(const std::string& path) { return UrlBuilder(instance()->Address()).addPath(path); }
    static std::string Signed(UrlBuilder& url) {
        return url.SignAndToString(instance()->publicKey, instance()->privateKey);
    }

    enum class DataProvider { NonSegmented, Segmented, Test }; // the last is made up, and only to be looked at
    friend ENUM_NAMES(DataProvider, NonSegmented, Segmented, Test);

    std::string privateKey; // signs addresses and is never sent. It ships with the game, so it is no secret
    std::string publicKey, appName;
    std::string urlBase; // ends with "/"
    int leadVersion = 0;

    std::string nonceUrlPath = "client/nonce", timeUrlPath = "client/time", leadUrlPath = "comp/lead",
                updateUrlPath = "comp/update", getIdUrlPath = "users/getId",
                getPrizesUrlPath = "comp/getPrizes", ackPrizesUrlPath = "comp/ackPrizes",
                getActiveCompetitionUrlPath = "comp/active", getCloudSyncUrlPath = "cs/get",
                updateCloudSyncUrlPath = "cs/update", FBLoginUrlPath = "login/fb",
                FBInvitableFriendsPath = "facebook/getInvitableFriends",
                PlayerProfilePath = "facebook/getPlayerProfile",
                FBPlayingFriendsPath = "facebook/getPlayingFriends",
                PlayerGetMessagesPath = "messages/getMessages", MarkMessageReadPath = "messages/markAsRead",
                getFriendProfilesPath = "cs/getProfiles", getSegmentedLeaderboards = "comp/segmentedLead",
                exchangeCurrencyPath = "ia/exchange", getOnlineEventsPath = "getonlineevents",
                getOnlineEventsLeaderboardsPath = "geteventslead",
                updateOnlineEventsPath = "updatechallengescore", likeReplayPath = "likereplay",
                getPositionPath = "getposition", getPlayerPositionList = "comp/getPositions",
                uploadLeadDataPath = "savedata", getAppMessagesPath = "getMessage",
                getEventMessagesPath = "messageforevent", updateAppMessagesPath = "updateMessage",
                createUserChallengePath = "createuserchallenge", getUserChallengePath = "getuserchallenge",
                getChallengesForPlayerPath = "getchallengesforplayer",
                userChallengeReportScorePath = "uploadleaderboard", likeUserChallengesPath = "setlikelevel",
                rateUserChallengesPath = "setratinglevel", getSingleChallengePath = "getchallengefromid",
                userChallengeIncrementDownloadCountPath = "incDownloadCount",
                createChallengeReportPath = "createchallengereport";

    int fbInvitePagesToFetch = 2, maxEntriesPerLead = 5;
    DataProvider prizeLeaderboardType = DataProvider::NonSegmented; // the prizes come with it
    std::string replayStorage; // where replays of events lie, ends with "/"

    FIELDS(KoruServerConstants, DataAsset, privateKey, publicKey, appName, urlBase, leadVersion, nonceUrlPath,
           timeUrlPath, leadUrlPath, updateUrlPath, getIdUrlPath, getPrizesUrlPath, ackPrizesUrlPath,
           getActiveCompetitionUrlPath, getCloudSyncUrlPath, updateCloudSyncUrlPath, FBLoginUrlPath,
           FBInvitableFriendsPath, PlayerProfilePath, FBPlayingFriendsPath, PlayerGetMessagesPath,
           MarkMessageReadPath, getFriendProfilesPath, getSegmentedLeaderboards, exchangeCurrencyPath,
           getOnlineEventsPath, getOnlineEventsLeaderboardsPath, updateOnlineEventsPath, likeReplayPath,
           getPositionPath, getPlayerPositionList, uploadLeadDataPath, getAppMessagesPath,
           getEventMessagesPath, updateAppMessagesPath, createUserChallengePath, getUserChallengePath,
           getChallengesForPlayerPath, userChallengeReportScorePath, likeUserChallengesPath,
           rateUserChallengesPath, getSingleChallengePath, userChallengeIncrementDownloadCountPath,
           createChallengeReportPath, fbInvitePagesToFetch, maxEntriesPerLead, prizeLeaderboardType,
           replayStorage)
};
