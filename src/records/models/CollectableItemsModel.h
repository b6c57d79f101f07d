/*
 * Stores a collection as one list of items plus four groups behind shared pointers: timed cards,
 * chalks, a deck and variety items. The groups start null, so a reader has to test each pointer
 * before use, while items is held directly. A Deck holds plain strings rather than pointers to
 * Item, so a change to an Item does not reach it.
 */
#pragma once

#include "records/Record.h"

namespace ProtoModels {

struct CollectableItemsModel {
    struct Item {
        std::optional<std::string> name;
        // This level is a float, while upgradingLevel and lastSeenUpgradeLevel are integers;
        // comparing them converts the integer to float.
        float level = 0;
        int32_t currentLevelCollectedCount = 0;
        int32_t totalCollectedCount = 0;
        bool hasBeenLookedAt = false;
        // Zero is the starting value, so a stored time of 0 can't be told from one never set.
        int64_t timeOfLastRepair = 0;
        int32_t numOfGamesSinceLastRepair = 0;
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
        // Nothing ties this flag to timeWhenStartedUpgradingTics and upgradingLevel, so code that
        // changes the upgrade state has to write each of them itself.
        bool isUpgrading = false;
        int32_t upgradingLevel = 0;
        int32_t lastSeenUpgradeLevel = 0;

        static const RecordType recordType;
    };

    struct TimeLimitedCard {
        std::optional<std::string> cardName;
        int32_t numberAvailable = 0;
        // Kept apart from numberAvailable: a purchase that should alter both needs two writes.
        int32_t numberPurchased = 0;
        bool cardPlaced = false;
        bool noCardAvailable = false;
        bool wasUnlockedWithPayment = false;
        bool hasBeenLookedAt = false;

        static const RecordType recordType;
    };

    struct TimeLimitedCards {
        RecordList<TimeLimitedCard> cards;
        int64_t timeWhenLastChanged = 0;

        static const RecordType recordType;
    };

    struct ConsumableChalk {
        std::optional<std::string> name;
        int32_t numOwned = 0;

        static const RecordType recordType;
    };

    struct ConsumableChalks {
        RecordList<ConsumableChalk> chalks;

        static const RecordType recordType;
    };

    struct Deck {
        RecordList<std::string> items;

        static const RecordType recordType;
    };

    struct VarietyItem {
        std::optional<std::string> name;
        int32_t varietyIndex = 0;
        bool owned = false;

        static const RecordType recordType;
    };

    struct VarietyItems {
        RecordList<VarietyItem> items;

        static const RecordType recordType;
    };

    RecordList<Item> items;
    std::shared_ptr<TimeLimitedCards> timeLimitedCards;
    std::shared_ptr<ConsumableChalks> consumableChalks;
    std::shared_ptr<Deck> cardDeck;
    std::shared_ptr<VarietyItems> varietyItems;

    static const RecordType recordType;
};

} // namespace ProtoModels
