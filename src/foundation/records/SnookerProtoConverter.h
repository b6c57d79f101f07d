#pragma once

#include "engine/data/FieldType.h"

#include <exception>
#include <memory>

struct RecordTable;

// Copies between the classes that the game plays with and the records that it stores and sends. Fields meet
// by name: every field of the record needs one in the game class, which may have more. On the way to the game
// they take exactly what the record holds, so the start values of the game class do not count.
class SnookerProtoConverter {
public:
    // A record holds a number that the game's enumeration does not know. No object is made then.
    struct CantConvertException : std::exception {};

    // None of none.
    template<class Record, class Game> static std::shared_ptr<Record> ToRecord(const Game* game) {
        if (!game) return nullptr;
        auto record = std::make_shared<Record>();
        FillRecord(Record::recordTable, record.get(), FieldsOf(*const_cast<Game*>(game)));
        return record;
    }
    template<class Game, class Record> static std::unique_ptr<Game> ToGame(const Record* record) {
        if (!record) return nullptr;
        auto game = std::make_unique<Game>();
        FillGame(FieldsOf(*game), Record::recordTable, record);
        return game;
    }

private:
    template<class Game> static FieldList FieldsOf(Game& game) {
        FieldList fields;
        game.ListFields(fields);
        return fields;
    }
    static void FillRecord(const RecordTable& table, void* record, const FieldList& game);
    static void FillGame(const FieldList& game, const RecordTable& table, const void* record);
};
