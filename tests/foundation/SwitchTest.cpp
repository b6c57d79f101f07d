#include "engine/TestGame.h"
#include "foundation/FakePlayer.h"
#include "foundation/core/ConfigBase.h"
#include "foundation/core/RecordFolder.h"
#include "foundation/switches/ABTest.h"
#include "foundation/switches/KoruTest.h"
#include "records/ProtoIO.h"

#include <gtest/gtest.h>

using namespace KoruOptimize;

namespace {

Experiment Groups(std::string guid, int min, int max, std::vector<int> currency) {
    Experiment experiment;
    experiment.guid = std::move(guid);
    experiment.bucketRange = {min, max};
    for (const int value : currency) {
        Variation& variation = experiment.variations.emplace_back();
        variation.properties.push_back({.name = "start_currency", .intVal = value});
    }
    return experiment;
}

TEST(Experiments, ShareTheirRangeEvenly) {
    struct Case {
        int min, max, count, bucket, index;
    };
    for (const Case& c : {Case{0, 100, 3, 32, 0},
                          {0, 100, 3, 33, 1},
                          {0, 100, 3, 99, 2},
                          {0, 50, 2, 24, 0},
                          {0, 50, 2, 25, 1},
                          {0, 50, 2, 49, 1},
                          {10, 12, 3, 10, 0},
                          {10, 12, 3, 11, 0}}) {
        const Experiment experiment =
            Groups("g", c.min, c.max, std::vector<int>(static_cast<size_t>(c.count)));
        EXPECT_EQ(experiment.GetActiveVariation(c.bucket),
                  &experiment.variations[static_cast<size_t>(c.index)])
            << c.bucket;
    }
    EXPECT_FALSE(Groups("g", 0, 50, {1, 2}).GetActiveVariation(50));
    EXPECT_FALSE(Groups("g", 0, 50, {}).GetActiveVariation(5));
}

TEST(Experiments, DrawTheBucketOnceInALife) {
    TestGame game;
    FakePlayer player;
    Optimize first;
    first.Init({});
    EXPECT_EQ(player.saves, 1);
    ASSERT_TRUE(player.experiments && player.experiments->isUserBucketSet);

    player.experiments->userBucket = 37;
    EXPECT_EQ(ProtoIO::SerializeToByteArray(player.experiments.get()), (Bytes{8, 37, 24, 1}));
    Optimize second;
    second.Init({});
    EXPECT_EQ(second.userBucket(), 37);
    EXPECT_EQ(player.saves, 1);
}

TEST(Experiments, TheLastActiveOneAnswers) {
    TestGame game;
    FakePlayer player;
    player.version = ConfigBase::instance()->initialPlayerVersion;
    ExperimentsDefinition definition;
    definition.defaultProperties.properties.push_back({.name = "rooms_path", .strVal = "Everywhere"});
    definition.experiments = {Groups("a", 0, 100, {10}), Groups("b", 0, 100, {20}), Groups("c", 0, 100, {30}),
                              Groups("d", 0, 100, {40})};
    definition.experiments[1].onlyNewUsers = true;
    definition.experiments[2].onlyNewUsers = true;
    definition.experiments[2].acceptsNewUsers = false;
    definition.experiments[3].isArchived = true;
    Optimize optimize;
    optimize.Init(definition);
    EXPECT_EQ(optimize.GetInt("start_currency", 8), 20);
    EXPECT_EQ(optimize.GetString("rooms_path", {}), "Everywhere");
    EXPECT_TRUE(optimize.GetBool("unheard_of", true));
    EXPECT_FALSE(optimize.GetBool("start_currency", true)); // of another type: its empty value

    // An old player was marked on nothing.
    player.experiments = nullptr;
    player.version--;
    optimize.Init(definition);
    EXPECT_EQ(optimize.GetInt("start_currency", 8), 10);
}

TEST(Experiments, OneWithItsOwnBucketDrawsItOnce) {
    TestGame game;
    FakePlayer player;
    Experiment own = Groups("own", 0, 100, {1, 2});
    own.useLocalBucket = true;
    Optimize optimize;
    optimize.Init({});
    const int bucket = optimize.GetUserBucket(own);
    EXPECT_EQ(player.saves, 2);
    for (int i = 0; i < 5; i++)
        EXPECT_EQ(optimize.GetUserBucket(own), bucket);
    EXPECT_EQ(player.saves, 2);
}

TEST(Switches, HoldTheirDefaultsWithoutExperiments) {
    TestGame game;
    FakePlayer player;
    EXPECT_EQ(KoruTest::initialDollarsCount(), 8);
    EXPECT_EQ(KoruTest::numberOfStarsForEliteMode(), 3);
    EXPECT_EQ(KoruTest::controlsIndexsForMultiplayerRooms(), -1);
    EXPECT_EQ(KoruTest::cueConfigPath(), "PoolCueConfig");
    EXPECT_EQ(KoruTest::roomsPositionName(), "Rooms");
    EXPECT_TRUE(KoruTest::isUserChallengesEnabled() && KoruTest::isMultiplayerProfileAvailable() &&
                KoruTest::enablePlayerBreak() && KoruTest::eliteModeEnabled() &&
                KoruTest::isVariableStartingInTopView() && KoruTest::canSkipWin());
    EXPECT_FALSE(ConfigBase::instance()->isCollectingWithStarsEnabled());
}

// ---- Local tests ----

ABTest::Test DrinkTest(std::vector<int> weights) {
    ABTest::Test test;
    test.id = "t1";
    test.starts = {1, 1, 2026};
    test.ends = {31, 12, 2026};
    for (const int weight : weights)
        test.variants.push_back({.randomInfluence = weight});
    return test;
}

TEST(ABTests, AreDrawnOnceAndKept) {
    TestGame game;
    RecordFolder::Open();
    FakePlayer player;
    player.created = game.time.utc;
    ABTest& abTest = *ABTest::instance();
    abTest.tests = {DrinkTest({0, 1})};
    using SimpleTest = SimpleTestCondition;
    const TestCondition outside{
        {{.testType = SimpleTest::TestType::Less, .value = 2},
         {.combine = SimpleTest::CombineType::Or, .testType = SimpleTest::TestType::GEqual, .value = 5}}};
    abTest.tests[0].variants[1].variables = {{ABTest::Variable::StageEnergyCostMult, 2.5f, outside}};

    const auto cost = [&](float stage) {
        return abTest.FloatValue(ABTest::Variable::StageEnergyCostMult, stage, 0, 1);
    };
    while (cost(1) == 1) { // a draw of exactly 0 lands in the first variant
        player.created++;
        Files::Delete(game.folder.path / "abt.bytes");
        abTest.ReloadModel();
    }
    EXPECT_EQ(cost(1), 2.5f);
    EXPECT_EQ(cost(3), 1);
    EXPECT_EQ(cost(5), 2.5f);
    EXPECT_EQ(abTest.IntValue(ABTest::Variable::StageEnergyCostMult, 1), 2);
    EXPECT_EQ(abTest.FloatValue(ABTest::Variable::StageEnergyCostMax, 100), 100);

    const auto stored =
        ProtoIO::LoadFromByteStream<ProtoModels::ABTestData>(*Files::Read(game.folder.path / "abt.bytes"));
    EXPECT_EQ(ProtoIO::SerializeToByteArray(stored.get()), (Bytes{10, 6, 10, 2, 't', '1', 16, 1}));
    abTest.ReloadModel();
    EXPECT_EQ(cost(1), 2.5f);

    abTest.tests[0].variants.resize(1); // the chosen one is gone
    EXPECT_EQ(cost(1), 1);
    abTest.tests[0].ends.day = 40; // no such day
    EXPECT_FALSE(abTest.activeTest());
}

TEST(ABTests, WeighTheirVariants) {
    const ABTest::Test test = DrinkTest({10, 30, 60});
    Random random(3);
    int counts[3] = {};
    for (int i = 0; i < 10000; i++)
        counts[test.GetRandomVariant(random)]++;
    EXPECT_NEAR(counts[0], 1050, 120); // rounding gives the first one half a step more
    EXPECT_NEAR(counts[1], 3000, 200);
    EXPECT_NEAR(counts[2], 5950, 250);
    EXPECT_EQ(DrinkTest({}).GetRandomVariant(random), 0);
}

} // namespace
