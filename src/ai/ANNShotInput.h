#pragma once

#include "base/Vector.h"
#include "records/models/match/PlayerSkillDataDB.h"

#include <optional>

// One shot as the numbers that a network reads: from the cue ball to the ball to the opening of the pocket.
class ANNShotInput {
public:
    struct StatisticalProperties {
        double mean = 0;
        double standardDeviation = 0;
    };
    using Shot = ProtoModels::PlayerSkillDataDB::Shot;

    double cueObjectCueTargetDot = 0;    // angles are parts of a full turn; this one ignores the factor
    double cueAimingObjectTargetDot = 0; // half a turn: straight
    double cueObjectDistance = 0;
    double objectTargetDistance = 0;
    double targetToEndOfAimingLineDistance = 0; // of the way to the pocket, what the aim line does not reach
    StatisticalProperties pocketOrthoProperties, cueOrthoProperties;
    double potRate = 0;
    double userRating = 0;

    // Below 0, potRate and userRating stay as they are.
    void Init(const Shot& shot, const StatisticalProperties& pocketProperties,
              const StatisticalProperties& cueProperties, double newPotRate, int newUserRating,
              double normFactor);
    void Init(const Shot& shot, double normFactor) { Init(shot, {}, {}, -1, -1, normFactor); }

    static Vector3 ConvertVector(const ProtoModels::PlayerSkillDataDB::Vector3* input); // none is the origin
};
