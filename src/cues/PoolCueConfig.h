#pragma once

#include "cues/DistributionDescriptor.h"
#include "cues/PoolCueDefinition.h"
#include "engine/core/Event.h"

class PoolCueProperties;

// The catalogue of cues, and what their stats are worth in play.
class PoolCueConfig : public DataAsset {
public:
    using PoolCueDefinition = ::PoolCueDefinition;
    using PoolCueParams = ::PoolCueParams;

    struct PropertyDescription {
        CuProperty property = CuProperty::Spin;
        FIELDS(PropertyDescription, NoBase, property)
        L10NString uiString() const { return PoolCueDefinition::GetPropertyName(property); }
    };

    // Wear.
    bool useDetritionFactor = false; // worn cues play worse:
    float cueDetritionFactor = 0;
    int cueBreakThreshold = 1; // matches since the last repair
    int64_t secondsToRepairCue = 0;

    // Aim lines.
    bool useLinearAimDecrease = false;
    bool useSeparateAimFor2D = false;
    float baseBackLen = 0.5f, backMult = 6;

    float minCueSpeedForPower = 0, minCueSpeedForBreakPower = 0; // of the softest strike
    bool keepQualityTo100 = false; // the quality is the average of its parts, not their sum
    DistributionDescriptor mainAbsoluteDistribution;
    std::vector<PoolCueDefinition> cueDefinitions;
    std::vector<PropertyDescription> displayProperties; // of screens about cues, in order

    FIELDS(PoolCueConfig, DataAsset, useDetritionFactor, cueDetritionFactor, cueBreakThreshold,
           secondsToRepairCue, useLinearAimDecrease, useSeparateAimFor2D, baseBackLen, backMult,
           minCueSpeedForPower, minCueSpeedForBreakPower, keepQualityTo100, mainAbsoluteDistribution,
           cueDefinitions, displayProperties)

    static PoolCueConfig* instance();
    // Another catalogue from now on. Who holds a cue of this one hears of it and lets it go.
    static void ChangeConfigPathToLoad(const std::string& configPath);
    static Event<>& onConfigPathChanged();

    const PoolCueDefinition* GetCueForName(const std::string& cueName) const; // none when there is none
    const PoolCueDefinition* GetCueForNameOrDefault(const std::string& cueName) const;     // else the first
    const PoolCueDefinition* GetCueUsedForNameOrDefault(const std::string& cueName) const; // an opponent's
    const PoolCueDefinition* GetDefaultCue() const;
    const PoolCueDefinition& GetCue(int index) const; // the nearest there is

    const PoolCueDefinition* GetUsedCue() const; // the player's
    PoolCueProperties GetUsedCueProperties() const;

    // In menus.
    const PoolCueDefinition* GetSelectedCue() const { return selectedCue; }
    void SetSelectedCue(const PoolCueDefinition* cue) { selectedCue = cue; }
    void ResetSelectedCue() { selectedCue = nullptr; }

    bool HasValueForPropertyType(CuProperty property) const {
        return mainAbsoluteDistribution.HasValueForProperty(property);
    }
    float MaxSpeed() const;
    FloatRange VisualValueRange(CuProperty property) const;

protected:
    void OnLoaded() override;

private:
    const PoolCueDefinition* selectedCue = nullptr;
};
