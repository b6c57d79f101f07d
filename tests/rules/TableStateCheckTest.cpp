/*
 * Checks what a table's state says about pots, snookers and free places. Positions are mostly
 * given in ball radii in front of a pocket, so expected distances can be read off the numbers. The
 * fixture's check keeps its lists between calls: the pairs of ball and pocket are filled first,
 * and the searches for pots work on them. Balls laid afterwards are not in those pairs and count
 * through the world as obstacles.
 */
#include "rules/framework/TableStateCheck.h"
#include "base/Vector3Ex.h"
#include "table/TestTable.h"

#include <gmock/gmock.h>

namespace {

class TableChecks : public testing::Test {
protected:
    // Radii from the opening of a pocket, straight in front of it.
    Vector3 Before(size_t pocket, float radii) {
        // Points before one pocket lie on one line, so their distance is the difference of their
        // radii: from 20 to 10 it is 10 * r.
        const PocketDefinition& definition = *table.table().pockets[pocket].definition;
        return definition.GetOpeningPos(r) + definition.GetTransform().Forward() * (radii * r);
    }
    BallPocketState State(size_t pocket, Vector3 cue, Vector3 ball) {
        return TableStateCheck::CreateBallPocketState(table.config(), table.table().pockets[pocket], cue,
                                                      ball);
    }
    // Leaves out the first entry of table.balls. The list must not be empty, or begin() + 1 would
    // lie past its end.
    PoolBalls Objects() { return {table.balls.begin() + 1, table.balls.end()}; }

    TestTable table;
    // Members are initialized in the order of their declaration, so table has to stay above r,
    // which reads its config.
    const float r = table.config().ballRadius();
    TableStateCheck check;
};

TEST_F(TableChecks, SeePotsAsAPlayerDoes) {
    constexpr size_t middle = 0, corner = 1;
    const Vector3 ball = Before(middle, 10);
    const BallPocketState straight = State(middle, Before(middle, 20), ball);
    EXPECT_TRUE(straight.hittable);
    EXPECT_NEAR(straight.dotWithBallDirection, 1, 1e-4f);
    EXPECT_NEAR(straight.ballToPocketDistance, 10 * r, 1e-4f);
    EXPECT_NEAR(straight.effectivePotSizeDifficulty, 0, 1e-4f); // as open as it gets
    EXPECT_NEAR(straight.cueToBallDistance, 10 * r, 1e-4f);
    // The cue ball is at 2 radii and the ball at 10, so a hit could only drive the ball away from
    // the pocket.
    EXPECT_FALSE(State(middle, Before(middle, 2), ball).hittable); // from behind

    // Too aslant for a middle pocket, unless the ball hangs over it.
    const Vector3 aside{15 * r, 0, 0};
    // The ball is 3 radii out and 15 aside, so its way to the opening runs some 79 degrees off the
    // pocket's axis.
    EXPECT_FALSE(State(middle, ball + aside * 2, Before(middle, 3) + aside).hittable);
    const Vector3 hanging = Before(middle, 1);
    // The sign follows the side on which the pocket lies, so the cue ball ends up 9 radii towards
    // the middle of the table.
    const BallPocketState tapped =
        State(middle, hanging + Vector3{0, 0, hanging.z > 0 ? -9 * r : 9 * r}, hanging);
    EXPECT_TRUE(tapped.hittable);
    // For a hanging ball the aim is the pocket's own position, not its opening.
    const Vector3 hole = table.table().pockets[middle].definition->GetTransform().Position();
    EXPECT_LT(Vector3Ex::HorizontalDistance(tapped.pocketPos, hole), 1e-4f);

    // Along a cushion only the pocket at its end is close enough to slide into.
    const Vector3 inner = table.table().innerTableSize();
    // Its center is 0.9 radii from the edge, a tenth closer than a ball touching it could be. It
    // must still count as on the table.
    const Vector3 frozen{0.5f, 0, inner.z - 0.9f * r};
    for (size_t pocket = 0; pocket < 6; pocket++)
        EXPECT_FALSE(State(pocket, {0, 0, 0}, frozen).hittable) << pocket;
    EXPECT_TRUE(State(corner, {0, 0, 0}, frozen).inTable);
}

TEST_F(TableChecks, FindWhatCanBePotted) {
    PoolBall& cue = table.Lay(PoolBallType::CueBall, Before(0, 20));
    PoolBall& easy = table.Lay(PoolBallType::PoolBall1, Before(0, 10));
    check.CheckAndSortList2(Objects(), cue, table.table());
    ASSERT_FALSE(check.ballPocketStates.empty());
    // Each search starts pottableBalls anew: find(0) empties what find(10) has found.
    const auto find = [&](size_t most) {
        check.FindPottableBalls(check.ballPocketStates, cue.body(), cue.body().currentTransform.position,
                                table.world.world, most);
        return check.pottableBalls.size();
    };
    EXPECT_EQ(find(10), 1u);
    EXPECT_EQ(check.pottableBalls[0].pottableBall, &easy);
    EXPECT_EQ(check.pottableBalls[0].pottableState.pocket, &table.table().pockets[0]);
    EXPECT_EQ(find(0), 0u);
    EXPECT_EQ(check.SelectBestPoolBall(cue.body(), table.world.world).pottableBall, &easy);

    // With a ball before the pocket it can only be reached, with one before the ball not even that.
    PoolBall& blocker = table.Lay(PoolBallType::PoolBall8, Before(0, 5));
    const BestPoolBallResult reached = check.SelectBestPoolBall(cue.body(), table.world.world);
    EXPECT_FALSE(reached.pottableBall);
    EXPECT_EQ(reached.touchableBall, &easy);
    EXPECT_EQ(find(10), 0u);
    const PoolBalls only{&easy};
    EXPECT_FALSE(TableStateCheck::IsSnookered(only, cue, table.world.world, 6));
    table.PutBack(blocker, Before(0, 15));
    EXPECT_TRUE(TableStateCheck::IsSnookered(only, cue, table.world.world, 6));
    // With no ball to hit the answer is snookered, too.
    EXPECT_TRUE(TableStateCheck::IsSnookered({}, cue, table.world.world, 6));
    table.PutBack(blocker, Before(0, 15) + Vector3{1.5f * r, 0, 0}); // half of it shows
    EXPECT_FALSE(TableStateCheck::IsSnookered(only, cue, table.world.world, 6));
}

TEST_F(TableChecks, KnowWhereTheCueBallWouldBeBest) {
    PoolBall& cue = table.Lay(PoolBallType::CueBall, {0.3f, 0, 0.1f});
    table.Lay(PoolBallType::PoolBall1, Before(0, 10));
    table.Lay(PoolBallType::PoolBall2, {-0.4f, 0, 0.2f});
    check.FillBallPocketStatesWhenCueBallCanMove(Objects(), table.table());
    ASSERT_GT(check.ballPocketStates.size(), 2u);
    for (const BallPocketState& state : check.ballPocketStates) {
        EXPECT_NEAR(state.dotWithBallDirection, 1, 1e-3f);
        // Centers of touching balls are 2 radii apart, so the cue ball is put a tenth of a radius
        // behind the ball, wherever it really lies.
        EXPECT_NEAR(state.cueToBallDistance, 2.1f * r, 1e-4f);
    }
    // In free pyramid any ball may send any other in.
    check.FillBallPocketStatesWhenCueBallCanSwitch(table.balls, table.table());
    const auto struck = [&](const PoolBall& ball) {
        return std::ranges::any_of(check.ballPocketStates,
                                   [&](const BallPocketState& state) { return state.cueBall == &ball; });
    };
    EXPECT_TRUE(struck(cue) && struck(*table.balls[1]) && struck(*table.balls[2]));
}

TEST_F(TableChecks, FindRoomAlongALine) {
    PoolBall& ball = table.Lay(PoolBallType::PinkBall, {-0.9f, 0, 0});
    const Vector3 start{0.9f, 0, 0}, spot{0.2f, 0, 0};
    const auto find = [&] {
        return TableStateCheck::FindClosestAvailablePositionAlongTheLine(start, spot, ball, table.world.world,
                                                                         table.balls, table.table());
    };
    // The spot itself is free, so there is nothing to move.
    EXPECT_EQ(find()->distance, 0);
    table.Lay(PoolBallType::RedBall, spot);
    // The place moves from the spot towards start until the two balls just touch, 2 radii on.
    EXPECT_NEAR(find()->position.x, spot.x + 2 * r, 1e-3f);
    // The reds' centers are 3 radii apart and a ball between them would need 4. So the next place
    // is behind the second one, at 3 + 2 = 5 radii.
    table.Lay(PoolBallType::RedBall, spot + Vector3{3 * r, 0, 0}); // no room between the two
    EXPECT_NEAR(find()->position.x, spot.x + 5 * r, 1e-3f);
}

} // namespace
