#include "remote/RemotePlayer.h"

#include "players/PersonAtTable.h"

#include <gmock/gmock.h>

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

TEST(RemotePlayer, HasTheBallsMarkedThatHeMayHit) {
    PersonAtTable table;
    table.AddBall(PoolBallType::PoolBall1, {0.2f, 0, 0});
    table.AddBall(PoolBallType::PoolBall2, {0.5f, 0, 0});
    auto& opponent = table.GetScene().Make("Opponent").Add<RemotePlayer>();
    opponent.Init(table.match, 1);
    opponent.StartTurn(table.white(), {});
    EXPECT_EQ(table.MarkedBalls(), 2);
}
