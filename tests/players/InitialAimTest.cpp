/*
 * Checks which way a player faces when a turn opens: towards a ball that can be played, away from
 * a foul, or along the easiest pot. The fixture holds a whole table, and its seat 0 is the player
 * under test. Balls are laid first, then a turn or a single strategy runs, and the resulting
 * aimAngle is compared with the angle between two ball positions. EasiestPotTest adds two known
 * pots, which its tests then hide, call or move.
 */
#include "players/InitialAim.h"
#include "aiming/StrikeMotion.h"
#include "base/Vector3Ex.h"
#include "players/PersonAtTable.h"

class InitialAimTest : public testing::Test {
protected:
    PersonAtTable table;
    PoolPlayerExtendedPos& player = table.Seat(0);
    float AngleTo(const PoolBall& ball, const PoolBall& from) {
        return AngleForAim(ball.body().currentTransform.position - from.body().currentTransform.position);
    }
};

// A turn opens on a ball that can be played, exactly as the strategy chose it once the view has arrived.
TEST_F(InitialAimTest, ATurnOpensOnAPlayableBall) {
    table.Put(table.white(), {-0.6f, 0, 0});
    PoolBall& hidden = table.AddBall(PoolBallType::PoolBall2, {0.3f, 0, 0});
    PoolBall& open = table.AddBall(PoolBallType::PoolBall1, {0, 0, 0});
    table.StartTurn(0);
    EXPECT_NEAR(DeltaAngle(player.aimAngle, AngleTo(open, table.white())), 0, 1e-3f);
    // Exact equality is fair here: table.StartTurn has played 180 frames, so the aim must have
    // come to rest on the desired one.
    EXPECT_EQ(player.aimAngle, player.desiredAimAngle);

    StartTurnParams turn;
    turn.adjustStartAim = true;
    // The given direction has a height of 0.2, which must not count: the expected angle below is
    // that of the same direction with y at 0.
    turn.aimDirection = {0.3f, 0.2f, 0.4f};
    table.StartTurn(0, turn);
    EXPECT_FLOAT_EQ(player.aimAngle, AngleForAim({0.3f, 0, 0.4f}));
    (void)hidden;
}

// Where no way leads to the ball on, the aim is at least on open cloth.
TEST_F(InitialAimTest, NoTurnOpensOnAFoul) {
    table.Put(table.white(), {-0.6f, 0, 0});
    PoolBall& inTheWay = table.AddBall(PoolBallType::PoolBall6, {0, 0, 0});
    PoolBall& on = table.AddBall(PoolBallType::PoolBall1, {0.3f, 0, 0.05f});
    // Writes the fair angle into the player first, because the cast goes along the player's own
    // aim. What is met may be a cushion, which has no PoolBall as its user data, so a null result
    // means that no ball was met. The angle is worked out anew on each call, since the ball on is
    // moved between them.
    const auto ballMet = [&] {
        player.aimAngle = FindFairAim(player, AngleTo(on, table.white()), {&on});
        return SphereCastCueBall(player).collidingBody2()->GetUserData<PoolBall>();
    };
    EXPECT_EQ(ballMet(), &on);
    // Now the ball on lies exactly behind the other one as seen from the white, without the 0.05
    // to the side that left a way to it before.
    table.Put(on, {0.1f, 0, 0});
    EXPECT_EQ(ballMet(), nullptr);
    (void)inTheWay;
}

// In free pyramid the easiest ball to strike is chosen, and without a possible pot the present one stays:
// never one of an earlier turn, which may be potted.
TEST_F(InitialAimTest, AnyBallMayBeStruckInFreePyramid) {
    table.starter.gameParams->rulesName = RulesName::FreePyramidRules;
    // The fixture has already created the seat under the earlier rules, so it is initialised again
    // to work under the new ones.
    player.Init(table.match, 0);
    const Vector3 pocket =
        table.table().pockets[0].definition->GetTransform().Position(); // in the middle of a rail
    // Points from the pocket straight across the table: x and y are 0, and normalising leaves only
    // the sign of z, turned towards the middle.
    const Vector3 in = Vector3{0, 0, -pocket.z}.Normalized();
    table.Put(table.white(), {-0.9f, 0, 0.3f});
    PoolBall& target = table.AddBall(PoolBallType::PoolBall1, pocket + in * 0.2f);
    // Pocket, target and this ball lie on one line, at 0, 0.2 and 0.5 from the pocket, so this
    // ball struck straight at the target sends it in. That makes it an easier ball to strike than
    // the white, which lies far off to the side.
    PoolBall& behind = table.AddBall(PoolBallType::PoolBall2, pocket + in * 0.5f);
    StartTurnParams turn;
    turn.canSwitchCueBall = true;
    table.StartTurn(0, turn);
    EXPECT_EQ(player.aimingBall(), &behind);
    EXPECT_NEAR(DeltaAngle(player.aimAngle, AngleTo(target, behind)), 0, 1e-3f);

    behind.MoveOutOfGame(table.match, false);
    target.MoveOutOfGame(table.match, false);
    // AddBall records the start state by itself, but taking balls out does not, so it is recorded
    // here before the next turn opens.
    table.game.currentHit->stateAtStart.RecordStatesFromMatch(table.match);
    table.StartTurn(0, turn);
    // The ball struck in the turn before is out now. The choice must fall back to the white and
    // not keep the earlier one.
    EXPECT_EQ(player.aimingBall(), &table.white());
}

// Two straight pots, the near one into a middle pocket and the far one into a corner.
class EasiestPotTest : public InitialAimTest {
protected:
    // The balls below are laid by their member initialisers, so they are on the table before this
    // body places the white and starts the turn.
    EasiestPotTest() {
        table.Put(table.white(), white);
        table.StartTurn(0);
    }
    TablePocket& PocketNear(Vector3 place) {
        return *std::ranges::min_element(table.table().pockets, {}, [&](const TablePocket& pocket) {
            return (pocket.definition->GetTransform().Position() - place).Magnitude();
        });
    }
    // A part of 0 gives the start and 1 the pocket, brought down to the ground so that the ball
    // does not take on the pocket's height.
    static Vector3 OnWay(Vector3 from, const TablePocket& to, float part) {
        return Lerp(from, Vector3Ex::OnGround(to.definition->GetTransform().Position()), part);
    }
    // Must stay declared before the two balls, and so must the pockets: members are initialised in
    // the order of declaration, and the balls are placed from these.
    const Vector3 white{0, 0, 0.1f};
    TablePocket &middle = PocketNear({0, 0, 0.6f}), &corner = PocketNear({1.2f, 0, -0.6f});
    PoolBall& far = table.AddBall(PoolBallType::PoolBall1, OnWay(white, corner, 0.5f));
    PoolBall& near = table.AddBall(PoolBallType::PoolBall2, OnWay(white, middle, 0.6f));
    // The order matters: the far ball comes first, so it is the one expected when no pot is
    // possible.
    const PoolBalls both{&far, &near};
};

TEST_F(EasiestPotTest, LineStrategiesChooseIt) {
    SelectInitialAimDirectionLine byWidth;
    SelectInitialAimDirectionLineNewDifficulty byRating;
    const auto expectAim = [&](const PoolBall& ball, const char* when) {
        for (SelectInitialAimDirectionBase* strategy :
             std::initializer_list<SelectInitialAimDirectionBase*>{&byWidth, &byRating})
            EXPECT_NEAR(
                DeltaAngle(strategy->GetAimingInfo(both, player).aimAngle, AngleTo(ball, table.white())), 0,
                1e-3f)
                << when;
    };
    expectAim(near, "both can be potted");
    // Calling the corner overrules the easier pot, since the near ball is on the way to the middle
    // pocket.
    EXPECT_NEAR(
        DeltaAngle(byRating.GetAimingInfo(both, player, &corner).aimAngle, AngleTo(far, table.white())), 0,
        1e-3f)
        << "the corner was called";

    // At 0.3 of the way this ball stands between the white and the near ball at 0.6. The one added
    // next does the same to the far ball, at 0.25 before 0.5.
    table.AddBall(PoolBallType::PoolBall3, OnWay(white, middle, 0.3f));
    expectAim(far, "the near one is hidden");
    table.AddBall(PoolBallType::PoolBall4, OnWay(white, corner, 0.25f));
    expectAim(far, "none can be potted: the first of the list");
    // With no balls to choose from, the present aim comes back unchanged.
    EXPECT_EQ(byWidth.GetAimingInfo({}, player).aimAngle, player.aimAngle);
}

TEST_F(EasiestPotTest, IsRatedAndAimedAtAnew) {
    const float easy = PoolPlayerExtendedPos::GetDifficultyOfEasiestState(both, player);
    const float hard = PoolPlayerExtendedPos::GetDifficultyOfEasiestState({&far}, player);
    EXPECT_LT(easy, hard);
    EXPECT_LE(hard, 1);
    // A lower value is an easier pot. The far pot stays within 1, so the 2 for an empty list is
    // worse than it.
    EXPECT_EQ(PoolPlayerExtendedPos::GetDifficultyOfEasiestState({}, player), 2);

    player.availableBalls = {&far};
    // An angle that points at neither ball, so the check below passes only if changing the
    // function also aims again.
    player.aimAngle = 12;
    player.ChangeDifficultyFunction("NaiveDistanceRating");
    EXPECT_EQ(player.DifficultyANNTagSide, "NaiveDistanceRating");
    EXPECT_NEAR(DeltaAngle(player.aimAngle, AngleTo(far, table.white())), 0, 1e-3f);
}

// While the view turns first, a called pocket draws it, unless the ball to play lies that way.
TEST_F(EasiestPotTest, ACalledPocketDrawsTheView) {
    player.skipInitialAimDirection = true;
    StartTurnParams turn;
    turn.isNominationOfPocketNeeded = true;
    const auto aimAt = [&](const TablePocket& pocket) {
        player.SetupInitialAimDirection({&pocket, {&near}, turn});
        EXPECT_EQ(player.aimAngle, player.desiredAimAngle);
        return player.aimAngle;
    };
    // From the white this ball lies 0.1 aside and 0.3 ahead, about 18 degrees off the straight way
    // to the middle pocket, so the aim goes to the ball. The corner is about 100 degrees away from
    // it, so there the pocket wins.
    table.Put(near, {0.1f, 0, 0.4f});
    EXPECT_NEAR(DeltaAngle(aimAt(middle), AngleTo(near, table.white())), 0, 1e-3f);
    const Vector3 toCorner = corner.definition->GetTransform().Position() - white;
    EXPECT_NEAR(DeltaAngle(aimAt(corner), AngleForAim(toCorner)), 0, 1e-3f);
}
