/*
 * Checks where the cue ball may be put when it is in hand. TakeInHand starts a turn with given
 * bounds, and Place asks the player for a spot and returns where the ball really ended up on the
 * ground plane. The tests compare the two for spots that are free, taken, outside the table or
 * outside the bounds. They also check that switching balls undoes a move, and when the handle is
 * shown.
 */
#include "aiming/MoveControl.h"
#include "aiming/StrikeMotion.h"
#include "base/Vector3Ex.h"
#include "players/CueBallPlacement.h"
#include "players/PersonAtTable.h"

// Where a ball in hand goes.
class CueBallTest : public testing::Test {
protected:
    PersonAtTable table;
    PoolPlayerExtendedPos& player = table.Seat(0);
    const float radius = table.white().radius();
    Vector3 Place(Vector3 desired) {
        player.PlaceCueBall(desired);
        return Vector3Ex::OnGround(table.white().body().currentTransform.position);
    }
    void TakeInHand(PositionBoundsType bounds) {
        StartTurnParams turn;
        turn.canMoveCueBall = true;
        turn.bounds = CueBallRepositionBounds{.boundsType = bounds};
        table.StartTurn(0, turn);
    }
};

TEST_F(CueBallTest, FindsRoomBesideOtherBalls) {
    PoolBall& ball = table.AddBall(PoolBallType::PoolBall1, {0.2f, 0, 0});
    TakeInHand(PositionBoundsType::KeepInTable);
    const Vector3 free{0.2f + 2.01f * radius, 0, 0};
    // A gap of 2.01 radii between centres is left as asked; at exactly 2 the balls would touch,
    // and the ball is moved out to 2.05.
    EXPECT_EQ(Place(free), free);
    EXPECT_NEAR(Place({0.2f + 2 * radius, 0, 0}).x, 0.2f + 2.05f * radius, 1e-4f) << "not even touching";
    EXPECT_EQ(Vector3Ex::OnGround(table.white().GetTransform().Position()), Place({0.2f + 2 * radius, 0, 0}))
        << "the ball that is seen";

    const Vector3 size = table.table().innerTableSize();
    // A spot far beyond the rail is pulled back along z to 1.1 radii from the edge, while x stays
    // as asked.
    EXPECT_EQ(Place({0.1f, 0, 5}), (Vector3{0.1f, 0, size.z - 1.1f * radius}));

    // The ball that is moved never stands in its own way, whichever it is.
    player.SetAimingBall(&ball);
    // Overlaps nothing but the ball's own old place, which must not count as taken.
    player.PlaceCueBall({0.2f, 0, radius / 2});
    EXPECT_NE(ball.body().currentTransform.position.z, 0);
}

// Else whoever may choose among all balls could lay out the whole table anew.
TEST_F(CueBallTest, OnlyTheOneThatIsStruckHasMoved) {
    PoolBall& ball = table.AddBall(PoolBallType::PoolBall1, {0.4f, 0, 0});
    PoolMatch& match = *player.match;
    match.starter->gameParams->rulesName = RulesName::FreePyramidRules;
    TakeInHand(PositionBoundsType::KeepInTable);
    // The state to return to has to be recorded before a ball is moved; choosing another ball or
    // running out of time puts the balls back from it.
    match.gameType->currentHit->stateAtStart.RecordStatesFromMatch(match);
    const Vector3 white = table.white().body().currentTransform.position,
                  other = ball.body().currentTransform.position;
    player.SetAimingBall(&table.white());
    player.PlaceCueBall({-0.3f, 0, 0.2f});
    EXPECT_NE(table.white().body().currentTransform.position, white);
    player.SetAimingBall(&ball);
    EXPECT_EQ(table.white().body().currentTransform.position, white);
    player.PlaceCueBall({-0.3f, 0, 0.2f});
    EXPECT_NE(ball.body().currentTransform.position, other);
    player.OnTimeout();
    EXPECT_EQ(ball.body().currentTransform.position, other);
}

TEST_F(CueBallTest, HasAHandleOnlyWhenItIsInHand) {
    MoveControl& handle = *table.controls.moveControl;
    for (const bool isInHand : {false, true}) {
        handle.Hide(); // as every turn begins
        StartTurnParams turn;
        turn.canMoveCueBall = isInHand;
        table.StartTurn(0, turn);
        EXPECT_EQ(handle.IsActive(), isInHand);
    }
    table.Pull(0.3f);
    table.Release(7);
    // Makes sure the stroke is still under way, so that the handle is hidden by the swing itself.
    ASSERT_TRUE(table.IsSwinging());
    EXPECT_FALSE(handle.IsActive());
}

TEST_F(CueBallTest, StaysWhereTheTurnAllows) {
    const auto spot = [&](PoolBallType type) {
        return Vector3Ex::OnGround(
            table.table().BallPositionForBallType(type)->positionTransform->transform.Position());
    };
    const Vector3 brown = spot(PoolBallType::BrownBall), yellow = spot(PoolBallType::YellowBall);
    const float d = Distance(brown, yellow);

    TakeInHand(PositionBoundsType::FirstBreak);
    // On the first break x is limited to the line through the brown spot, and z is kept. A spot
    // 0.2 behind the line is left alone.
    EXPECT_EQ(Place({0.5f, 0, 0.1f}), (Vector3{brown.x, 0, 0.1f}));
    EXPECT_EQ(Place({brown.x - 0.2f, 0, 0.1f}), (Vector3{brown.x - 0.2f, 0, 0.1f}));

    TakeInHand(PositionBoundsType::RestrictInBulk);
    // The D is a half circle of radius d around the brown spot: 1 behind it is pulled in to d, and
    // a point in front goes back onto the line.
    EXPECT_EQ(Place(brown + Vector3{-1, 0, 0}), (brown + Vector3{-d, 0, 0}));
    EXPECT_EQ(Place(brown + Vector3{0.1f, 0, 0.1f}), (brown + Vector3{0, 0, 0.1f}));
    // A ball on the line of the D: the free place beside it is not outside.
    table.AddBall(PoolBallType::PoolBall1, brown);
    const Vector3 beside = Place(brown + Vector3{0.01f, 0, 0.002f});
    EXPECT_LE(beside.x, brown.x + 1e-4f);
    EXPECT_NEAR(Distance(beside, brown), 2.05f * radius, 1e-4f);

    // Fills the D with a grid that runs slightly past its edge. The middle of four neighbours is
    // about 0.055 from each, less than two ball radii, so no gap is left.
    for (float x = 0; x < d + 0.08f; x += 0.078f)
        for (float z = -d; z < d + 0.08f; z += 0.078f)
            table.AddBall(PoolBallType::PoolBall2, brown + Vector3{-x, 0, z});
    const Vector3 before = beside;
    // When no free place is found, the ball stays at the last place it was given.
    EXPECT_EQ(Place(brown + Vector3{-0.1f, 0, 0}), before) << "the D is full";
}
