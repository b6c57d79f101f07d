#pragma once

#include "boxes/LootDescription.h"
#include "economy/MultiplayerRoomType.h"
#include "economy/SingleCurrencyPrice.h"
#include "engine/data/DataAsset.h"
#include "engine/text/Dates.h"
#include "foundation/localisation/L10NString.h"

struct Loot;

// One kind of box, with what is in it by where it came from and by season.
struct BoxDescriptor {
    struct Variation {
        using Subtype = LootBoxSubtype;
        using LootDescription = ::LootDescription;

        Subtype subtype = Subtype::Normal;
        bool overridePriceToFree = false; // opens at once and for nothing
        bool preciseGiveRules = false;    // owes the player what chance has denied
        std::vector<LootDescription> seasonLoot;
        FIELDS(Variation, NoBase, subtype, overridePriceToFree, preciseGiveRules, seasonLoot)

        const LootDescription& GetForSeason(int season) const; // or the last there is
    };

    std::string name; // the player reads it, too
    LootBoxType type = LootBoxType::Box1;
    float minutesTillOpen = 0, secondsTillOpen = 0;
    std::string spriteName;
    float costMultiplierForOpenEarly = 1.1f;
    std::vector<Variation> variations;
    FIELDS(BoxDescriptor, NoBase, name, type, minutesTillOpen, secondsTillOpen, spriteName,
           costMultiplierForOpenEarly, variations)

    L10NString L10NName() const { return L10N(name).ToTitle(); }
    TimeSpan durationTillOpen() const;

    const Variation& GetVariationOrDefault(LootBoxSubtype subtype) const; // or the first
    // Draws the content; whoever shows it then calls Loot::GiveLootToPlayer.
    Loot CreateLoot(const Variation& variation, int season) const;
    Loot CreateLoot(int variationIndex, int season) const;
};

// Which boxes the player gets, one after another: the first ones once, the others for ever.
struct BoxDropRates {
    struct Box {
        LootBoxType boxType = LootBoxType::Box1;
        LootBoxSubtype subtype = LootBoxSubtype::Normal;
        FIELDS(Box, NoBase, boxType, subtype)
    };
    std::vector<Box> predefinedStartBoxes, boxes;
    FIELDS(BoxDropRates, NoBase, predefinedStartBoxes, boxes)

    int TotalBoxCount() const { return static_cast<int>(predefinedStartBoxes.size() + boxes.size()); }
    Box GetBoxForIndex(int index) const;
};

// Makes such a sequence, for whoever writes the content: `build/bin/economy --boxes` prints it.
struct BoxDropRateGenerator {
    struct BoxFrequency {
        IntRange startOccurenceRange,
            offsetRange;                  // where the first one lies, how far others leave their place
        IntRange destroyBoxesAroundRange; // no lesser box lies there
        int totalCount = 0;
        std::vector<LootBoxType> boxTypeList; // in turns
        FIELDS(BoxFrequency, NoBase, startOccurenceRange, offsetRange, destroyBoxesAroundRange, totalCount,
               boxTypeList)
    };
    int seed = 0, totalCount = 0;
    LootBoxType fillerBoxType = LootBoxType::Box1;
    std::vector<BoxFrequency> frequencies;
    std::vector<LootBoxType> setTypes; // at the beginning
    FIELDS(BoxDropRateGenerator, NoBase, seed, totalCount, fillerBoxType, frequencies, setTypes)

    BoxDropRates GenerateDropRates() const;
};

// Cards face down on a table, of which the player keeps some.
struct FlipCardLoot {
    struct GivablePropertyDescriptor {
        IntRange valueRange;
        float chance = 0;
        FIELDS(GivablePropertyDescriptor, NoBase, valueRange, chance)
    };

    std::string name;
    int minSeason = 0, maxSeason = 0;
    float chanceForCue = 0, chanceForCoins = 0, chanceForCash = 0;
    float chanceForNormal = 0, chanceForRare = 0, chanceForEpic = 0;
    std::vector<GivablePropertyDescriptor> coins, cash;
    int rows = 2, columns = 2;
    int numberOfCardsPlayerCanKeep = 1;
    PredefinedLoot predefinedLoot;
    FIELDS(FlipCardLoot, NoBase, name, minSeason, maxSeason, chanceForCue, chanceForCoins, chanceForCash,
           chanceForNormal, chanceForRare, chanceForEpic, coins, cash, rows, columns,
           numberOfCardsPlayerCanKeep, predefinedLoot)

    int totalLoot() const { return rows * columns; }
    Loot GetLoot() const;
};

// All there is to know about boxes, but not whose they are: that is LootBoxesBackend.
class LootBoxesDB : public DataAsset {
public:
    using BoxDescriptor = ::BoxDescriptor;
    using BoxDropRates = ::BoxDropRates;
    using FlipCardLoot = ::FlipCardLoot;
    struct RoomOverrideLoot {
        MultiplayerRoomType roomType = MultiplayerRoomType::PeeWee;
        bool giveLootBox = false;
        int lootBoxSeason = 0;
        FIELDS(RoomOverrideLoot, NoBase, roomType, giveLootBox, lootBoxSeason)
    };

    bool disable = false; // matches fill no progress box
    bool preferLowSeasonLoot = false;
    int numberOfLowSeasons = 2;
    int numberOfSpaces = 4;

    // What it costs to open a box now.
    float speedupTimeDivision = 15; // minutes for each cash, above one and a half hours
    int minPriceForSpeedup = 0, maxPriceForSpeedup = 10000;
    float minMinutesForPricing = 0;
    bool usePriceScaler = false;
    float timePriceScaler = 1;

    int toCollectForProgressBox = 0, stackSizeForProgressBox = 0, stackSizeForFreeBox = 2;
    std::vector<BoxDescriptor> boxes;
    std::vector<FlipCardLoot> cardDescriptors;
    std::vector<BoxDropRates> dropRates; // the first one counts
    std::vector<BoxDropRateGenerator> boxDropRateGenerators;
    std::vector<RoomOverrideLoot> roomLootOverrides;

    FIELDS(LootBoxesDB, DataAsset, disable, preferLowSeasonLoot, numberOfLowSeasons, numberOfSpaces,
           speedupTimeDivision, minPriceForSpeedup, maxPriceForSpeedup, minMinutesForPricing, usePriceScaler,
           timePriceScaler, toCollectForProgressBox, stackSizeForProgressBox, stackSizeForFreeBox, boxes,
           cardDescriptors, dropRates, boxDropRateGenerators, roomLootOverrides)

    static LootBoxesDB* instance();

    // None when there is none.
    const BoxDescriptor* GetBox(LootBoxType type) const;
    const RoomOverrideLoot* GetRoomOverrideLoot(MultiplayerRoomType room) const;
    const FlipCardLoot* GetFlipCardLoot(const std::string& name) const;

    SingleCurrencyPrice PriceForTime(TimeSpan left) const;

    Loot CreateLootForFreeBox() const;
    Loot CreateLootForProgressBox() const;
};
