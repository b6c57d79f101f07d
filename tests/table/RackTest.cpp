/*
 * Checks where racked balls lie, which ball goes where, how the menu shows racks, how one ball is
 * shown among widgets, and how sets of balls are put into words. Positions are measured in ball
 * radii from the pink spot and sorted into rows, so the expected patterns hold for whatever ball
 * size the table uses. Ball order and ball position share one index, which is why entry 4 turns up
 * in several tests.
 */
#include "table/TestTable.h"

#include "base/Vector3Ex.h"
#include "engine/render/MeshRenderer.h"
#include "table/BallDescription.h"
#include "table/MenuSceneController.h"
#include "table/PoolBallUI.h"
#include "table/Rack.h"

#include <gmock/gmock.h>
#include <set>

namespace {

using testing::ElementsAre;
using enum PoolBallType;

// As (radii behind the pink spot, radii aside), in rows.
std::vector<std::vector<float>> Rows(const BallTable& table, float r, const std::vector<Vector3>& positions) {
    const Vector3 pink = table.BallPositionForBallType(PinkBall)->positionTransform->transform.Position();
    std::vector<std::vector<float>> rows;
    float last = -1;
    for (const Vector3 place : positions) {
        const float behind = (place.x - pink.x) / r;
        // Balls of one row share their x, so a jump of more than 0.1 radii opens a new row. With
        // last at -1, the first ball, 2 radii behind the spot, opens the first row.
        if (std::fabs(behind - last) > 0.1f) rows.emplace_back();
        // Rows of touching balls lie the square root of 3 radii apart: the third is expected at 2
        // + 1.732 * 2 = 5.46. The leading 2 is the gap at which the first ball just touches a ball
        // on the spot.
        EXPECT_NEAR(behind, 2 + 1.7320508f * static_cast<float>(rows.size() - 1), 1e-3f);
        last = behind;
        // Rounded to thousandths, so that the rows can be compared exactly with whole numbers.
        rows.back().push_back(std::round((place.z - pink.z) / r * 1000) / 1000);
    }
    return rows;
}

TEST(Rack, LiesInRowsBehindThePinkSpot) {
    TestTable test(TestTable::Snooker);
    const BallTable& table = test.table();
    const float r = test.config().ballRadius();
    const auto triangle = [&](int count) {
        return Rows(table, r, Rack::GetRedPositions(table, r, 7.9f, count));
    };
    const auto diamond = [&](int rows) {
        std::vector<size_t> lengths;
        for (const auto& row : Rows(table, r, Rack::GetRedPositionsDiamond(table, r, 7.9f, rows)))
            lengths.push_back(row.size());
        return lengths;
    };
    using Row = std::vector<float>;
    EXPECT_THAT(triangle(0), ElementsAre());
    // An unfinished row depends on its length: a lone second ball lies at -1, the first place of
    // its row, while a lone fourth ball lies in the middle of the third row.
    EXPECT_THAT(triangle(2), ElementsAre(Row{0}, Row{-1}));
    EXPECT_THAT(triangle(4), ElementsAre(Row{0}, Row{-1, 1}, Row{0}));
    EXPECT_THAT(triangle(15),
                ElementsAre(Row{0}, Row{-1, 1}, Row{-2, 0, 2}, Row{-3, -1, 1, 3}, Row{-4, -2, 0, 2, 4}));
    EXPECT_THAT(diamond(3), ElementsAre(1, 2, 1));
    EXPECT_THAT(diamond(5), ElementsAre(1, 2, 3, 2, 1));
    // With an even number of rows the widest is row 6 / 2 + 1 = 4, so the far end stops at two
    // balls instead of one.
    EXPECT_THAT(diamond(6), ElementsAre(1, 2, 3, 4, 3, 2));
    EXPECT_THAT(diamond(0), ElementsAre());
    const std::vector<Vector3> hexagon = Rack::GetHexagonRackPosition(test.config());
    ASSERT_EQ(hexagon.size(), 7u);
    // Entries 0 and 4 are neighbours across the table, one ball's width apart.
    EXPECT_LT(Distance(hexagon[4], hexagon[0] + Vector3{0, 0, 2 * r}), 1e-4f);
}

TEST(Rack, PutsTheRightBallsInTheirPlaces) {
    std::set<PoolBallType> backCorners;
    // The order is drawn at random, so the fixed places are checked over many racks, and the
    // corner balls are collected to show that they vary.
    for (int i = 0; i < 200; i++) {
        const auto eight = Rack::CreateBallIndices(RulesName::EightBallPoolRules, 15);
        EXPECT_EQ(std::set(eight.begin(), eight.end()).size(), 15u);
        // With rows of 1, 2, 3, 4 and 5 balls, index 4 is the middle of the third row, and 10 and
        // 14 are the two ends of the last.
        EXPECT_EQ(eight[4], PoolBall8);
        EXPECT_TRUE(IsSolid(eight[10]) && IsStripe(eight[14]));
        backCorners.insert({eight[10], eight[14]});
        const auto nine = Rack::CreateBallIndices(RulesName::NineBallRules, 9);
        EXPECT_EQ(std::set(nine.begin(), nine.end()).size(), 9u);
        EXPECT_TRUE(nine[0] == PoolBall1 && nine[4] == PoolBall9);
    }
    EXPECT_EQ(backCorners.size(), 12u); // all but the seven and the fifteen
    EXPECT_THAT(Rack::CreateBallIndices(RulesName::SevenBallRules, 3),
                ElementsAre(PoolBall1, PoolBall2, PoolBall3));
    // The pyramid has its own size: a count of 3 still gives fifteen balls. Snooker gets no
    // indices from here at all.
    EXPECT_EQ(Rack::CreateBallIndices(RulesName::FreePyramidRules, 3).size(), 15u);
    EXPECT_TRUE(Rack::CreateBallIndices(RulesName::SnookerOfficialRules, 15).empty());
}

TEST(MenuSceneController, ShowsRacksBehindTheMenus) {
    TestTable test;
    MenuSceneController& menu = *MenuSceneController::instance();
    // Runs a frame before looking and leaves out balls whose owner is inactive, so the sizes below
    // count what is on show.
    const auto balls = [&] {
        test.Frame();
        std::vector<PoolBall*> found;
        for (PoolBall* ball : test.GetScene().FindAll<PoolBall>())
            if (ball->Owner().IsActive()) found.push_back(ball);
        return found;
    };
    const Vector3 spot =
        test.table().BallPositionForBallType(EightBall)->positionTransform->transform.Position();
    for (const auto& [rules, count] :
         {std::pair(RulesName::NineBallRules, 9u), {RulesName::EightBallPoolRules, 15u}}) {
        menu.CreateBallsPool(TestTable::Pool, rules);
        const std::vector<PoolBall*> rack = balls();
        ASSERT_EQ(rack.size(), count);
        // Relies on the balls being found in rack order, with entry 4 in the centre on the spot.
        EXPECT_LT(Vector3Ex::HorizontalDistance(rack[4]->GetTransform().Position(), spot), 1e-4f);
        EXPECT_FLOAT_EQ(rack[4]->GetTransform().Position().y, 7.9f);
        EXPECT_EQ(rack[4]->myType, count == 9 ? PoolBall9 : PoolBall8);
    }
    menu.CreateBalls(PoolGameParams::RedsConfiguration::Triangle, TestTable::Snooker, 15);
    // Fifteen reds and six colours make 21, so no cue ball is among them.
    EXPECT_EQ(balls().size(), 21u);

    menu.SetCameraActive(false);
    EXPECT_FALSE(menu.game->IsActive());
    menu.SetCameraActive(true);
    EXPECT_TRUE(menu.game->IsActive());
}

TEST(PoolBallUI, ShowsABallAmongWidgets) {
    TestTable test;
    SceneObject& ramp = test.GetScene().Make("Ramp");
    ramp.transform.SetLocalScale({2, 2, 2});
    PoolBallUI ui;
    ui.Init(PoolBall9, test.starter, {.parent = &ramp, .radius = 15});
    const Ref<PoolBall> first = ui.ball();
    // The radius is given in the parent's units: 15 under a scale of 2 is 30 in the world.
    EXPECT_NEAR(ui.worldRadius(), 30, 0.01f);
    EXPECT_EQ(first->myType, PoolBall9);
    EXPECT_FALSE(first->ballRenderer->IsOn());
    test.Frame();
    EXPECT_EQ(first->GetTransform().Position(), Vector3());
    test.starter.DestroyCreatedObjects(); // not one of the table's
    EXPECT_TRUE(first);
    ui.Init(PoolBall8, test.starter, {.parent = &ramp, .radius = 15});
    // A second Init replaces the ball, and the reference to the old one turns false once that ball
    // is destroyed.
    EXPECT_FALSE(first);
}

TEST(BallDescription, NamesBalls) {
    struct Case {
        std::vector<PoolBallType> types;
        int amount;
        bool ifUseCount;
        const char *plain, *localised;
    };
    // Several numbers are named from the first to the last, even with gaps: 3, 5 and 9 read as 3
    // to 9. An empty list still gives a count, and with ifUseCount off the amount of 0 does not
    // show. Plain and localised texts are held apart because their wording may differ.
    for (const Case& c : {Case{{PoolBall3, PoolBall5, PoolBall9}, 1, true, "ball 3 to 9", "ball 3 to 9"},
                          Case{{}, 1, true, "1 ball", "1 ball"},
                          Case{{Solids}, 0, false, "all the solid balls", "the solid ball"},
                          Case{{Stripes}, 0, false, "all the stripe balls", "all the stripe balls"},
                          Case{{RedBall}, 3, true, "3 red balls", "3 red balls"},
                          Case{{DontTouchType}, 2, true, "2 balls", "ball number 0"}}) {
        EXPECT_EQ(GetPoolBallsDescription(c.types, c.amount, c.ifUseCount), c.plain);
        EXPECT_EQ(GetL10NBallsDescription(c.types, c.amount, c.ifUseCount).ToString(), c.localised);
    }
}

} // namespace
