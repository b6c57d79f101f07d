#pragma once

#include "base/Color.h"
#include "cues/CueProperty.h"
#include "economy/CollectableCardType.h"
#include "economy/SingleCurrencyPrice.h"
#include "engine/data/DataAsset.h"
#include "foundation/localisation/L10NString.h"

// A chalk makes the cue better for one match against others; then one of it is used up.
class ChalkDefinition {
public:
    struct Stat {
        CuProperty property = CuProperty::Spin;
        float value = 0; // percent points
        FIELDS(Stat, NoBase, property, value)

        float fill() const { return value / 100; }
    };

    std::string name; // the player reads it, too
    std::string description;
    CollectableCardType rarity = CollectableCardType::Normal;
    std::string spriteName, styleName;
    float chance = 1; // against others as rare, when a box gives chalk
    std::vector<Stat> stats;

    FIELDS(ChalkDefinition, NoBase, name, description, rarity, spriteName, styleName, chance, stats)

    L10NString L10NName() const { return L10N(name); }
    float GetValueAmountForProperty(CuProperty property) const;
    float GetFillAmountForProperty(CuProperty property) const {
        return GetValueAmountForProperty(property) / 100;
    }

    int numOwned() const;
    // Never below 0. With the last one goes the selection, so that the next match is not played with it.
    void SetNumOwned(int count) const;
};

// All chalks, and the one that the player has chosen for the next match.
class ChalkDefinitionDB : public DataAsset {
public:
    struct ColorForRarityConfig {
        CollectableCardType rarity = CollectableCardType::Normal;
        Color color;
        FIELDS(ColorForRarityConfig, NoBase, rarity, color)
    };
    struct Offer {
        std::string chalkName;
        int count = 0;
        FIELDS(Offer, NoBase, chalkName, count)
    };
    struct PricedOffer {
        std::string name;
        Offer offer;
        SingleCurrencyPrice price;
        FIELDS(PricedOffer, NoBase, name, offer, price)
    };

    bool canTotalStatsGoOver100 = false; // a cue with chalk can be better than the best
    std::vector<ChalkDefinition> chalkDefinitions;
    std::vector<ColorForRarityConfig> rarityColours;
    bool isChalkAllowed = false;
    std::vector<PricedOffer> offers;

    FIELDS(ChalkDefinitionDB, DataAsset, canTotalStatsGoOver100, chalkDefinitions, rarityColours,
           isChalkAllowed, offers)

    static ChalkDefinitionDB* instance();
    static bool isChalkAllowedSetting() { return instance()->isChalkAllowed; }

    const ChalkDefinition* GetChalk(const std::string& name) const; // none when there is none
    std::vector<const ChalkDefinition*> GetChalksForRarity(CollectableCardType rarity) const;
    Color ColorForRarity(CollectableCardType rarity) const; // white when nothing else is said

    static const ChalkDefinition* selectedChalk();
    static void SetSelectedChalk(const ChalkDefinition* chalk);
    static bool hasSelectedChalk() { return selectedChalk(); }
};
