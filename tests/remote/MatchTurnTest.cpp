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
    EXPECT_TRUE(read->IsPossible(match, false) && read->Align(match));
}

TEST_F(Turns, OnlyPossibleStrikesArePlayed) {
    const auto isPossible = [&](auto change, bool isInHand = false) {
        MatchTurn turn = MatchTurn::Of(MatchTurn::Kind::Strike, strike, match);
        change(turn);
        return turn.IsPossible(match, isInHand) && turn.Align(match);
    };
    EXPECT_TRUE(isPossible([](MatchTurn&) {}));
    EXPECT_FALSE(isPossible([](MatchTurn& turn) { turn.hit.newVelocity = {40, 0, 0}; }));
    EXPECT_FALSE(isPossible([](MatchTurn& turn) { turn.hit.aimingBall = 7; }));
    const auto moved = [](MatchTurn& turn) { turn.hit.cueBallPosition.x += 0.2f; };
    EXPECT_FALSE(isPossible(moved));
    EXPECT_TRUE(isPossible(moved, true));
    EXPECT_FALSE(isPossible([](MatchTurn& turn) { turn.hit.cueBallPosition.x = 3; }, true));
    const Vector3 other = match.balls[1]->body().currentTransform.position;
    EXPECT_FALSE(isPossible([&](MatchTurn& turn) { turn.hit.cueBallPosition = other; }, true));
    EXPECT_FALSE(isPossible([](MatchTurn& turn) { turn.table[1].position.x += 0.001f; }));
    EXPECT_FALSE(isPossible([](MatchTurn& turn) { turn.table[2].isInGame = false; }));
    EXPECT_FALSE(isPossible([](MatchTurn& turn) { turn.table.pop_back(); }));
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
        if (!turn || turn->kind != MatchTurn::Kind::Strike || !turn->IsPossible(match, i % 2 == 0)) continue;
        played++;
        EXPECT_LE(turn->hit.newVelocity.Magnitude(), 15);
        EXPECT_TRUE(std::isfinite(turn->hit.newAngularVelocity.Magnitude()));
        turn->CalledPockets(match);
    }
    EXPECT_GT(played, 1000);
}

} // namespace
