#pragma once

#include "base/Range.h"
#include "economy/CollectableCardType.h"
#include "economy/LootBoxType.h"
#include "engine/data/Fields.h"

#include <string>
#include <vector>

// Outcomes with weights. The weights need no sum; of those that are all 0 the last outcome wins.
class Chances {
public:
    void Clear() { entries.clear(); }
    void Chance(float weight, int outcome) { entries.push_back({weight, outcome}); }
    void Chance(float weight, bool outcome) { Chance(weight, outcome ? 1 : 0); }
    void Chance(float weight, CollectableCardType outcome) { Chance(weight, static_cast<int>(outcome)); }
    int GetRandomInt() const; // needs an entry
    bool GetRandomBool() const { return GetRandomInt() == 1; }

private:
    struct ChanceDesc {
        float chance = 0;
        int outcome = 0;
    };
    std::vector<ChanceDesc> entries;
};

// A whole number: any of a range, or one of a list by weight.
struct IntRandom {
    enum class Type { MinMax, Probability };
    friend ENUM_NAMES(Type, MinMax, Probability);
    struct Probability {
        float probability = 0;
        int value = 0;
        FIELDS(Probability, NoBase, probability, value)
    };

    Type myType = Type::MinMax;
    IntRange minMaxRange;
    std::vector<Probability> probabilities;
    FIELDS(IntRandom, NoBase, myType, minMaxRange, probabilities)

    int NextRandom() const;
};

struct DurationDefinition {
    int seconds = 0, minutes = 0, hours = 0, days = 0;
    FIELDS(DurationDefinition, NoBase, seconds, minutes, hours, days)
    int TotalSeconds() const { return seconds + 60 * (minutes + 60 * (hours + 24 * days)); }
};

enum class LootElementType { Coins, Cash, Cue, Chalk, DeckCard };
ENUM_NAMES(LootElementType, Coins, Cash, Cue, Chalk, DeckCard)

struct LootItemDescription {
    LootElementType elementType = LootElementType::Coins;
    std::string cueName;
    int quantity = 0;
    FIELDS(LootItemDescription, NoBase, elementType, cueName, quantity)
};

// A fixed content in place of a drawn one.
struct PredefinedLoot {
    bool usePredefinedLoot = false;
    std::vector<LootItemDescription> loot;
    FIELDS(PredefinedLoot, NoBase, usePredefinedLoot, loot)
};

// What one kind of box gives in one season. Chances are weights against each other, those of new cues and of
// enforcing one are percent.
struct LootDescription {
    bool overrideTime = false;
    DurationDefinition durationTillOpen;
    bool giveEvenWhenLoose = false; // such a box consoles, too
    PredefinedLoot predefinedLoot;
    IntRange coinsRange;
    IntRandom cashRange;

    // Cards of cues.
    int cardCount = 3;
    int guaranteedRareCount = 0, guaranteedEpicCount = 0;
    float chanceForNewCue = 0;
    int maxNewCuesPerDrop = 100;
    float newNormalChance = 0, newRareChance = 0, newEpicChance = 0;
    float chanceToEnforceGetCue = 0;    // of another rarity, when the drawn one has no new cue left
    float ownedRare = 0, ownedEpic = 0; // of a card more in each box, once such a cue is owned
    float normalChance = 0, rareChance = 0, epicChance = 0;
    FloatRange normalMinMaxQuantity{4, 100}, rareMinMaxQuantity{4, 100}, epicMinMaxQuantity{4, 100};
    bool canGiveMoveThanOneCardPerNewCue = false;
    bool useSeparateMinMaxForNew = false;
    FloatRange newNormalMinMaxQuantity{4, 100}, newRareMinMaxQuantity{4, 100}, newEpicMinMaxQuantity{4, 100};
    int minSeason = 0;

    bool givesChalks = false;
    float normalChalkChance = 0, rareChalkChance = 0, epicChalkChance = 0;
    FloatRange normalChalkMinMaxQuantity{4, 100}, rareChalkMinMaxQuantity{4, 100},
        epicChalkMinMaxQuanity{4, 100};

    bool givesDeckCards = false;
    float normalDeckCardChance = 0, rareDeckCardChance = 0, epicDeckCardChance = 0;
    FloatRange normalDeckCardMinMaxQuantity{4, 100}, rareDeckCardMinMaxQuantity{4, 100},
        epicDeckCardMinMaxQuantity{4, 100};

    FIELDS(LootDescription, NoBase, overrideTime, durationTillOpen, giveEvenWhenLoose, predefinedLoot,
           coinsRange, cashRange, cardCount, guaranteedRareCount, guaranteedEpicCount, chanceForNewCue,
           maxNewCuesPerDrop, newNormalChance, newRareChance, newEpicChance, chanceToEnforceGetCue, ownedRare,
           ownedEpic, normalChance, rareChance, epicChance, normalMinMaxQuantity, rareMinMaxQuantity,
           epicMinMaxQuantity, canGiveMoveThanOneCardPerNewCue, useSeparateMinMaxForNew,
           newNormalMinMaxQuantity, newRareMinMaxQuantity, newEpicMinMaxQuantity, minSeason, givesChalks,
           normalChalkChance, rareChalkChance, epicChalkChance, normalChalkMinMaxQuantity,
           rareChalkMinMaxQuantity, epicChalkMinMaxQuanity, givesDeckCards, normalDeckCardChance,
           rareDeckCardChance, epicDeckCardChance, normalDeckCardMinMaxQuantity, rareDeckCardMinMaxQuantity,
           epicDeckCardMinMaxQuantity)

    bool hasGuaranteedRare() const { return guaranteedRareCount > 0; }
    bool hasGuaranteedEpic() const { return guaranteedEpicCount > 0; }
    bool hasGuaranteedCards() const { return hasGuaranteedRare() || hasGuaranteedEpic(); }

    FloatRange MinMaxQuantityForType(CollectableCardType rarity) const;
    FloatRange NewMinMaxQuantityForType(CollectableCardType rarity) const;
    FloatRange ChalkMinMaxQuantityForType(CollectableCardType rarity) const;
    FloatRange DeckCardMinMaxQuantityForType(CollectableCardType rarity) const;
};
