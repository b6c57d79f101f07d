#include "engine/data/Fields.h"
#include "base/Color.h"
#include "base/Range.h"
#include "engine/TestGame.h"
#include "engine/core/Curve.h"
#include "engine/data/JsonRecord.h"

#include <gtest/gtest.h>

namespace {

enum class Chalk { Blue, Green = 5 };
ENUM_NAMES(Chalk, Blue, Green)

struct Spot {
    Vector3 position;
    std::optional<float> radius;
    FIELDS(Spot, NoBase, position, radius)
};

struct Everything {
    enum class Mode { Off, On };
    friend ENUM_NAMES(Mode, Off, On)

        bool flag = false;
    int8_t small = 0;
    int64_t ticks = 0;
    double exact = 0;
    std::string text;
    Vector2 size;
    Vector3 scale;
    Quaternion rotation;
    Color color;
    FloatRange range;
    IntRange count;
    Curve curve;
    Chalk chalk = Chalk::Blue;
    Mode mode = Mode::Off;
    Spot spot;
    std::vector<Spot> spots;
    std::vector<bool> bits;
    std::array<int, 3> three{};
    float pair[2] = {};
    std::shared_ptr<Spot> absent, present;
    FIELDS(Everything, NoBase, flag, small, ticks, exact, text, size, scale, rotation, color, range, count,
           curve, chalk, mode, spot, spots, bits, three, pair, absent, present)
};

struct MoreThanASpot : Spot {
    std::string owner;
    FIELDS(MoreThanASpot, Spot, owner)
};

constexpr const char* everything = R"({
    // written by hand
    "flag": true, "small": -5, "ticks": 639029198450000001, "exact": 0.1, "text": "\"Zoë\" \u00e9\ud83c\udfb1",
    "size": [3, 4], "scale": 2, "rotation": [0, 90, 0], "color": "#ff0000", "range": 3, "count": [1, 2],
    "curve": [[0, 0], [1, 2]], "chalk": "Green", "mode": "On",
    "spot": {"position": [1, 2, 3]}, "spots": [{"radius": 2.5}, {}], "bits": [true, false],
    "three": [1, 2], "pair": [8, 9], "present": {"radius": 1},
})";

TEST(Fields, EveryKindIsReadWrittenAndReadAgain) {
    Log::Capture log;
    Everything first, second;
    ASSERT_TRUE(ReadRecord(everything, first)) << log.lines;
    ASSERT_TRUE(ReadRecord(RecordToJson(first), second)) << log.lines;
    for (const Everything& read : {first, second}) {
        EXPECT_TRUE(read.flag);
        EXPECT_EQ(read.small, -5);
        EXPECT_EQ(read.ticks, 639029198450000001);
        EXPECT_EQ(read.exact, 0.1);
        EXPECT_EQ(read.text, "\"Zoë\" é🎱");
        EXPECT_EQ(read.size.y, 4);
        EXPECT_EQ(read.scale, (Vector3{2, 2, 2}));
        EXPECT_EQ(read.rotation, Quaternion::Euler(0, 90, 0));
        EXPECT_EQ(read.color, (Color{1, 0, 0, 1}));
        EXPECT_EQ(read.range.min + read.range.max, 6);
        EXPECT_EQ(read.count.max, 2);
        EXPECT_FLOAT_EQ(read.curve(0.25f), 0.5f);
        EXPECT_EQ(read.chalk, Chalk::Green);
        EXPECT_EQ(read.mode, Everything::Mode::On);
        EXPECT_EQ(read.spot.position, (Vector3{1, 2, 3}));
        ASSERT_EQ(read.spots.size(), 2u);
        EXPECT_EQ(read.spots[0].radius, 2.5f);
        EXPECT_FALSE(read.spots[1].radius);
        EXPECT_EQ(read.bits, (std::vector<bool>{true, false}));
        EXPECT_EQ(read.three, (std::array{1, 2, 0}));
        EXPECT_EQ(read.pair[1], 9);
        EXPECT_FALSE(read.absent);
        ASSERT_TRUE(read.present);
        EXPECT_EQ(read.present->radius, 1.0f);
    }
}

TEST(Fields, JsonFromOutsideIsTakenAsFarAsItFits) {
    Everything read;
    read.small = 7;
    read.text = "kept";
    EXPECT_TRUE(ReadRecord(R"({"unknown": {"a": [1]}, "small": 300, "text": null, "flag": true})", read));
    EXPECT_TRUE(read.flag);
    EXPECT_EQ(read.small, 7);
    EXPECT_EQ(read.text, "kept");

    MoreThanASpot derived;
    EXPECT_TRUE(ReadRecord(R"({"radius": 4, "owner": "Ann"})", derived));
    EXPECT_EQ(RecordToJson(derived), R"({"position":[0,0,0],"radius":4,"owner":"Ann"})");

    std::vector<Spot> spots;
    EXPECT_TRUE(ReadRecord(R"([{"radius": 1}, {"radius": "wide"}])", spots));
    EXPECT_EQ(RecordToJson(spots), R"([{"position":[0,0,0],"radius":1},{"position":[0,0,0],"radius":0}])");
    EXPECT_FALSE(ReadRecord("{}", spots));

    for (const char* broken : {"", "{", "[1]", "{\"flag\": tru}", "{\"flag\" true}", "{} {}",
                               "{\"text\": \"\\u12\"}", "{\"small\": 01}", "\"text\""})
        EXPECT_FALSE(ReadRecord(broken, read)) << broken;
    EXPECT_FALSE(ReadRecord(std::string(100000, '['), read));
}

} // namespace
