#pragma once

#include "foundation/core/Singleton.h"
#include "foundation/records/Kept.h"
#include "modes/sandbox/DifficultyRecordingDefinitions.h"
#include "records/models/match/PlayerSkillDataDB.h"

struct HitInfo;

// What the sandbox learns about people, in two files of their own.

// Where the balls of measured shots went.
class PlayerSkillDataDB : public Singleton<PlayerSkillDataDB> {
public:
    Kept<ProtoModels::PlayerSkillDataDB> model{"skillData.bytes"};
};

// How hard people found them. build/bin/train reads this one.
class UserDifficultyRatingsDB : public Singleton<UserDifficultyRatingsDB> {
public:
    Kept<ProtoModels::UserShotReviews> model{"UserShotReviews.bytes"};
};

namespace SandboxShots {

using ShotDescription = DifficultyRecordingDefinitions::ShotDescription;

// Keeps the rating, and how far beside the pocket the ball went when the cue ball met it first of all.
void RegisterShot(HitInfo& hit, const ShotDescription& shot, const std::string& layout, int rating);

// None when the lines do not meet.
std::optional<Vector3> LineLineIntersection(Vector3 linePoint1, Vector3 lineVec1, Vector3 linePoint2,
                                            Vector3 lineVec2);

} // namespace SandboxShots
