/*
 * Holds shots as plain data, each with its positions and distances, and in a second record pairs a
 * shot with a user's rating. The vectors sit behind shared pointers that start as null, so a
 * reader has to check each one before use.
 */
#pragma once

#include "records/Record.h"

namespace ProtoModels {

struct PlayerSkillDataDB {
    struct Vector3 {
        float x = 0;
        float y = 0;
        float z = 0;

        static const RecordType recordType;
    };

    struct Shot {
        std::shared_ptr<Vector3> pocketOpeningPosition;
        std::shared_ptr<Vector3> cuePosition;
        std::shared_ptr<Vector3> objectPosition;
        double pocketOrthoDistance = 0;
        double visualPocketOrthoDistance = 0;
        std::optional<std::string> id;
        std::shared_ptr<Vector3> pocketFwd;

        static const RecordType recordType;
    };

    RecordList<Shot> shots;

    static const RecordType recordType;
};

struct UserShotReviews {
    struct UserShotReview {
        // Copies of a review share this one shot object, so a change made through one shows in the
        // others.
        std::shared_ptr<PlayerSkillDataDB::Shot> shot;
        int32_t userRating = 0;

        static const RecordType recordType;
    };

    RecordList<UserShotReview> shotReviews;

    static const RecordType recordType;
};

} // namespace ProtoModels
