/*
 * Numbers the members of published challenges, their leaderboards and the answers that carry them.
 * Two records are called userchallengeleaderboard, one nested in UserChallengeDetails and one
 * outside it, and each has its own list.
 */
#include "records/models/career/UserChallengeDetails.h"

#include "records/RecordTable.h"

using namespace ProtoModels;

RECORD(UserChallengeDetails::UserChallengeBody, FIELD(1, app), FIELD(2, creator), FIELD(3, difficulty_rating),
       FIELD(4, likes), FIELD(5, dislikes), FIELD(6, download_count), FIELD(7, title), FIELD(8, description),
       FIELD(9, created_date), FIELD(10, challengefile_url), FIELD(11, screenshot_url),
       FIELD(12, verifyreplay), FIELD(13, verifylevel), FIELD(14, leaderboards), FIELD(15, challenge_id),
       FIELD(16, name), FIELD(17, stage_id), FIELD(18, creator_name), FIELD(19, creator_avatar_url),
       FIELD(20, creator_country), FIELD(21, status), FIELD(22, image_format),
       FIELD(23, difficulty_ratings_count), FIELD(24, difficulty_rating_long),
       FIELD(25, max_leaderboard_entries), FIELD(26, max_challenge_score), FIELD(27, version),
       FIELD(28, screenshot_url_shareable));
// The namespace-level record of the same name also uses 1 and 2 for player_id and score, but with
// other types.
RECORD(UserChallengeDetails::userchallengeleaderboard, FIELD(1, player_id), FIELD(2, score),
       FIELD(3, playerinfo), FIELD(4, replayFile));
// Number 5 is skipped, so player_flag is 6.
RECORD(UserChallengeDetails::PlayerInfo, FIELD(1, player_name), FIELD(2, imageUrl), FIELD(3, score1),
       FIELD(4, score2), FIELD(6, player_flag));
// The list is empty because the struct has no data member besides unknownFields.
RECORD(UserChallengeDetails);
RECORD(UserChallengeList, FIELD(1, challenges));
// The list comes first and responseCode second, the reverse of UpdateLeadResponse.
RECORD(LeaderboardUpdateResponse, FIELD(1, leaderboards), FIELD(2, responseCode),
       FIELD(3, shouldUploadReplay));
RECORD(userchallengeleaderboard, FIELD(1, player_id), FIELD(2, score));
