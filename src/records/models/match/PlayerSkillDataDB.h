#pragma once

#include "records/Record.h"

namespace ProtoModels {

// Shots measured in the sandbox. Kept in "skillData.bytes".
struct PlayerSkillDataDB {
    struct Vector3 {
        float x = 0;
        float y = 0;
        float z = 0;

        static const RecordTable recordTable;
    };

    struct Shot {
        std::shared_ptr<Vector3> pocketOpeningPosition;
        std::shared_ptr<Vector3> cuePosition;
        std::shared_ptr<Vector3> objectPosition;
        double pocketOrthoDistance = 0;
        double visualPocketOrthoDistance = 0;
        std::optional<std::string> id;
        std::shared_ptr<Vector3> pocketFwd;

        static const RecordTable recordTable;
    };

    RecordList<Shot> shots;

    static const RecordTable recordTable;
};

// How hard people found these shots, from 1 to 10. Kept in "UserShotReviews.bytes".
struct UserShotReviews {
    struct UserShotReview {
        std::shared_ptr<PlayerSkillDataDB::Shot> shot;
        int32_t userRating = 0;

        static const RecordTable recordTable;
    };

    RecordList<UserShotReview> shotReviews;

    static const RecordTable recordTable;
};

} // namespace ProtoModels
