#pragma once

#include "cues/CueParts.h"
#include "cues/DistributionDescriptor.h"
#include "cues/PoolCueManufacturer.h"
#include "cues/TimeLimitedCues.h"
#include "economy/TimeRelatedPriceDescriptor.h"
#include "engine/core/Event.h"

class PoolCueProperties;

// The catalogue of cues, and what their stats are worth in play.
class PoolCueConfig : public DataAsset {
public:
    using PoolCueDefinition = ::PoolCueDefinition;
    using PoolCueParams = ::PoolCueParams;
    using PoolCueManufacturer = ::PoolCueManufacturer;
    using Cues = std::vector<const PoolCueDefinition*>;
    using CueFilterDelegate = std::function<bool(const PoolCueDefinition&)>;

    struct PropertyDescription {
        CuProperty property = CuProperty::Spin;
        FIELDS(PropertyDescription, NoBase, property)
    };

    // What a stage of the career costs who owns a special cue, and the words for it.
    struct EnergyReduction {
        int endEnergy = 0, startEnergy = 0;
        float reductionPercent = 0;
        L10NString text;
    };

    // Wear.
    bool useDetritionFactor = false; // worn cues play worse:
    float cueDetritionFactor = 0;
    int cueBreakThreshold = 1; // matches since the last repair
    int64_t secondsToRepairCue = 0;
    bool canUseBrokenCue = false; // may still be chosen
    bool autoRepairCue = false;

    // Not to wait costs cash.
    TimeRelatedPriceDescriptor fixPrice, upgradePrice;
    float minArrivalTimePrice = 0, maxArrivalTimePrice = 100000;

    // Shop and sponsors.
    bool isCardShopEnabled = false;
    int newCueCostMod = 5; // the card of a cue that is not owned costs so many times as much
    TimeLimitedCues timeLimitedCues;
    std::vector<PoolCueManufacturer> cueManufacturers;
    float sponsorshipBaseRewardMod = 10, sponsorshipBronzeRewardCostMod = 1.5f,
          sponsorshipSilverRewardCostMod = 1.25f, sponsorshipGoldRewardCostMod = 1;

    // Aim lines.
    bool useLinearAimDecrease = false;
    bool useSeparateAimFor2D = false;
    float baseBackLen = 0.5f, backMult = 6;

    float minCueSpeedForPower = 0, minCueSpeedForBreakPower = 0; // of the softest strike
    bool keepQualityTo100 = false; // the quality is the average of its parts, not their sum
    DistributionDescriptor mainAbsoluteDistribution;
    std::vector<UpgradeStats> upgradeStatsList; // by rarity, for cues that have a sheet
    // What holds for cues that don't say otherwise. A card wears the cue's own drawing and its rarity's
    // style.
    Ref<SceneObject> usualModel;
    bool canUseBrokenCueSingleplayer = false;
    std::vector<PoolCueDefinition> cueDefinitions;
    std::vector<PropertyDescription> displayProperties; // of screens about cues, in order

    // Cues that are put together from parts; see CueParts.h.
    std::vector<PoolCueDefinition> cueParts;
    PartsConfig partsConfig;
    SynergyConfig synergyConfig;

    FIELDS(PoolCueConfig, DataAsset, useDetritionFactor, cueDetritionFactor, cueBreakThreshold,
           secondsToRepairCue, canUseBrokenCue, autoRepairCue, fixPrice, upgradePrice, minArrivalTimePrice,
           maxArrivalTimePrice, isCardShopEnabled, newCueCostMod, timeLimitedCues, cueManufacturers,
           sponsorshipBaseRewardMod, sponsorshipBronzeRewardCostMod, sponsorshipSilverRewardCostMod,
           sponsorshipGoldRewardCostMod, useLinearAimDecrease, useSeparateAimFor2D, baseBackLen, backMult,
           minCueSpeedForPower, minCueSpeedForBreakPower, keepQualityTo100, mainAbsoluteDistribution,
           upgradeStatsList, usualModel, canUseBrokenCueSingleplayer, cueDefinitions, displayProperties,
           cueParts, partsConfig, synergyConfig)

    static PoolCueConfig* instance();
    // Another catalogue from now on. Who holds a cue of this one hears of it and lets it go.
    static void ChangeConfigPathToLoad(const std::string& configPath);
    static Event<>& onConfigPathChanged();

    const PoolCueDefinition* GetCueForName(const std::string& cueName) const; // none when there is none
    const PoolCueDefinition* GetCueForNameOrDefault(const std::string& cueName) const;     // else the first
    const PoolCueDefinition* GetCueUsedForNameOrDefault(const std::string& cueName) const; // an opponent's
    const PoolCueDefinition* GetDefaultCue() const;
    const PoolCueDefinition& GetCue(int index) const; // the nearest there is

    const PoolCueDefinition* GetUsedCue() const; // the player's choice
    // What he plays with: his choice, or while that can't be played there, the best of his others that can.
    const PoolCueDefinition* GetCueAtHand(bool isInRoom) const;
    PoolCueProperties GetUsedCueProperties() const;
    PoolCueProperties PropertiesWith(const PoolCueDefinition* cue) const; // and the other parts in use

    // ---- Lists, in the order of the catalogue ----
    Cues GetCues(const CueFilterDelegate& filter) const;
    const PoolCueDefinition* GetFirstCue(const CueFilterDelegate& filter) const; // of those not hidden
    Cues allCuesNotHidden() const;
    Cues collectableCuesNoHidden() const;
    Cues collectableCuesWithCollectablePremiumNoHidden() const; // what boxes give, parts included
    Cues upgradeableAndNewCues() const;
    Cues GetOwnedCues() const;
    Cues GetSinglePlayerCues() const;
    Cues GetBuyableCues() const;
    Cues GetPartialyCollectedCues() const;
    Cues GetAllCuesForGroup(ShopGroup group, bool includeOwned, bool forOriginalShop) const;
    const PoolCueDefinition* GetCue(ShopGroup group, const std::string& cueName) const;
    int maxCollectableCueSeason() const;

    // ---- Manufacturers ----
    const PoolCueManufacturer* GetManufacturer(const std::string& manufacturerName) const;
    // Those with sections in which something opened since the states were saved, and these sections alone.
    std::vector<PoolCueManufacturer> GettNewUnlockedCues() const;
    void SaveLockedState() const;

    // ---- Parts ----
    Cues allParts() const; // the cues, then their parts
    PartsCollection GetPartsCollection(ItemType itemType) const;
    const PoolCueDefinition* GetUsedPart(ItemType itemType) const; // none when none is in use
    LevelPartsCollection GetUsedLevelPartsCollection() const;

    // ---- What the career costs ----
    float currentEnergyMult() const;
    EnergyReduction GetEnergyRequired(int energy) const;
    bool isFreeEnergyActive() const;
    TimeSpan FreeEnergyTimeRemain() const;

    // ---- What it costs not to wait ----
    SingleCurrencyPrice PriceForRepairTime(TimeSpan left) const { return fixPrice.PriceForDuration(left); }
    SingleCurrencyPrice PriceForUpgradeTime(TimeSpan left) const {
        return upgradePrice.PriceForDuration(left);
    }
    SingleCurrencyPrice PriceForArrivalTime(TimeSpan left) const;

    // In menus.
    const PoolCueDefinition* GetSelectedCue(bool mustBeOwned = false) const {
        return mustBeOwned && selectedCue && !selectedCue->isOwned() ? nullptr : selectedCue;
    }
    void SetSelectedCue(const PoolCueDefinition* cue) { selectedCue = cue; }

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
