#include "cues/PoolCueProperties.h"

#include "cues/PoolCueConfig.h"

#include <algorithm>

PoolCueProperties::PoolCueProperties(LevelPartsCollection parts) : partsCollection(std::move(parts)) {
    const LevelPartsCollection::LevelPart* body = partsCollection.PartForItemType(ItemType::Cue);
    cue = body ? body->part : PoolCueConfig::instance()->GetUsedCue(); // which is seen, if nothing else
    level = body ? body->level : cue ? cue->currentLevel() : 0;
}

const PoolCueParams* PoolCueProperties::currentParams() const {
    return cue->upgradeableParams.empty() ? nullptr : &cue->GetUpgradeableParam(level);
}

DisplayPropertiesForParam PoolCueProperties::GetDisplayProperties(CuProperty property) const {
    if (HasParts())
        return partsCollection.GetDisplayProperties(property) +
               cue->config().synergyConfig.GetDisplayProperties(partsCollection, property);
    return cue->GetDisplayProperties(cue->GetUpgradeableParam(level), property);
}

float PoolCueProperties::Value(CuProperty property, float ofCueWithoutLevels) const {
    if (HasParts())
        return cue->config().mainAbsoluteDistribution.GetValue(property, GetDisplayProperties(property).fill);
    const PoolCueParams* params = currentParams();
    if (!params) return ofCueWithoutLevels;
    return useExtraStats ? cue->GetValue(*params, property, statsExtra)
                         : params->GetValueForPropertyType(property);
}

// -- Strike

float PoolCueProperties::spin() const { return Value(CuProperty::Spin, 0); }

float PoolCueProperties::spinStats() const {
    if (HasParts()) return spin();
    const PoolCueParams* params = currentParams();
    if (!params) return 0;
    return useExtraStats ? cue->GetStats(*params, CuProperty::Spin) : params->spinStats;
}

FloatRange PoolCueProperties::speedRange() const {
    if (!currentParams()) return cue->speedRange;
    return {cue->config().minCueSpeedForPower, Value(CuProperty::Power, 0)};
}

FloatRange PoolCueProperties::breakSpeedRange() const {
    if (HasParts()) // a strong cue breaks hard
        return {cue->config().minCueSpeedForPower,
                cue->config().mainAbsoluteDistribution.GetValue(
                    CuProperty::Break, GetDisplayProperties(CuProperty::Power).fill)};
    if (!currentParams()) return cue->speedRange;
    return {cue->config().minCueSpeedForBreakPower, Value(CuProperty::Break, 0)};
}

float PoolCueProperties::GetSpeedForPower(float power, bool isBreak) const {
    return (isBreak ? breakSpeedRange() : speedRange()).Lerp(power);
}

float PoolCueProperties::addedTime() const { return Value(CuProperty::AddedTime, cue->addedTime); }

// -- Aim

float PoolCueProperties::aimLineLength() const { return Value(CuProperty::A_i_m, cue->aimLineLength); }

float PoolCueProperties::aimLineLengthSeparate3D() const {
    const PoolCueParams* params = currentParams();
    return params && cue->config().HasValueForPropertyType(CuProperty::A_i_mSeparate3D)
               ? cue->GetValue(*params, CuProperty::A_i_mSeparate3D, statsExtra)
               : aimLineLength();
}

float PoolCueProperties::aimLineLengthSeparate2D() const {
    const PoolCueParams* params = currentParams();
    return params && cue->config().HasValueForPropertyType(CuProperty::A_i_mSeparate2D)
               ? cue->GetValue(*params, CuProperty::A_i_mSeparate2D, statsExtra)
               : aimLineLength();
}

float PoolCueProperties::maxAimDistance() const { return Value(CuProperty::A_i_mDst, cue->aimDistance.max); }

float PoolCueProperties::normalizedMaxAimDistanceQuality() const {
    const auto* range = cue->config().mainAbsoluteDistribution.GetForProperty(CuProperty::A_i_mDst);
    return range ? range->minMaxQuality.InverseLerp(maxAimDistance()) : 0;
}

float PoolCueProperties::BackLineLength() const {
    const DistributionDescriptor& distribution = cue->config().mainAbsoluteDistribution;
    if (HasParts() && distribution.HasValueForProperty(CuProperty::A_i_mBack))
        return distribution.GetValue(CuProperty::A_i_mBack, GetDisplayProperties(CuProperty::A_i_m).fill);
    const PoolCueParams* params = currentParams();
    return params ? params->aimBack : cue->BackLineLength();
}

float PoolCueProperties::GetAimLineLength(float normDistance) const {
    const DistributionDescriptor& distribution = cue->config().mainAbsoluteDistribution;
    const auto* lengths = distribution.GetForProperty(CuProperty::A_i_mLWithDistance_Length);
    const auto* distances = distribution.GetForProperty(CuProperty::A_i_mLWithDistance_Dst);
    if (!HasParts() || !lengths || !distances) return cue->GetAimLineLength(normDistance);
    const float stat = Clamp01(GetDisplayProperties(CuProperty::A_i_m).fill);
    return Lerp(lengths->GetValueMin(stat), lengths->GetValue(stat),
                InverseLerp(distances->GetValueMin(stat), distances->GetValue(stat), normDistance));
}

// -- What is shown of it

float PoolCueProperties::GetVisualNormalizedPower(float normPower, bool isBreak) const {
    return GetVisualNormalizedPower(GetSpeedForPower(normPower, isBreak), normPower);
}

float PoolCueProperties::GetVisualNormalizedPower(float currentCueSpeed, float normPower) const {
    const DistributionDescriptor& distribution = cue->config().mainAbsoluteDistribution;
    const auto* power = distribution.GetForProperty(CuProperty::Power);
    const auto* breakPower = distribution.GetForProperty(CuProperty::Break);
    if (!power || !breakPower) return normPower;
    return InverseLerp(std::min(speedRange().min, breakSpeedRange().min),
                       std::max(power->minMaxQuality.max, breakPower->minMaxQuality.max), currentCueSpeed);
}

bool PoolCueProperties::canUseShear() const { return cue->config().mainAbsoluteDistribution.useSpread; }

SpreadDefinition::SpreadSettings PoolCueProperties::GetSpreadSettings(float length, float dot,
                                                                      ControllerType controllerType) const {
    const DistributionDescriptor& distribution = cue->config().mainAbsoluteDistribution;
    const PoolCueParams* params = currentParams();
    if (!distribution.useSpread || !params) return SpreadDefinition::NoSpread();
    const float stat = cue->GetStats(*params, CuProperty::A_i_m);
    return SpreadDefinition::SpreadSettings::Lerp(
        distribution.minSpread.GetCueSpread(length, dot, controllerType),
        distribution.maxSpread.GetCueSpread(length, dot, controllerType),
        distribution.useSpreadCurve ? distribution.spreadCurve(stat) : stat);
}
