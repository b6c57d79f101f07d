/*
 * Turns the recorded positions of a shot into the angles and distances that a network reads. The
 * three points pass through OnGround before anything is measured, and the measures other than the
 * first angle are multiplied by normFactor.
 */
#include "ai/ANNShotInput.h"

#include "base/Quaternion.h"
#include "base/Vector3Ex.h"

namespace {
// The networks were made for these measures; they do not follow the table.
constexpr float ballRadius = 0.0309825f;
constexpr float aimLineLength = 1.315796f;

// None where one of them has no length: a ball on the target.
double PartOfTurn(Vector3 a, Vector3 b) {
    // A vector without length has no direction to measure. A right angle gives 90 / 360 = 0.25.
    const bool haveDirections = !Vector3Ex::IsZero(a.Normalized()) && !Vector3Ex::IsZero(b.Normalized());
    return haveDirections ? AngleBetween(a, b) / 360 : 0;
}
} // namespace

Vector3 ANNShotInput::ConvertVector(const ProtoModels::PlayerSkillDataDB::Vector3* input) {
    return input ? Vector3{input->x, input->y, input->z} : Vector3{};
}

void ANNShotInput::Init(const Shot& shot, const StatisticalProperties& pocketProperties,
                        const StatisticalProperties& cueProperties, double newPotRate, int newUserRating,
                        double normFactor) {
    const Vector3 cue = Vector3Ex::OnGround(ConvertVector(shot.cuePosition.get()));
    const Vector3 object = Vector3Ex::OnGround(ConvertVector(shot.objectPosition.get()));
    const Vector3 target = Vector3Ex::OnGround(ConvertVector(shot.pocketOpeningPosition.get()));
    // Where the centre of the cue ball has to be when it sends the object ball to the target: two
    // radii behind it, 0.061965.
    const Vector3 aim = object + (object - target).Normalized() * (2 * ballRadius);
    const float toTarget = Distance(object, target);

    cueObjectCueTargetDot = PartOfTurn(object - cue, cue - target);
    // On a straight shot the two vectors point opposite ways, which gives 180 / 360 = 0.5 before
    // scaling.
    cueAimingObjectTargetDot = PartOfTurn(cue - aim, target - object) * normFactor;
    cueObjectDistance = Distance(cue, object) * normFactor;
    objectTargetDistance = toTarget * normFactor;
    // At 1.5 to the target, 0.184204 remain before scaling; a shorter way gives 0 instead of a
    // negative number.
    targetToEndOfAimingLineDistance = toTarget < aimLineLength ? 0 : (toTarget - aimLineLength) * normFactor;

    const auto scaled = [normFactor](const StatisticalProperties& properties) {
        return StatisticalProperties{properties.mean * normFactor, properties.standardDeviation * normFactor};
    };
    pocketOrthoProperties = scaled(pocketProperties);
    cueOrthoProperties = scaled(cueProperties);
    potRate = (newPotRate >= 0 ? newPotRate : potRate) * normFactor;
    userRating = (newUserRating >= 0 ? newUserRating : userRating) * normFactor;
}
