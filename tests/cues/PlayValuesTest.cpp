#include "cues/ChalkDefinitionDB.h"
#include "cues/PoolCueConfig.h"
#include "cues/PoolCueProperties.h"
#include "economy/CollectableItemsManager.h"
#include "engine/TestGame.h"
#include "profile/KoruPlayerSettings.h"

#include <gtest/gtest.h>

TEST(QualityRange, MapsStatsToValues) {
    DistributionDescriptor::QualityRange range{.minMaxQuality = {2, 8}, .negativeValue = 1};
    struct Case {
        bool canGoIntoNegative;
        float stat, value;
    };
    for (const Case& c : {Case{false, 0.5f, 5},
                          {false, 1.3f, 8},
                          {false, -0.5f, 2},
                          {true, -0.5f, 1.5f},
                          {true, -1, 1},
                          {true, 0, 2}}) {
        range.canGoIntoNegative = c.canGoIntoNegative;
        EXPECT_FLOAT_EQ(range.GetValue(c.stat), c.value) << c.stat << c.canGoIntoNegative;
    }
    range.useCurve = true;
    range.curve = Curve::Linear(0, 1, 1, 0);
    EXPECT_FLOAT_EQ(range.GetValue(0.25f), 6.5f);
}

class CueTest : public testing::Test {
protected:
    TestGame game;
    PoolCueConfig& catalogue = *PoolCueConfig::instance();
    const PoolCueDefinition& cue = *catalogue.GetCueForName("First Frost");

    static void WearOut(const PoolCueDefinition& worn) {
        worn.Change([](auto& item) { item.numOfGamesSinceLastRepair = 1000; });
    }
};

TEST_F(CueTest, ThePersonsCueGetsWhatBoostsAndWearMakeOfIt) {
    PoolCueParams params;
    params.spinStats = 0.9f;
    EXPECT_FLOAT_EQ(cue.GetStats(params, CuProperty::Spin), 0.9f);

    CueBoosts::Current().training = [](CuProperty property) { return property == CuProperty::Spin ? 25 : 0; };
    EXPECT_FLOAT_EQ(cue.GetStats(params, CuProperty::Spin), 1.15f) << "without chalk nothing cuts it";

    ChalkDefinitionDB::SetSelectedChalk(ChalkDefinitionDB::instance()->GetChalk("Lamp Gold"));
    EXPECT_FLOAT_EQ(cue.GetStats(params, CuProperty::Spin), 1);
    CueBoosts::Current().deck = [](CuProperty) { return 20; };
    EXPECT_FLOAT_EQ(cue.GetStats(params, CuProperty::Spin), 1.2f) << "cards come after the cut";

    catalogue.cueDetritionFactor = 0.5f;
    WearOut(cue);
    EXPECT_FLOAT_EQ(cue.GetStats(params, CuProperty::Spin), 0.6f);
    CueBoosts::Current().deck = nullptr;
    EXPECT_FLOAT_EQ(cue.GetStats(params, CuProperty::Spin), 0.5f) << "the cut comes before the wear";
    catalogue.useDetritionFactor = false;
    EXPECT_FLOAT_EQ(cue.GetStats(params, CuProperty::Spin), 1);
}

TEST_F(CueTest, TheLastChalkTakesTheSelectionWithIt) {
    const ChalkDefinition& chalk = *ChalkDefinitionDB::instance()->GetChalk("Schoolroom");
    chalk.SetNumOwned(2);
    ChalkDefinitionDB::SetSelectedChalk(&chalk);
    chalk.SetNumOwned(chalk.numOwned() - 1);
    EXPECT_EQ(ChalkDefinitionDB::selectedChalk(), &chalk);
    chalk.SetNumOwned(chalk.numOwned() - 1);
    EXPECT_FALSE(ChalkDefinitionDB::hasSelectedChalk())
        << "a rematch would be played with chalk that is gone";
    chalk.SetNumOwned(chalk.numOwned() - 1);
    EXPECT_EQ(chalk.numOwned(), 0);
}

TEST_F(CueTest, TheUsedCueIsRememberedAndTheDefaultNeverWearsOut) {
    const PoolCueDefinition& starter = *catalogue.GetDefaultCue();
    EXPECT_EQ(catalogue.GetUsedCue(), &starter);
    WearOut(starter);
    EXPECT_FALSE(starter.isBroken());

    cue.Use();
    EXPECT_EQ(catalogue.GetUsedCue(), &starter) << "it isn't his, or no longer";
    cue.OwnWithoutSpending();
    cue.Change([](auto& item) { item.level = 2.6f; });
    game.Frame();
    KoruPlayerSettings::instance()->ReloadModel();
    const PoolCueProperties used = catalogue.GetUsedCueProperties();
    EXPECT_EQ(used.cue, &cue);
    EXPECT_EQ(used.currentParams()->index, 2);
    EXPECT_EQ(catalogue.GetCueUsedForNameOrDefault("Nobody's"), &starter);
}

// Computer and remote players read the values, the person's are worked out from the stats: a cue must be the
// same in everybody's hands.
TEST_F(CueTest, EveryCueIsWorthTheSameToAll) {
    for (const PoolCueDefinition& each : catalogue.cueDefinitions) {
        for (const PoolCueParams& level : each.upgradeableParams) {
            const PoolCueProperties person(&each, level.index, true), computer(&each, level.index, false);
            const std::string what = each.cueName + " " + std::to_string(level.index);
            EXPECT_NEAR(person.spin(), computer.spin(), 0.002f) << what;
            EXPECT_NEAR(person.speedRange().max, computer.speedRange().max, 0.01f) << what;
            EXPECT_NEAR(person.breakSpeedRange().max, computer.breakSpeedRange().max, 0.01f) << what;
            EXPECT_NEAR(person.aimLineLength(), computer.aimLineLength(), 0.002f) << what;
            EXPECT_NEAR(person.maxAimDistance(), computer.maxAimDistance(), 0.01f) << what;
            EXPECT_NEAR(person.addedTime(), computer.addedTime(), 0.02f) << what;
        }
    }
    const PoolCueProperties weak(catalogue.GetDefaultCue(), 0, true);
    EXPECT_LT(weak.GetVisualNormalizedPower(1, false), 0.5f) << "a weak cue never fills the bar";
}
