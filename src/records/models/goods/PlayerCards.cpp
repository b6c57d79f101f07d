/*
 * Field numbers for the player's cards. A card is listed before the attribute record that it
 * contains.
 */
#include "records/models/goods/PlayerCards.h"

#include "records/RecordTable.h"

using namespace ProtoModels;

RECORD(PlayerCards::PlayerCard, FIELD(1, cardTemplateId), FIELD(2, cardId), FIELD(3, attributes));
RECORD(PlayerCards::PlayerCardAttribute, FIELD(1, attributeType), FIELD(2, level), FIELD(3, experience));
RECORD(PlayerCards, FIELD(1, activeCardIndex), FIELD(2, cards));
