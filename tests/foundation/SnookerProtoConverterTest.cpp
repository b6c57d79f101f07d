#include "foundation/records/SnookerProtoConverter.h"

#include "base/Log.h"
#include "base/Vector.h"
#include "engine/data/Fields.h"
#include "records/ProtoIO.h"
#include "records/models/career/Challenge.h"

#include <gtest/gtest.h>

using Converter = SnookerProtoConverter;
using Record = ProtoModels::Snooker::Challenge;

namespace {

enum class BallKind { Stripes, Solids, CueBall = 3 };
ENUM_NAMES(BallKind, Stripes, Solids, CueBall)

struct Ball {
    Vector3 position;
    BallKind type = BallKind::CueBall;
    bool isScaleSet = false;
    float scale = 1;
    int onlyInTheGame = 7;
    FIELDS(Ball, NoBase, position, type, isScaleSet, scale, onlyInTheGame)
};

struct Table {
    std::shared_ptr<Ball> cueBall = std::make_shared<Ball>();
    std::vector<std::shared_ptr<Ball>> balls;
    Vector3 velocityDirection{0, 0, 1};
    float power = 1;
    Vector2 spin{1, 1};
    float spinMult = 1;
    Vector3 velocity, angleVelocity;
    FIELDS(Table, NoBase, cueBall, balls, velocityDirection, power, spin, spinMult, velocity, angleVelocity)
};

} // namespace

TEST(SnookerProtoConverter, CarriesEveryFieldBothWays) {
    Table table;
    table.cueBall->position = {1, 2, 3};
    table.cueBall->onlyInTheGame = 8;
    table.balls = {std::make_shared<Ball>(Ball{{4, 5, 6}, BallKind::Solids, true, 0.5f, 0})};
    table.spin = {0.25f, -0.5f};

    const auto record = Converter::ToRecord<Record::TableState>(&table);
    EXPECT_EQ(record->cueBall->type, 3);
    EXPECT_EQ(record->balls[0]->position->z, 6);

    const auto back = Converter::ToGame<Table>(ProtoIO::Clone(record.get()).get());
    EXPECT_EQ(back->cueBall->position, (Vector3{1, 2, 3}));
    EXPECT_EQ(back->cueBall->onlyInTheGame, 7);
    EXPECT_EQ(back->balls.at(0)->type, BallKind::Solids);
    EXPECT_EQ(back->balls[0]->scale, 0.5f);
    EXPECT_EQ(back->spin, table.spin);
    EXPECT_EQ(back->velocityDirection, table.velocityDirection);
    EXPECT_FALSE((Converter::ToGame<Table, Record::TableState>(nullptr)));
}

TEST(SnookerProtoConverter, WhatTheRecordLacksIsZeroAndNotTheStartOfTheGameClass) {
    const Record::TableState nothing;
    const auto table = Converter::ToGame<Table>(&nothing);
    EXPECT_FALSE(table->cueBall);
    EXPECT_EQ(table->velocityDirection, Vector3());
    EXPECT_EQ(table->power, 0);
}

TEST(SnookerProtoConverter, RefusesNumbersThatTheGameDoesNotKnow) {
    Record::TableState record;
    record.balls.AddNew().type = 2;
    EXPECT_THROW(Converter::ToGame<Table>(&record), Converter::CantConvertException);
}

TEST(SnookerProtoConverter, AnAbsentElementStaysAbsentAndCannotBeSaved) {
    Table table;
    table.balls = {std::make_shared<Ball>(), nullptr};
    const auto record = Converter::ToRecord<Record::TableState>(&table);
    ASSERT_EQ(record->balls.size(), 2u);
    EXPECT_FALSE(record->balls[1]);
    Log::Capture log;
    EXPECT_FALSE(ProtoIO::SerializeToByteArray(record.get()));
}
