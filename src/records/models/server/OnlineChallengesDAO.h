/*
 * Keeps a list of results, one StageData for each challenge, with the player's own rating of it
 * and a copy of the challenge from the server.
 */
#pragma once

#include "records/Record.h"
#include "records/models/career/CareerScoreDAO.h"
#include "records/models/career/UserChallengeDetails.h"

namespace ProtoModels {

// Results in challenges that other players made. Kept in "ServChal.bytes".
struct OnlineChallengesDAO {
    struct StageData {
        std::optional<std::string> challengeId;
        int32_t stars = 0;
        int64_t firstPlayedTimestamp = 0;
        int32_t points = 0;
        float secondsPlayed = 0;
        // A value of 0 says nothing by itself: isBestPositionSet tells whether a position was ever
        // stored, so set the two together.
        int32_t bestPosition = 0;
        bool isBestPositionSet = false;
        std::shared_ptr<CareerScoreDAO::StageStats> stats;
        std::shared_ptr<UserChallengeDetails::UserChallengeBody> serverChallenge;
        int64_t lastPlayedTimestamp = 0;
        bool isLiked = false;
        bool isRated = false;
        // Goes with isRated in the same way, since 0 is also the starting value.
        int32_t rating = 0;
        bool isDownloadIncrementSent = false;

        static const RecordTable recordTable;
    };

    RecordList<StageData> challenges;

    static const RecordTable recordTable;
};

} // namespace ProtoModels
