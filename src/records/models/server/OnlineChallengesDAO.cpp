/*
 * Supplies the record tables for results in challenges of other players.
 */
#include "records/models/server/OnlineChallengesDAO.h"

#include "records/RecordTable.h"

using namespace ProtoModels;

// The numbers 2 and 9 are skipped, so from stars on a number no longer matches the position in the
// list.
RECORD(OnlineChallengesDAO::StageData, FIELD(1, challengeId), FIELD(3, stars), FIELD(4, firstPlayedTimestamp),
       FIELD(5, points), FIELD(6, secondsPlayed), FIELD(7, bestPosition), FIELD(8, isBestPositionSet),
       FIELD(10, stats), FIELD(11, serverChallenge), FIELD(12, lastPlayedTimestamp), FIELD(13, isLiked),
       FIELD(14, isRated), FIELD(15, rating), FIELD(16, isDownloadIncrementSent));
RECORD(OnlineChallengesDAO, FIELD(1, challenges));
