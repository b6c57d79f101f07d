#pragma once

#include "base/Range.h"
#include "cues/PoolCueParams.h"
#include "economy/CollectableCardType.h"
#include "economy/ItemType.h"
#include "engine/data/DataAsset.h"
#include "foundation/localisation/L10NString.h"
#include "records/models/CollectableItemsModel.h"

#include <functional>
#include <span>
#include <vector>

class PoolCueConfig;
class SceneObject;

// A stat as screens show it: a bar of 0 to 1 and a number. They add and scale; of two different properties
// the sum is the first one, with nothing in it.
struct DisplayPropertiesForParam {
    CuProperty property = CuProperty::Spin;
    float fill = 0, displayValue = 0;

    friend DisplayPropertiesForParam operator*(DisplayPropertiesForParam a, float factor) {
        return {a.property, a.fill * factor, a.displayValue * factor};
    }
    friend DisplayPropertiesForParam operator+(DisplayPropertiesForParam a, DisplayPropertiesForParam b) {
        if (a.property != b.property) return {a.property};
        return {a.property, a.fill + b.fill, a.displayValue + b.displayValue};
    }
    friend DisplayPropertiesForParam operator-(DisplayPropertiesForParam a, DisplayPropertiesForParam b) {
        return a + b * -1;
    }
    std::string displayValueString() const;
};

// One cue of the catalogue. What the player has made of it, its level and its wear, is in the player's record
// under the cue's name.
class PoolCueDefinition {
public:
    struct CardDefinition {
        std::string spriteName;
        CollectableCardType type = CollectableCardType::Normal; // how rare the cue is
        int season = 0;
        std::string styleName;
        FIELDS(CardDefinition, NoBase, spriteName, type, season, styleName)
    };

    virtual ~PoolCueDefinition() = default;

    ItemType itemType = ItemType::Cue;
    std::string cueName; // the player reads it, too
    std::string spriteName, manufacturerName;
    Ref<SceneObject> cuePrefab; // its model, a template with a CueModelPrefab
    CardDefinition cardDefinition;
    int price = 0;
    CurrencyType priceCurrencyType = CurrencyType::coins;
    bool isDefaultCue = false;           // everybody has it, and it never wears out
    float energyMult = 1;                // of what the career costs its owner
    std::string specialName;             // for that
    int cueBreakThresholdValue = 0;      // matches; below 1 as all cues
    int64_t secondsToRepairCueValue = 0; // likewise

    // For a cue without levels, and for comparing cues.
    float spinMultiplierXZ = 0, spinMultiplierY = 0;
    FloatRange speedRange;
    float aimLineLength = 0;
    FloatRange aimLineLengthWithDistance, aimDistance;
    float addedTime = 0;
    float weight = 0;

    std::vector<PoolCueParams> upgradeableParams; // the levels

    FIELDS(PoolCueDefinition, NoBase, itemType, cueName, spriteName, manufacturerName, cuePrefab,
           cardDefinition, price, priceCurrencyType, isDefaultCue, energyMult, specialName,
           cueBreakThresholdValue, secondsToRepairCueValue, spinMultiplierXZ, spinMultiplierY, speedRange,
           aimLineLength, aimLineLengthWithDistance, aimDistance, addedTime, weight, upgradeableParams)

    void Init(PoolCueConfig& catalogue, int position);
    int index = 0; // in the catalogue

    // The player's.
    ProtoModels::CollectableItemsModel::Item& collectableItem() const;
    int currentLevel() const;
    bool isUsed() const; // the default cue while none was chosen
    void Use() const;
    bool isSelected() const; // in menus
    void SetSelected() const;
    bool isBroken() const;    // worn out
    float WearFactor() const; // what is left of its stats

    // The nearest there is; a cue needs levels to be asked.
    const PoolCueParams& GetUpgradeableParam(int level) const;
    PoolCueParams currentUpgradeableParam() const; // with its wear
    const PoolCueParams& nextUpgradeableParam() const;
    const PoolCueParams& prevUpgradeableParam() const { return GetUpgradeableParam(currentLevel() - 1); }
    const PoolCueParams& maxUpgradeableParam() const { return upgradeableParams.back(); }
    FloatRange GetBoundsForProperty(CuProperty property) const; // from the first level to the last

    DisplayPropertiesForParam GetDisplayProperties(const PoolCueParams& params, CuProperty property) const;
    virtual DisplayPropertiesForParam GetDisplayProperties(CuProperty property) const;
    float CueQuality(const PoolCueParams& params, std::span<const CuProperty> properties) const;
    float CurrentCueQuality(std::span<const CuProperty> properties) const;

    // The cue itself, whatever its level.
    float GetMaxPropertyForType(CuProperty property) const;
    virtual float GetAimLineLength(float normDistance) const;
    virtual float BackLineLength() const;

    // The stat as it works for the player now: with training, chalk, deck cards and wear.
    float GetStats(const PoolCueParams& params, CuProperty property) const;
    // And what that is worth in play.
    float GetValue(const PoolCueParams& params, CuProperty property, float statsExtra) const;

    const PoolCueConfig& config() const { return *config_; }
    static L10NString GetPropertyName(CuProperty property);

private:
    PoolCueConfig* config_ = nullptr;
};

// What else makes the player's cue better, in percent points. The rooms that have it to give say so here.
struct CueBoosts {
    std::function<float(CuProperty)> training, deck;
    static CueBoosts& Current();
};
