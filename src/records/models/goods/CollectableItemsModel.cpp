/*
 * Numbers the members of the player's collection. The root record lists its items directly but
 * reaches the offers, chalks, deck and varieties through wrapper records, each with its list at
 * number 1.
 */
#include "records/models/goods/CollectableItemsModel.h"

#include "records/RecordTable.h"

using namespace ProtoModels;

// Related state is spread over several members: repair over 6 to 8, import over 11 to 13 and
// upgrading over 17 to 20. Code that changes one of these states should look at its whole group.
RECORD(CollectableItemsModel::Item, FIELD(1, name), FIELD(2, level), FIELD(3, currentLevelCollectedCount),
       FIELD(4, totalCollectedCount), FIELD(5, hasBeenLookedAt), FIELD(6, timeOfLastRepair),
       FIELD(7, numOfGamesSinceLastRepair), FIELD(8, isBeingRepaired), FIELD(9, hasBeenUnlocked),
       FIELD(10, hasBeenUsed), FIELD(11, hasArrived), FIELD(12, timeWhenImportStarted),
       FIELD(13, needsToArrive), FIELD(14, timeWhenGotNewCueTicks),
       FIELD(15, needsToBeUnlockedByCollectingMinCards), FIELD(16, totalNumberOfMultiplayerGamesPlayed),
       FIELD(17, timeWhenStartedUpgradingTics), FIELD(18, isUpgrading), FIELD(19, upgradingLevel),
       FIELD(20, lastSeenUpgradeLevel));
// One timeWhenLastChanged covers the whole set; a single card has no time of its own.
RECORD(CollectableItemsModel::TimeLimitedCards, FIELD(1, cards), FIELD(2, timeWhenLastChanged));
RECORD(CollectableItemsModel::TimeLimitedCard, FIELD(1, cardName), FIELD(2, numberAvailable),
       FIELD(3, numberPurchased), FIELD(4, cardPlaced), FIELD(5, noCardAvailable),
       FIELD(6, wasUnlockedWithPayment), FIELD(7, hasBeenLookedAt));
RECORD(CollectableItemsModel::ConsumableChalks, FIELD(1, chalks));
RECORD(CollectableItemsModel::ConsumableChalk, FIELD(1, name), FIELD(2, numOwned));
// The deck holds plain strings, not Item records, so levels and counts have to come from items.
RECORD(CollectableItemsModel::Deck, FIELD(1, items));
RECORD(CollectableItemsModel::VarietyItems, FIELD(1, items));
RECORD(CollectableItemsModel::VarietyItem, FIELD(1, name), FIELD(2, varietyIndex), FIELD(3, owned));
RECORD(CollectableItemsModel, FIELD(1, items), FIELD(2, timeLimitedCards), FIELD(3, consumableChalks),
       FIELD(4, cardDeck), FIELD(5, varietyItems));
