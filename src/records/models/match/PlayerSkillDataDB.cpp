/*
 * Field numbers for measured shots and their ratings. A review embeds a whole Shot in its field 1,
 * so a change to the Shot table affects both kinds of file.
 */
#include "records/models/match/PlayerSkillDataDB.h"

#include "records/RecordTable.h"

using namespace ProtoModels;

RECORD(PlayerSkillDataDB::Shot, FIELD(1, pocketOpeningPosition), FIELD(2, cuePosition),
       FIELD(3, objectPosition), FIELD(4, pocketOrthoDistance), FIELD(5, visualPocketOrthoDistance),
       FIELD(6, id), FIELD(7, pocketFwd));
RECORD(PlayerSkillDataDB::Vector3, FIELD(1, x), FIELD(2, y), FIELD(3, z));
RECORD(PlayerSkillDataDB, FIELD(1, shots));
RECORD(UserShotReviews::UserShotReview, FIELD(1, shot), FIELD(2, userRating));
RECORD(UserShotReviews, FIELD(1, shotReviews));
