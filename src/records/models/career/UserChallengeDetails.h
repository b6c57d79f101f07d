/*
 * Describes challenges that players have published, with their texts, votes, file links and
 * scores. UserChallengeList carries the challenges, and LeaderboardUpdateResponse carries score
 * entries together with a result code. Both take their element types from UserChallengeDetails. A
 * score entry reaches the player's name and picture through a pointer that starts null.
 */
#pragma once

#include "records/Record.h"

namespace ProtoModels {

// Serves as a scope for the nested types. It has no member that holds a UserChallengeBody, so
// filling in a challenge means creating the nested type itself.
struct UserChallengeDetails {
    struct PlayerInfo {
        std::optional<std::string> player_name = "";
        std::optional<std::string> imageUrl = "";
        int64_t score1 = 0;
        float score2 = 0;
        std::optional<std::string> player_flag = "";
        Bytes unknownFields;

        static const RecordTable recordTable;
    };

    struct userchallengeleaderboard {
        std::optional<std::string> player_id = "";
        // A float, which holds consecutive whole numbers exactly only up to 16777216: 16777217
        // would be stored as 16777216.
        float score = 0;
        std::shared_ptr<PlayerInfo> playerinfo;
        std::optional<std::string> replayFile = "";
        Bytes unknownFields;

        static const RecordTable recordTable;
    };

    // A challenge that a player made and published.
    struct UserChallengeBody {
        std::optional<std::string> app = "";
        int64_t creator = 0;
        int64_t difficulty_rating = 0;
        int64_t likes = 0;
        int64_t dislikes = 0;
        int64_t download_count = 0;
        std::optional<std::string> title = "";
        std::optional<std::string> description = "";
        int64_t created_date = 0;
        std::optional<std::string> challengefile_url = "";
        std::optional<std::string> screenshot_url = "";
        std::optional<std::string> verifyreplay = "";
        std::optional<std::string> verifylevel = "";
        RecordList<userchallengeleaderboard> leaderboards = emptyList;
        // A number, while stage_id is text, so the two ids can't be compared directly.
        int64_t challenge_id = 0;
        std::optional<std::string> name = "";
        std::optional<std::string> stage_id = "";
        std::optional<std::string> creator_name = "";
        std::optional<std::string> creator_avatar_url = "";
        std::optional<std::string> creator_country = "";
        int64_t status = 0; // 0 while it can be played
        std::optional<std::string> image_format = "";
        int64_t difficulty_ratings_count = 0;
        int64_t difficulty_rating_long = 0;
        int32_t max_leaderboard_entries = 0;
        int32_t max_challenge_score = 0;
        std::optional<std::string> version = ""; // the lowest version that can play it
        std::optional<std::string> screenshot_url_shareable = "";
        Bytes unknownFields;

        static const RecordTable recordTable;
    };

    Bytes unknownFields;

    static const RecordTable recordTable;
};

struct UserChallengeList {
    RecordList<UserChallengeDetails::UserChallengeBody> challenges = emptyList;
    Bytes unknownFields;

    static const RecordTable recordTable;
};

// The default responseCode of 0 and an empty list are also what an object has before it is filled
// in.
struct LeaderboardUpdateResponse {
    RecordList<UserChallengeDetails::userchallengeleaderboard> leaderboards = emptyList;
    int32_t responseCode = 0;
    bool shouldUploadReplay = false;
    Bytes unknownFields;

    static const RecordTable recordTable;
};

// Differs from the nested type of the same name: player_id and score are integers, and there is no
// player info or replay. Outside UserChallengeDetails the bare name means this type, so write the
// qualified name to get the nested one.
struct userchallengeleaderboard {
    int64_t player_id = 0;
    int64_t score = 0;
    Bytes unknownFields;

    static const RecordTable recordTable;
};

} // namespace ProtoModels
