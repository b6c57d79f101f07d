/*
 * Checks that changing an arena's look recolours the tables and the hall around them, and that
 * going back restores them. The first test works on a copy of the hall template with its two
 * tables; the second goes through the starter's SetArena, which changes the looks of table, hall
 * and balls together.
 */
#include "engine/render/MeshRenderer.h"
#include "table/ArenaCustomization.h"
#include "table/PoolBallLooks.h"
#include "table/TestTable.h"

#include <gtest/gtest.h>
#include <set>

namespace {

Color ClothOf(const Lamplight& table) {
    return table.Get<MeshRenderer>()->GetMaterial(0)->GetColor("_Color");
}

TEST(Arenas, EachDressesBothTablesAndTheWayBackIsWhole) {
    TestGame game;
    SceneObject& hall = Copy(*SceneTemplates::Find("table/Hall"));
    ArenaCustomization& arenas = *hall.GetBelow<ArenaCustomization>();
    const Lamplight* tables[] = {hall.FindPath("Pool/Model")->Get<Lamplight>(),
                                 hall.FindPath("Snooker/Model")->Get<Lamplight>()};
    const Color first = ClothOf(*tables[0]);
    std::set<float> cloths;
    for (size_t i = 0; i < arenas.looks.size(); i++) {
        SCOPED_TRACE(arenas.looks[i].name);
        arenas.ChangeLook(static_cast<int>(i));
        for (const Lamplight* table : tables) {
            const Color cloth = ClothOf(*table);
            // Red alone stands for the cloth, so the count below needs eight different reds, and
            // looks that share one count once.
            cloths.insert(cloth.r);
            EXPECT_EQ(table->bedColor, cloth) << "what balls mirror is what they lie on";
        }
    }
    EXPECT_EQ(cloths.size(), 8u);
    // The colour in first was read before any change, so look 0 must equal what the template
    // starts with.
    arenas.ChangeLook(0);
    EXPECT_EQ(ClothOf(*tables[0]), first);
    // An index past the end still gives a look, whereas an unknown name gives -1.
    EXPECT_EQ(arenas.GetLook(99)->name, "Lamp Room");
    EXPECT_EQ(arenas.GetLookIndex("Dockside"), 2);
    EXPECT_EQ(arenas.GetLookIndex("Nowhere"), -1);
}

TEST(Arenas, NameTheHallRoundTheTableAndItsBalls) {
    TestTable test;
    const auto* room = test.scene.FindPath("Hall/Room")->Get<MeshRenderer>();
    const ArenaCustomization& halls = *test.starter.mainArenaCustomization;
    const TableConfig& config = test.starter.GetTableConfig(0);
    const ArenaCustomization& arenas = *config.arenaCustomization;
    for (size_t i = 0; i < arenas.looks.size(); i++)
        EXPECT_GE(halls.GetLookIndex(arenas.looks[i].name), 0) << arenas.looks[i].name;

    test.starter.SetArena(config, 2);
    // A copy, to compare with what the renderer holds after later calls of SetArena.
    const auto dockside = room->materials;
    test.starter.SetArena({config, 6});
    EXPECT_EQ(halls.CurrentLook(), 6);
    EXPECT_NE(room->materials, dockside);
    const auto yellowed =
        test.starter.BallLooksOn(config).GetMaterialForBallType(PoolBallType::PoolBall1)->material;
    EXPECT_EQ(test.starter.BallLooksOn(config).GetMaterialForBallType(PoolBallType::RedBall)->material,
              config.ballLooks->GetMaterialForBallType(PoolBallType::RedBall)->material)
        << "what a set lacks, the table has";

    // The table takes look 6, while the name picks the hall's look, which otherwise follows the
    // table's.
    test.starter.SetArena({config, 6, true, "Dockside"});
    EXPECT_EQ(arenas.CurrentLook(), 6);
    EXPECT_EQ(room->materials, dockside) << "the hall has a look of its own";
    test.starter.SetArena(config, 2);
    EXPECT_NE(test.starter.BallLooksOn(config).GetMaterialForBallType(PoolBallType::PoolBall1)->material,
              yellowed);
}

} // namespace
