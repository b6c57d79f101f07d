#include "ai/PoolAIPlayers.h"
#include "boxes/LootBoxesDB.h"
#include "career/Evening.h"
#include "career/PlayerCareerStages.h"
#include "career/VariableCareerConfig.h"
#include "cues/ChalkDefinitionDB.h"
#include "cues/PoolCueConfig.h"
#include "economy/LockCondition.h"
#include "foundation/switches/KoruAB.h"
#include "multiplayer/MultiplayerRooms.h"
#include "play/stages/PoolChallenges.h"
#include "store/InAppPurchase.h"

#include <gtest/gtest.h>

// Whoever turns a switch in an experiment finds that the game does something else.

namespace {

using Property = KoruOptimize::NamedProperty;

void Turn(std::vector<Property> properties) {
    KoruOptimize::ExperimentsDefinition switches;
    switches.defaultProperties.properties = std::move(properties);
    KoruAB::instance()->optimize.Init(switches);
}

StageDefinition& FirstStage() { return *PlayerCareerStages::instance()->stages.front(); }

std::shared_ptr<PoolGameParams> Level() {
    return VariableCareerConfig::instance()->stages.front()->GetPoolGameParams();
}

PoolGameParams InRoom(std::vector<int> arenas = {}) {
    PoolGameParams params;
    RoomInfo& room = MultiplayerRooms::instance()->rooms.front();
    room.preferTopView = true;
    room.arenaIndexes = std::move(arenas);
    room.FillGame(params, {});
    return params;
}

TEST(Switches, ChangeWhatAMatchIsStartedFrom) {
    const struct {
        std::vector<Property> switches;
        std::function<int()> ask;
    } cases[] = {
        {{{.name = "prefer_top_view", .boolVal = true}},
         [] { return int{PoolGameParams::PoolTutorialParams()->useTopView}; }},
        {{{.name = "prefer_top_view", .boolVal = true},
          {.name = "prefer_low_first_person_view", .boolVal = true}},
         [] { return int{InRoom().preferLowFirstPersonView}; }},
        {{{.name = "multiplayerRoomsOverrideControls", .intVal = 1}}, [] { return InRoom().controlsIndex; }},
        {{{.name = "use_arena_indexes", .boolVal = true}, {.name = "arena_index", .intVal = 1}},
         [] {
             return InRoom({6, 7}).arenaIndex;
         }},
        {{{.name = "Has_FX", .boolVal = true}}, [] { return int{PoolGameParams().hasSpecialEffects}; }},
        {{{.name = "Has_FX_Lite", .boolVal = true}},
         [] { return int{PoolGameParams().hasSpecialEffectsLite}; }},
        {{{.name = "Challenge_Replays_Enabled", .boolVal = true}},
         [] { return int{FirstStage().GetPoolGameParams()->recordMatch}; }},
        {{{.name = "Controls_Stage_Challenge", .intVal = 1}},
         [] { return FirstStage().GetPoolGameParams()->controlsIndex; }},
        {{{.name = "variable_start_top", .boolVal = false}}, [] { return int{Level()->startInTopView}; }},
        {{{.name = "Stars_For_Elite", .intVal = 0}}, [] { return int{FirstStage().isEliteModeEnabled()}; }},
        {{{.name = "variant_career", .boolVal = true}},
         [] {
             return LockFacts::Provided().stageName(0).ToString() == FirstStage().L10NStageName().ToString();
         }},
        {{{.name = "LootBoxesForbidden", .boolVal = true}},
         [] {
             return static_cast<int>(
                 std::ranges::count_if(MultiplayerRooms::instance()->rooms,
                                       [](const auto& room) { return room.shouldGiveLootBoxNow(); }));
         }},
    };
    for (const auto& [switches, ask] : cases) {
        const TestFolder device;
        Evening evening(device);
        Turn({});
        const int before = ask();
        Turn(switches);
        EXPECT_NE(ask(), before) << switches.back().name;
    }
}

TEST(Switches, ChooseOtherCatalogues) {
    const struct {
        const char *name, *kind;
        std::function<std::string()> ask;
    } cases[] = {
        {"variant_career_path", "VariableCareerConfig",
         [] { return VariableCareerConfig::instance()->Name(); }},
        {"rooms_path", "MultiplayerRooms", [] { return MultiplayerRooms::instance()->Name(); }},
        {"ai_players_path", "PoolAIPlayers", [] { return PoolAIPlayers::instance()->Name(); }},
        {"in_app_play", "InAppPurchase", [] { return InAppPurchase::instance()->Name(); }},
        {"challenges_path", "PoolChallenges", [] { return PoolChallenges::instance()->Name(); }},
        {"stages_path", "PlayerCareerStages", [] { return PlayerCareerStages::instance()->Name(); }},
        {"cue_config_path", "PoolCueConfig", [] { return PoolCueConfig::instance()->Name(); }},
        {"chalk_config_path", "ChalkDefinitionDB", [] { return ChalkDefinitionDB::instance()->Name(); }},
        {"lootDB_path", "LootBoxesDB", [] { return LootBoxesDB::instance()->Name(); }},
    };
    const TestFolder assets;
    for (const auto& [name, kind, ask] : cases) {
        const std::string people = R"(, "players": [{}], "careerPoolPlayers": [{}])"; // opponents need some
        Files::WriteTextAtomically(assets.path / "data/Other.json",
                                   R"({"class": ")" + std::string(kind) + '"' +
                                       (kind == std::string_view("PoolAIPlayers") ? people : "") + '}');
        TestGame game(assets.path);
        RecordFolder::Open();
        Turn({{.name = name, .strVal = "Other"}});
        EXPECT_EQ(ask(), "Other") << name;
    }
}

TEST(Switches, ChangeHowAWinIsShown) {
    const auto win = [](std::vector<Property> switches) {
        const TestFolder device;
        Evening evening(device);
        Turn(std::move(switches));
        StageDefinition& stage = FirstStage();
        evening.Tell(stage.GetPoolGameParams(), true, stage.leadOpponents().back().challengeScore);
        return std::pair(evening.result->skipReplays, evening.result->skipWin);
    };
    EXPECT_EQ(win({}), std::pair(false, false));
    EXPECT_EQ(win({{.name = "skipLongEndOnCareer", .boolVal = true}}), std::pair(true, true));
    EXPECT_EQ(
        win({{.name = "skipLongEndOnCareer", .boolVal = true}, {.name = "canSkipWin", .boolVal = false}}),
        std::pair(true, false));
}

TEST(Switches, ChooseTheScreenOfAWin) {
    for (const bool isOn : {false, true}) {
        const TestFolder device;
        Evening evening(device);
        StageResults::Screen shown{};
        StageResults::Show.Set([&](auto screen, auto) { shown = screen; });
        int wonLevels = 0;
        VariableCareerConfig::screens->showWonStage = [&](auto&) { wonLevels++; };
        Turn({{.name = "Advanced_Win_Screen_Enabled", .boolVal = isOn},
              {.name = "isPlayOnActive", .boolVal = isOn}});
        StageDefinition& stage = FirstStage();
        evening.Tell(stage.GetPoolGameParams(), true, stage.leadOpponents().back().challengeScore);
        EXPECT_EQ(shown,
                  isOn ? StageResults::Screen::PoolWinScreenAnim : StageResults::Screen::PoolWinScreen);
        evening.Tell(Level(), true);
        EXPECT_EQ(wonLevels, isOn);
    }
}

TEST(Switches, UpgradeACueThatAWinHasCompleted) {
    const auto isUpgrading = [](bool isOn) {
        const TestFolder device;
        Evening evening(device);
        Turn({{.name = "collecting_with_stars", .boolVal = true},
              {.name = "auto_upgrade_if_possible", .boolVal = isOn}});
        StageDefinition& stage = FirstStage();
        const PoolCueDefinition& cue = *PoolCueConfig::instance()->GetUsedCue();
        cue.AddCardsToCollection(cue.numCardsForNextUpgrade(), false);
        evening.Tell(stage.GetPoolGameParams(), true, stage.leadOpponents().back().challengeScore);
        const auto next = cue.currentUpgradeableParam();
        const bool isFree = next.upgradePrice.isFree() && next.timeToUpgradeHours > 0;
        return std::pair(cue.isUpgrading(), isFree);
    };
    EXPECT_FALSE(isUpgrading(false).first);
    const auto [upgrades, isFree] = isUpgrading(true);
    EXPECT_EQ(upgrades, isFree) << "only what costs nothing but time";
}

// A file that a colleague has broken must not end the game.
TEST(Switches, WithoutCataloguesTheGameGoesOnWithDefaults) {
    const TestFolder assets;
    TestGame game(assets.path);
    RecordFolder::Open();
    EXPECT_EQ(PlayerCareerStages::instance()->HighestOpenStageGroup().index, 0);
    EXPECT_EQ(PlayerCareerStages::instance()->ActiveStage(), nullptr);
}

} // namespace
