/*
 * Plain records for the player's cards, each with a list of attributes, and the index of the
 * active one.
 */
#pragma once

#include "records/Record.h"

namespace ProtoModels {

struct PlayerCards {
    struct PlayerCardAttribute {
        int32_t attributeType = 0;
        float level = 0;
        float experience = 0;

        static const RecordTable recordTable;
    };

    struct PlayerCard {
        std::optional<std::string> cardTemplateId;
        std::optional<std::string> cardId;
        RecordList<PlayerCardAttribute> attributes;

        static const RecordTable recordTable;
    };

    // Starts at 0 even while cards is empty, so check the size before using it as an index.
    int32_t activeCardIndex = 0;
    RecordList<PlayerCard> cards;

    static const RecordTable recordTable;
};

} // namespace ProtoModels
