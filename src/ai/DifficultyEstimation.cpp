#include "ai/DifficultyEstimation.h"

#include "ai/HumanRatingDifficultyEstimation.h"
#include "ai/LegacyDifficultyEstimation.h"
#include "ai/TrainedDifficultyEstimation.h"
#include "base/Log.h"
#include "base/NumberText.h"
#include "table/PocketDefinition.h"
#include "table/TableConfig.h"

#include <array>
#include <cmath>

namespace {

using Measures = std::array<double, 5>;

Measures MeasuresOf(const ANNShotInput& shot) {
    return {shot.cueAimingObjectTargetDot, shot.cueObjectCueTargetDot, shot.cueObjectDistance,
            shot.objectTargetDistance, shot.targetToEndOfAimingLineDistance};
}

// Every product of this one with later measures, each followed by its own further products.
void AddComboToList(const Measures& properties, size_t currentIndex, double product, ANNVector& input) {
    for (size_t i = currentIndex + 1; i < properties.size(); i++) {
        const double longer = properties[i] * product;
        input.Add(longer);
        AddComboToList(properties, i, longer, input);
    }
}

std::shared_ptr<ProtoModels::PlayerSkillDataDB::Vector3> Stored(Vector3 v) {
    return std::make_shared<ProtoModels::PlayerSkillDataDB::Vector3>(v.x, v.y, v.z);
}

std::string PlaceText(Vector3 v) {
    return "(" + NumberText(v.x) + ", " + NumberText(v.y) + ", " + NumberText(v.z) + ")";
}

} // namespace

DifficultyEstimationBase::DifficultyEstimationParameters::DifficultyEstimationParameters(
    Vector3 cuePosition, Vector3 objectPosition, Vector3 pocketOpeningPosition, TableConfig* tableConf,
    const BallPocketState& state)
    : tableConf(tableConf) {
    shot.cuePosition = Stored(cuePosition);
    shot.objectPosition = Stored(objectPosition);
    shot.pocketOpeningPosition = Stored(pocketOpeningPosition);
    SetState(state);
}

void DifficultyEstimationBase::DifficultyEstimationParameters::SetState(const BallPocketState& state) {
    _state = state;
    shot.cuePosition = Stored(state.cuePos);
    if (state.ball) shot.objectPosition = Stored(state.ballPos);
    shot.pocketOpeningPosition = Stored(state.pocketPos);
    dotBallToPocketFwd = state.dotBallToPocketFwd;
}

FloatRange DifficultyEstimationBase::DifficultyEstimationParameters::PocketOpening() const {
    const PocketDefinition* definition = _state.pocket ? _state.pocket->definition.Get() : pocket;
    if (!definition || !tableConf) return {};
    return tableConf->GetDefinitionForPocket(*definition).FindOpening(std::fabs(_state.dotBallToPocketFwd));
}

std::string DifficultyEstimationBase::DifficultyEstimationParameters::ToString() const {
    return "[DifficultyEstimationParameters: cuePos=" + PlaceText(_state.cuePos) +
           ",objectPos=" + PlaceText(_state.ballPos) + ",pocketPos=" + PlaceText(_state.pocketPos) + "]";
}

ANNVector DifficultyEstimationBase::CreateInput(const ANNShotInput& shotInput) {
    ANNVector input;
    for (const double measure : MeasuresOf(shotInput))
        input.Add(measure);
    return input;
}

const ANNVector& DifficultyEstimationBase::CreateInputAllPermutations(const ANNShotInput& shotInput) {
    static ANNVector input; // for all estimates: they run by the thousand
    const Measures properties = MeasuresOf(shotInput);
    input.Clear();
    for (const double measure : properties)
        input.Add(measure);
    for (size_t i = 0; i < properties.size(); i++)
        AddComboToList(properties, i, properties[i], input);
    return input;
}

float DifficultyEstimationBase::EstimateWithoutNetwork(DifficultyEstimationParameters& parms) {
    return Clamp01(LegacyDifficultyEstimation().GetDifficulty(parms));
}

std::unique_ptr<DifficultyEstimationBase> DifficultyEstimationFactory::Create(DifficultyEstimationType type) {
    switch (type) {
    case DifficultyEstimationType::Legacy:
        return std::make_unique<LegacyDifficultyEstimation>();
    case DifficultyEstimationType::MissRate:
        return std::make_unique<MissPercentDifficultyEstimation>();
    case DifficultyEstimationType::HumanRating:
        return std::make_unique<HumanRatingDifficultyEstimation>();
    case DifficultyEstimationType::Statistical:
        return std::make_unique<MeanStdDevDifficultyEstimation>();
    }
    Log::Error("DifficultyEstimation Factory: Could not find type:" + EnumText(type));
    return nullptr;
}
