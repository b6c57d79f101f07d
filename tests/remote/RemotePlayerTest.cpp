#include "remote/RemotePlayer.h"

#include "engine/data/SceneTemplate.h"
#include "players/CueAnimator.h"
#include "players/PersonAtTable.h"

#include <gmock/gmock.h>

#include <cmath>

// The pocket that he calls is seen while he still aims. Reports without one, or from a table with more
// pockets, change nothing.
TEST(RemotePlayer, CallsHisPocketForAllToSee) {
    PersonAtTable table;
    const OverPocketNominationManager& pockets = *table.controls.overPocketNominationManager;
    auto& opponent = table.GetScene().Make("Opponent").Add<RemotePlayer>();
    opponent.Init(table.match, 1);
    StartTurnParams turn;
    turn.isNominationOfPocketNeeded = true;
    for (const int called : {3, 5}) {
        opponent.StartTurn(table.white(), turn);
        EXPECT_EQ(pockets.selectedNomination, nullptr);
        EXPECT_TRUE(opponent.nominatedPockets.empty());
        for (const int heard :
             {MRemotePosInfoLook::isNominating, called, 99, MRemotePosInfoLook::noNomination})
            opponent.OnAimPosUpdate({.isMyTurn = true, .nominatedPocketIndex = heard});
        EXPECT_EQ(pockets.selectedNomination, pockets.NominationForIndex(called));
        EXPECT_THAT(opponent.nominatedPockets,
                    testing::ElementsAre(&table.table().pockets[static_cast<size_t>(called)]));
        opponent.StopTurn();
    }
}

// The first report of a turn counts at once, later ones are followed; those of an onlooker are not his aim.
TEST(RemotePlayer, IsFollowedByCueAndView) {
    PersonAtTable table;
    auto& opponent = table.GetScene().Make("Opponent").Add<RemotePlayer>();
    opponent.Init(table.match, 1);
    opponent.OnAimPosUpdate({.isMyTurn = false, .aimAngle = 200});
    opponent.StartTurn(table.white(), {});
    opponent.OnAimPosUpdate({.isMyTurn = false, .aimAngle = 120});
    opponent.OnAimPosUpdate({.isMyTurn = true, .aimAngle = 350, .power = 0.5f});
    EXPECT_NEAR(std::remainder(opponent.aimAngle - 350, 360.0f), 0, 0.001f);
    EXPECT_FLOAT_EQ(opponent.Shown().power, 0.5f);
    opponent.OnAimPosUpdate({.isMyTurn = true, .aimAngle = 10});
    EXPECT_NEAR(std::remainder(opponent.aimAngle - 350, 360.0f), 0, 0.001f);
    EXPECT_FALSE(opponent.isControllingCamera()); // first one sees the whole table
    opponent.ChangeView();
    EXPECT_TRUE(opponent.isControllingCamera());
    opponent.StopTurn();
    EXPECT_FALSE(opponent.isControllingCamera());
    opponent.StartTurn(table.white(), {});
    EXPECT_TRUE(opponent.isControllingCamera()) << "the choice lasts for the match";
    opponent.StopTurn();
}

// At free pyramid he aims with any ball, and the white may lie in a pocket.
TEST(RemotePlayer, IsSeenBehindTheBallThatHeWillStrike) {
    PersonAtTable table;
    PoolBall& near = table.AddBall(PoolBallType::PoolBall1, {0.2f, 0, 0});
    PoolBall& far = table.AddBall(PoolBallType::PoolBall2, {0.5f, 0, 0});
    table.white().MoveOutOfGame(table.match, false);
    auto& opponent = table.GetScene().Make("Opponent").Add<RemotePlayer>();
    opponent.Init(table.match, 1);
    opponent.StartTurn(table.white(), {.canMoveCueBall = true, .canSwitchCueBall = true});
    EXPECT_EQ(opponent.aimingBall(), &near);
    const auto hear = [&](Vector3 place) {
        opponent.OnAimPosUpdate({.isMyTurn = true, .cueBallPos = place});
    };
    hear({0.5f, 0, 0});
    EXPECT_EQ(opponent.aimingBall(), &far);
    hear({-0.3f, 0, 0.2f});
    EXPECT_EQ(opponent.aimingBall(), &far) << "in his hand";
    opponent.StopTurn();
}

TEST(RemotePlayer, HasTheBallsMarkedThatHeMayHit) {
    PersonAtTable table;
    table.AddBall(PoolBallType::PoolBall1, {0.2f, 0, 0});
    table.AddBall(PoolBallType::PoolBall2, {0.5f, 0, 0});
    auto& opponent = table.GetScene().Make("Opponent").Add<RemotePlayer>();
    opponent.Init(table.match, 1);
    opponent.StartTurn(table.white(), {});
    EXPECT_EQ(table.MarkedBalls(), 2);
}

// With draw the tip goes below the middle, and the cue still lies over the cloth.
TEST(RemotePlayer, HoldsHisCueFlat) {
    PersonAtTable table;
    table.controls.cueAnimator1 = &table.GetScene().Make("Cue").Add<CueAnimator>();
    auto& opponent = *Copy(*SceneTemplates::Find("players/FarPlayer")).Get<RemotePlayer>();
    opponent.Owner().SetActive(true);
    opponent.Init(table.match, 1);
    opponent.StartTurn(table.white(), {});
    opponent.OnAimPosUpdate({.isMyTurn = true, .spin = {0, -0.6f, 0}});
    table.Frames(2);
    EXPECT_GT(opponent.lastAngleSpinResult.angleDeg, 0);
    EXPECT_LT(opponent.lastAngleSpinResult.angleDeg, 20);
    opponent.StopTurn();
}
