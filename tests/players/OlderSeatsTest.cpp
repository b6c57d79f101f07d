/*
 * Plays two other kinds of seat through the same touches as a real person would make: aiming,
 * dragging the view up and down, pulling the power and moving the white. The parameterised tests
 * build a table from a scene template's path and run once for each seat. The last test is for the
 * extended seat alone, which also shows a cue in the hand while standing.
 */
#include "aiming/PoolPlayerController.h"
#include "aiming/StrikeMotion.h"
#include "players/AimingFinger.h"
#include "players/CueAnimator.h"
#include "players/PersonAtTable.h"

namespace {

class OlderSeats : public testing::TestWithParam<const char*> {};

TEST_P(OlderSeats, AimByOneFingerAndLookDownWhenItGoesUp) {
    PersonAtTable table(GetParam());
    PoolPlayerExtendedPos& person = table.Seat(0);
    table.Put(table.white(), {-0.5f, 0, 0.1f});
    table.AddBall(PoolBallType::PoolBall1, {0.3f, 0, -0.2f});
    table.StartTurn(0);
    // From the white to the ball is 0.3 + 0.5 in x and -0.2 - 0.1 in z, which is about -110.6
    // degrees. The finger below then sets -110.
    EXPECT_NEAR(DeltaAngle(person.aimAngle, AngleForAim({0.8f, 0, -0.3f})), 0, 15) << "at the ball";

    AimingFinger finger(table);
    ASSERT_TRUE(finger.AimAt(person, -110, 0.05f));
    finger.Lift();
    table.Frames(40);
    const float aimed = person.aimAngle;
    EXPECT_NEAR(DeltaAngle(aimed, -110), 0, 0.1f);

    // Finger 4 starts at a height of 150 and moves in equal steps at a fixed x, so a drag has no
    // sideways part that could turn the aim. The frames after the release let the view settle.
    const auto dragUp = [&](float pixels, int frames) {
        table.Press({550, 150}, 4);
        for (int i = 1; i <= frames; i++)
            table.Move(Vector2{550, 150 + pixels * static_cast<float>(i) / static_cast<float>(frames)}, 4);
        table.Release(4);
        table.Frames(5);
    };
    const PoolPlayerController& view = *person.usedPlayerController();
    EXPECT_FALSE(view.isInTopView() || view.isControllingLookSpin());
    dragUp(300, 30);
    EXPECT_TRUE(view.isInTopView() || view.isControllingLookSpin()); // from above, or on his feet
    dragUp(-300, 30);
    table.Frames(30);
    EXPECT_FALSE(view.isInTopView() || view.isControllingLookSpin());
    // Looking up and back down must leave the aim where the finger had set it.
    EXPECT_FLOAT_EQ(person.aimAngle, aimed);

    table.PullAndRelease(0.5f);
    ASSERT_EQ(table.match.hits.size(), 1u);
    EXPECT_FALSE(table.match.hits[0].useIntegrateSym); // the match has its own steps for it
    EXPECT_LT(Distance(table.match.hits[0].newVelocity.Normalized(), AimDirection(aimed)), 1e-4f);
}

TEST_P(OlderSeats, KeepTheirTargetWhileTheWhiteIsMoved) {
    PersonAtTable table(GetParam());
    PoolPlayerExtendedPos& person = table.Seat(0);
    table.Put(table.white(), {-0.5f, 0, 0});
    table.AddBall(PoolBallType::PoolBall1, {0.3f, 0, 0});
    table.StartTurn(0);
    person.aimAngle = AngleForAim({1, 0, 0});
    person.PlaceCueBall({-0.5f, 0, 0.3f});
    // The white now lies 0.3 to the side, so the aim has to swing from -90 to about -112 degrees.
    // The 0.74 is a little short of the 0.8 between the two balls: the held target is a point just
    // before the ball's centre. Its centre would give about -110.6, outside the tolerance of 1.
    EXPECT_NEAR(DeltaAngle(person.aimAngle, AngleForAim({0.74f, 0, -0.3f})), 0, 1);
}

INSTANTIATE_TEST_SUITE_P(Seats, OlderSeats,
                         testing::Values("players/ClassicPerson", "players/ExtendedPerson"));

TEST(ExtendedSeat, StandsUpByAFlick) {
    PersonAtTable table("players/ExtendedPerson");
    CueAnimator& inHand = table.GetScene().Make("Cue").Add<CueAnimator>();
    // Handed to the interface before the turn starts. The cue must be active while he stands and
    // inactive once he is down again.
    table.starter.ui->cueAnimator = &inHand;
    table.AddBall(PoolBallType::PoolBall1, {0.3f, 0, -0.2f});
    table.StartTurn(0);
    const PoolPlayerController& view = *table.Seat(0).usedPlayerController();
    // A short way of 60 pixels in six moves is enough to change the posture, unlike the long drags
    // of 300 above.
    const auto flick = [&](float pixels) {
        table.Press({550, 300}, 4);
        for (int i = 1; i <= 6; i++)
            table.Move({550, 300 + pixels * static_cast<float>(i) / 6}, 4);
        table.Release(4);
        table.Frames(2);
    };
    flick(60);
    EXPECT_TRUE(view.isControllingLookSpin());
    EXPECT_TRUE(inHand.IsActive());
    const float aimed = table.Seat(0).aimAngle;
    table.Drag({550, 300}, {750, 300});
    EXPECT_GT(std::fabs(DeltaAngle(aimed, table.Seat(0).aimAngle)), 1) << "the aim goes where he looks";
    flick(-60);
    EXPECT_FALSE(view.isControllingLookSpin());
    EXPECT_FALSE(inHand.IsActive());
}

} // namespace
