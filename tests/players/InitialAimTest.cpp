#include "players/PersonAtTable.h"
#include "players/StrikeMotion.h"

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
    EXPECT_EQ(player.aimAngle, player.desiredAimAngle);

    StartTurnParams turn;
    turn.adjustStartAim = true;
    turn.aimDirection = {0.3f, 0.2f, 0.4f};
    table.StartTurn(0, turn);
    EXPECT_FLOAT_EQ(player.aimAngle, AngleForAim({0.3f, 0, 0.4f}));
    (void)hidden;
}

// In free pyramid the easiest ball to strike is chosen, and without a possible pot the present one stays:
// never one of an earlier turn, which may be potted.
TEST_F(InitialAimTest, AnyBallMayBeStruckInFreePyramid) {
    table.starter.gameParams->rulesName = RulesName::FreePyramidRules;
    player.Init(table.match, 0);
    const Vector3 pocket =
        table.table().pockets[0].definition->GetTransform().Position(); // in the middle of a rail
    const Vector3 in = Vector3{0, 0, -pocket.z}.Normalized();
    table.Put(table.white(), {-0.9f, 0, 0.3f});
    PoolBall& target = table.AddBall(PoolBallType::PoolBall1, pocket + in * 0.2f);
    PoolBall& behind = table.AddBall(PoolBallType::PoolBall2, pocket + in * 0.5f);
    StartTurnParams turn;
    turn.canSwitchCueBall = true;
    table.StartTurn(0, turn);
    EXPECT_EQ(player.aimingBall(), &behind);
    EXPECT_NEAR(DeltaAngle(player.aimAngle, AngleTo(target, behind)), 0, 1e-3f);

    behind.MoveOutOfGame(table.match, false);
    target.MoveOutOfGame(table.match, false);
    table.game.currentHit->stateAtStart.RecordStatesFromMatch(table.match);
    table.StartTurn(0, turn);
    EXPECT_EQ(player.aimingBall(), &table.white());
}
