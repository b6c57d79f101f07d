#include "remote/MatchTurn.h"

#include "base/Random.h"
#include "play/TestMatch.h"

#include <gmock/gmock.h>

#include <cmath>

namespace {

class Turns : public testing::Test {
protected:
    TestTable table;
    TestMatch& match = table.GetScene().Make("Match").Add<TestMatch>();
    HitBallParams strike{.newVelocity = {3, 0, 1}};

    Turns() {
        match.starter = &table.starter;
        match.cueBall = &table.Lay(PoolBallType::CueBall, {-0.6f, 0, 0});
        table.Lay(PoolBallType::PoolBall1, {0.3f, 0, 0.1f});
        table.Lay(PoolBallType::PoolBall8, {0.5f, 0, 0});
        match.balls = table.balls;
        strike.cueBallPosition = match.cueBall->body().currentTransform.position;
        match.AddPlayer(table.GetScene().Make("Seat").Add<PoolPlayerBase>());
    }
    ~Turns() override { match.balls.clear(); }
};

TEST_F(Turns, ArriveAsTheyWere) {
    strike.aimingBall = 0;
    strike.useIntegrateSym = true, strike.symDeltaTime = 0.5f, strike.integrateDeltaTime = 1 / 60.0f;
    match.players[0]->nominatedPockets = {&table.table().pockets[4]};
    const auto read = MatchTurn::Read(MatchTurn::Of(MatchTurn::Kind::Strike, strike, match).Write());
    ASSERT_TRUE(read);
    EXPECT_EQ(read->hit.newVelocity, strike.newVelocity);
    EXPECT_EQ(read->hit.integrateDeltaTime, strike.integrateDeltaTime);
    EXPECT_THAT(read->CalledPockets(match), testing::ElementsAre(&table.table().pockets[4]));
    EXPECT_TRUE(read->IsPossible(match, {}) && read->Align(match));
}

TEST_F(Turns, OnlyPossibleStrikesArePlayed) {
    const auto isPossible = [&](auto change, const StartTurnParams& start = {}) {
        MatchTurn turn = MatchTurn::Of(MatchTurn::Kind::Strike, strike, match);
        change(turn);
        return turn.IsPossible(match, start) && turn.Align(match);
    };
    const StartTurnParams inHand{.canMoveCueBall = true},
        inD{.canMoveCueBall = true,
            .bounds = CueBallRepositionBounds{.boundsType = PositionBoundsType::RestrictInBulk}};
    EXPECT_TRUE(isPossible([](MatchTurn&) {}));
    EXPECT_FALSE(isPossible([](MatchTurn& turn) { turn.hit.newAngularVelocity = {900, 0, 0}; }));
    const auto moved = [](MatchTurn& turn) { turn.hit.cueBallPosition.x += 0.2f; };
    EXPECT_FALSE(isPossible(moved));
    EXPECT_TRUE(isPossible(moved, inHand));
    EXPECT_FALSE(isPossible(moved, inD));
    EXPECT_FALSE(isPossible([](MatchTurn& turn) { turn.hit.cueBallPosition.x = 3; }, inHand));
    const Vector3 other = match.balls[1]->body().currentTransform.position;
    EXPECT_FALSE(isPossible([&](MatchTurn& turn) { turn.hit.cueBallPosition = other; }, inHand));
    EXPECT_FALSE(isPossible([](MatchTurn& turn) { turn.table[1].position.x += 0.001f; }));
    EXPECT_FALSE(isPossible([](MatchTurn& turn) { turn.table[2].isInGame = false; }));
    EXPECT_FALSE(isPossible([](MatchTurn& turn) { turn.table.pop_back(); }));
}

// A white that lies at a cushion may be struck from there, although nobody could lay it so near.
TEST_F(Turns, ABallInHandMayStayWhereItLies) {
    const Vector3 room = table.table().innerTableSize();
    strike.cueBallPosition.z = room.z - match.cueBall->radius();
    match.cueBall->body().currentTransform.position = strike.cueBallPosition;
    EXPECT_TRUE(
        MatchTurn::Of(MatchTurn::Kind::Strike, strike, match).IsPossible(match, {.canMoveCueBall = true}));
}

TEST_F(Turns, OnlyTheWhiteIsStruckUnlessAnyBallMayBe) {
    const auto isPossible = [&](int ball, const StartTurnParams& start) {
        strike.aimingBall = ball;
        strike.cueBallPosition = match.getBallByIndex(ball)->body().currentTransform.position;
        return MatchTurn::Of(MatchTurn::Kind::Strike, strike, match).IsPossible(match, start);
    };
    EXPECT_TRUE(isPossible(0, {}));
    EXPECT_FALSE(isPossible(2, {}));
    EXPECT_FALSE(isPossible(2, {.canMoveCueBall = true, .isFirstBreak = true}));
    EXPECT_TRUE(isPossible(2, {.canSwitchCueBall = true}));
    EXPECT_FALSE(isPossible(7, {.canSwitchCueBall = true}));
}

TEST_F(Turns, OnePocketIsCalledWhereOneMustBe) {
    for (const int pockets : {0, 1, 2, 6}) {
        MatchTurn turn = MatchTurn::Of(MatchTurn::Kind::Strike, strike, match);
        turn.calledPockets = (1 << pockets) - 1;
        EXPECT_EQ(turn.IsPossible(match, {.isNominationOfPocketNeeded = true}), pockets == 1) << pockets;
        EXPECT_TRUE(turn.IsPossible(match, {})) << pockets;
    }
}

TEST_F(Turns, NoStrikeIsHarderThanTheBestCue) {
    const auto isPossible = [&](float speed, bool isBreak) {
        strike.newVelocity = {speed, 0, 0};
        return MatchTurn::Of(MatchTurn::Kind::Strike, strike, match)
            .IsPossible(match, {.isFirstBreak = isBreak});
    };
    EXPECT_TRUE(isPossible(6.5f, false));
    EXPECT_FALSE(isPossible(9.5f, false));
    EXPECT_TRUE(isPossible(9.5f, true));
    EXPECT_FALSE(isPossible(15, true));
}

TEST_F(Turns, DamagedOnesHarmNobody) {
    Random chance(1);
    const Bytes whole = MatchTurn::Of(MatchTurn::Kind::Strike, strike, match).Write();
    int played = 0;
    for (int i = 0; i < 100'000; i++) {
        Bytes bytes = whole;
        for (int changes = chance.Range(1, 4); changes > 0; changes--)
            bytes[static_cast<size_t>(chance.Range(0, static_cast<int>(bytes.size())))] =
                static_cast<uint8_t>(chance.Next());
        if (i % 5 == 0) bytes.resize(static_cast<size_t>(chance.Range(0, static_cast<int>(bytes.size()))));
        const auto turn = MatchTurn::Read(bytes);
        if (!turn || turn->kind != MatchTurn::Kind::Strike ||
            !turn->IsPossible(match, {.canMoveCueBall = i % 2 == 0}))
            continue;
        played++;
        EXPECT_LE(turn->hit.newVelocity.Magnitude(), 15);
        EXPECT_TRUE(std::isfinite(turn->hit.newAngularVelocity.Magnitude()));
        turn->CalledPockets(match);
    }
    EXPECT_GT(played, 1000);
}

} // namespace
