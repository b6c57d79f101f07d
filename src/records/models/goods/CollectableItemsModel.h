#pragma once

#include "records/Record.h"

namespace ProtoModels {

// Cues, cards and chalks that the player collects.
struct CollectableItemsModel {
    // A cue or a deck card, found by its name.
    struct Item {
        std::optional<std::string> name;
        float level = 0;                        // the whole part is the level reached
        int32_t currentLevelCollectedCount = 0; // cards towards the next level
        int32_t totalCollectedCount = 0;        // owned when above 0
        bool hasBeenLookedAt = false;
        int64_t timeOfLastRepair = 0;
        int32_t numOfGamesSinceLastRepair = 0; // the wear
        bool isBeingRepaired = false;
        bool hasBeenUnlocked = false;
        bool hasBeenUsed = false;
        bool hasArrived = false;
        int64_t timeWhenImportStarted = 0;
        bool needsToArrive = false;
        int64_t timeWhenGotNewCueTicks = 0;
        bool needsToBeUnlockedByCollectingMinCards = false;
        int32_t totalNumberOfMultiplayerGamesPlayed = 0;
        int64_t timeWhenStartedUpgradingTics = 0;
        bool isUpgrading = false;
        int32_t upgradingLevel = 0; // index of the step being made
        int32_t lastSeenUpgradeLevel = 0;

        static const RecordTable recordTable;
    };

    struct TimeLimitedCard {
        std::optional<std::string> cardName;
        int32_t numberAvailable = 0;
        int32_t numberPurchased = 0;
        bool cardPlaced = false;
        bool noCardAvailable = false;
        bool wasUnlockedWithPayment = false;
        bool hasBeenLookedAt = false;

        static const RecordTable recordTable;
    };

    // The shop's offers of the day, by slot.
    struct TimeLimitedCards {
        RecordList<TimeLimitedCard> cards;
        int64_t timeWhenLastChanged = 0;

        static const RecordTable recordTable;
    };

    struct ConsumableChalk {
        std::optional<std::string> name;
        int32_t numOwned = 0;

        static const RecordTable recordTable;
    };

    struct ConsumableChalks {
        RecordList<ConsumableChalk> chalks;

        static const RecordTable recordTable;
    };

    struct Deck {
        RecordList<std::string> items;

        static const RecordTable recordTable;
    };

    struct VarietyItem {
        std::optional<std::string> name;
        int32_t varietyIndex = 0;
        bool owned = false;

        static const RecordTable recordTable;
    };

    struct VarietyItems {
        RecordList<VarietyItem> items;

        static const RecordTable recordTable;
    };

    RecordList<Item> items;
    std::shared_ptr<TimeLimitedCards> timeLimitedCards;
    std::shared_ptr<ConsumableChalks> consumableChalks;
    std::shared_ptr<Deck> cardDeck;
    std::shared_ptr<VarietyItems> varietyItems;

    static const RecordTable recordTable;
};

} // namespace ProtoModels
