/*
 * Numbers the members of the advertisement configuration and of the log of shows and clicks.
 */
#include "records/models/goods/InAppAdsModel.h"

#include "records/RecordTable.h"

using namespace ProtoModels;

RECORD(AdConfigModel, FIELD(1, actionLink), FIELD(2, linkType), FIELD(3, iconImage), FIELD(4, badgeImage),
       FIELD(5, weight), FIELD(6, minWeight), FIELD(7, impressionsToMinWeight), FIELD(8, clicksToMinWeight),
       FIELD(9, groupIndex));
// Shares 1 to 3 with AdConfigModel, but 4 is screenshotImage here and badgeImage there.
RECORD(MessageAdConfigModel, FIELD(1, actionLink), FIELD(2, linkType), FIELD(3, iconImage),
       FIELD(4, screenshotImage), FIELD(5, minVersion), FIELD(6, playedGamesBeforeShow),
       FIELD(7, maxNumShows), FIELD(8, playedGamesBeforeShowAgain), FIELD(9, adUID), FIELD(10, title),
       FIELD(11, subtitle), FIELD(12, message));
// The two lists of ads are not adjacent: adConfig is 1 and adMessageConfig is 6, with the polling,
// campaign and columnsTip values between them.
RECORD(InAppAdsModel, FIELD(1, adConfig), FIELD(2, secondsTillPoll), FIELD(3, serverURL),
       FIELD(4, campaignName), FIELD(5, columnsTip), FIELD(6, adMessageConfig));
RECORD(AdLogModel, FIELD(1, adLink), FIELD(2, timesShown), FIELD(3, timesClicked),
       FIELD(4, gamesPlayedWhenLastClick));
RECORD(InAppAdsLogModel, FIELD(1, adLog), FIELD(2, lastSuccessfullsuccessPollUnixTimestamp),
       FIELD(3, lastInterstitialClick));
