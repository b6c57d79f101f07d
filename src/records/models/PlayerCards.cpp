/*
 * Numbers the members of cards, their attributes and the card collection.
 */
#include "records/models/PlayerCards.h"

#include "records/RecordType.h"

// cardTemplateId comes before cardId, so number 1 is the template, not the card.
RECORD(ProtoModels::PlayerCards::PlayerCard, FIELD(1, cardTemplateId), FIELD(2, cardId),
       FIELD(3, attributes));
RECORD(ProtoModels::PlayerCards::PlayerCardAttribute, FIELD(1, attributeType), FIELD(2, level),
       FIELD(3, experience));
RECORD(ProtoModels::PlayerCards, FIELD(1, activeCardIndex), FIELD(2, cards));
