#include "cues/PoolCueDefinition.h"

#include "cues/ChalkDefinitionDB.h"
#include "cues/PoolCueConfig.h"
#include "engine/core/PerGame.h"

#include <algorithm>
#include <optional>

CueBoosts& CueBoosts::Current() {
    static PerGame<std::optional<CueBoosts>> boosts;
    if (!*boosts) *boosts = Provided();
    return **boosts;
}

CueBoosts& CueBoosts::Provided() {
    static CueBoosts boosts;
    return boosts;
}

void PoolCueDefinition::Init(PoolCueConfig& catalogue, int position) {
    config_ = &catalogue;
    index = position;
    for (size_t i = 0; i < upgradeableParams.size(); i++)
        upgradeableParams[i].index = static_cast<int>(i);
}

bool PoolCueDefinition::isSelected() const { return config_->GetSelectedCue() == this; }
void PoolCueDefinition::SetSelected() const { config_->SetSelectedCue(this); }

// -- Levels

const PoolCueParams& PoolCueDefinition::GetUpgradeableParam(int level) const {
    static const PoolCueParams ofCueWithoutLevels;
    if (upgradeableParams.empty()) return ofCueWithoutLevels;
    return upgradeableParams[static_cast<size_t>(
        Clamp(level, 0, static_cast<int>(upgradeableParams.size()) - 1))];
}

PoolCueParams PoolCueDefinition::currentUpgradeableParam() const {
    return GetUpgradeableParam(currentLevel()) * WearFactor();
}

// Of a worn cue, what it is once repaired.
const PoolCueParams& PoolCueDefinition::nextUpgradeableParam() const {
    const bool isWorn = config_->useDetritionFactor && isBroken();
    return GetUpgradeableParam(currentLevel() + (isWorn ? 0 : 1));
}

// -- For the player's eyes

DisplayPropertiesForParam PoolCueDefinition::GetDisplayProperties(const PoolCueParams& params,
                                                                  CuProperty property) const {
    const float stat = params.GetStatsValueForPropertyType(property);
    return {property, stat, static_cast<float>(MathEx::RoundToInt(stat * 100))};
}

DisplayPropertiesForParam PoolCueDefinition::GetDisplayProperties(CuProperty property) const {
    return GetDisplayProperties(currentUpgradeableParam(), property);
}

float PoolCueDefinition::CueQuality(const PoolCueParams& params) const {
    const auto& shown = config_->displayProperties;
    float sum = 0;
    for (const auto& each : shown)
        sum += 100 * Clamp01(GetDisplayProperties(params, each.property).fill);
    return config_->keepQualityTo100 && !shown.empty() ? sum / static_cast<float>(shown.size()) : sum;
}

L10NString SeasonName(int season) { return Loc::Format("season {0}", season + 1).ToTitle(); }

L10NString PoolCueDefinition::GetPropertyName(CuProperty property) {
    switch (property) {
    case CuProperty::Spin:
        return L10N("spin").ToTitle();
    case CuProperty::A_i_m:
        return L10N("aim").ToTitle();
    case CuProperty::Power:
        return L10N("power").ToTitle();
    case CuProperty::AddedTime:
        return L10N("extra time").ToTitle();
    case CuProperty::A_i_mDst:
        return L10N("accuracy").ToTitle();
    case CuProperty::A_i_mBack:
        return L10N("aim back").ToTitle();
    case CuProperty::Break:
        return L10N("break").ToTitle();
    default:
        return L10N(EnumText(property));
    }
}

// -- The cue itself

float PoolCueDefinition::GetMaxPropertyForType(CuProperty property) const {
    switch (property) {
    case CuProperty::Spin:
        return spinMultiplierXZ + spinMultiplierY;
    case CuProperty::A_i_m:
    case CuProperty::A_i_mSeparate3D:
    case CuProperty::A_i_mSeparate2D:
        return aimLineLengthWithDistance.avg() * aimDistance.avg();
    case CuProperty::Power:
        return speedRange.max;
    case CuProperty::AddedTime:
        return addedTime;
    case CuProperty::Weight:
        return weight;
    default:
        return 0;
    }
}

float PoolCueDefinition::GetAimLineLength(float normDistance) const {
    return aimLineLengthWithDistance.Lerp(aimDistance.InverseLerp(normDistance));
}

float PoolCueDefinition::BackLineLength() const {
    const FloatRange all = config_->VisualValueRange(CuProperty::A_i_m);
    return all.InverseLerp(GetMaxPropertyForType(CuProperty::A_i_m)) * config_->backMult +
           config_->baseBackLen;
}

// -- In play

float PoolCueDefinition::GetStats(const PoolCueParams& params, CuProperty property) const {
    const CueBoosts& boosts = CueBoosts::Current();
    float stat = params.GetStatsValueForPropertyType(property);
    if (boosts.training) stat += boosts.training(property) / 100;
    if (const ChalkDefinition* chalk = ChalkDefinitionDB::selectedChalk()) {
        stat += chalk->GetFillAmountForProperty(property);
        if (!ChalkDefinitionDB::instance()->canTotalStatsGoOver100) stat = Clamp01(stat);
    }
    if (boosts.deck) stat += boosts.deck(property) / 100;
    return stat * WearFactor();
}

float PoolCueDefinition::GetValue(const PoolCueParams& params, CuProperty property, float statsExtra) const {
    return config_->mainAbsoluteDistribution.GetValue(property, GetStats(params, property) + statsExtra);
}
