/*
 * Plays thousands of strikes on both tables and holds the outcomes within bounds: how often pots
 * drop, how jaws and pocket openings treat a ball, how soon shots rest, and how a break spreads.
 * Each trial puts the balls back, strikes, steps the physics and then reads positions or the list
 * of potted balls. Random values come from a generator with a fixed seed, so placements and aims
 * are drawn from the same sequence on each run.
 */
#include "table/TestTable.h"

#include "base/Vector3Ex.h"
#include "table/Rack.h"

#include <gtest/gtest.h>

// How the tables play, over many strikes. Each rate is something that players feel; the bounds leave room for
// tuning, not for another game.

namespace {

using Vector3Ex::OnGround;

// Turns a direction within the plane of the table and keeps its length, so a velocity keeps its
// speed.
Vector3 Turned(Vector3 way, float degrees) { return Quaternion::AngleAxis(degrees, Axis::up) * way; }

// Each test gets its own fixture for each table, and with it a fresh table and a generator
// restarted at seed 7; one test's draws do not shift another's.
class Tuning : public testing::TestWithParam<TestTable::Kind> {
protected:
    TestTable table{GetParam()};
    Random chance{7};
    // Both this and size are read from the table while the fixture is built, so they must stay
    // declared below it.
    const float radius = table.config().ballRadius();
    // Measured from the middle: the near cushion's nose lies at -size.x and the far one at size.x.
    const Vector3 size = table.table().innerTableSize();

    Vector3 Spot(PoolBallType type) {
        return table.table().BallPositionForBallType(type)->positionTransform->transform.Position();
    }
    // Three even draws add up to 0 to 3, shifted to -1.5 to 1.5. Each has a variance of 1/12,
    // together 1/4.
    float Bell() { return chance.Value() + chance.Value() + chance.Value() - 1.5f; } // deviates by 0.5
    // Hands the figure back, so that it can be printed and checked in one expression.
    float Report(const char* what, float rate) {
        std::printf("%s: %s %.2f\n", table.config().name.c_str(), what, static_cast<double>(rate));
        return rate;
    }
    // The share of strikes that `trial` says yes to.
    template<class Trial> float Rate(int strikes, Trial trial) {
        // A trial answers true or false, which counts as 1 or 0: 285 of 300 give 0.95.
        int yes = 0;
        for (int i = 0; i < strikes; i++)
            yes += trial();
        return static_cast<float>(yes) / static_cast<float>(strikes);
    }
};

TEST_P(Tuning, MediumPotFromTheSpotDrops) {
    const Vector3 spot = Spot(PoolBallType::PinkBall);
    PoolBall &white = table.Lay(PoolBallType::CueBall, {}), &object = table.Lay(PoolBallType::PinkBall, spot);
    const auto pot = [&](float miss) {
        const BallTable::Pocket& pocket = table.table().pockets[chance.Value() < 0.5f ? 1 : 2];
        const Vector3 way = OnGround(pocket.definition->GetOpeningPos(radius) - spot).Normalized();
        // The way the cue ball travels, up to 35 degrees off the object ball's way, so the pots
        // range from straight to moderately cut.
        const Vector3 aim = Turned(way, chance.Range(-35.0f, 35.0f));
        table.PutBack(object, spot);
        // To send the object ball along way, the cue ball's centre must be two radii behind it at
        // the touch. From that point it is drawn back along aim by 0.2 to 0.5.
        table.PutBack(white, spot - way * (2 * radius) - aim * chance.Range(0.2f, 0.5f));
        // Bell deviates by 0.5, so doubling it makes miss the deviation in degrees. With a miss of
        // 0 the aim is exact.
        table.Strike(white, Turned(aim, miss * 2 * Bell()) * 2.5f);
        table.PlayOut();
        return std::ranges::count(table.potted, &object) == 1; // the white may follow it
    };
    EXPECT_GT(Report("true pots drop", Rate(300, [&] { return pot(0); })), 0.95f);
    const float human =
        Report("pots that are a third of a degree off drop", Rate(300, [&] { return pot(0.33f); }));
    EXPECT_GT(human, 0.3f);
    EXPECT_LT(human, 0.8f);
}

TEST_P(Tuning, HardShotIntoTheJawRattlesOut) {
    PoolBall& ball = table.Lay(PoolBallType::BlackBall, {});
    const auto intoJaw = [&](float speed) {
        const PocketDefinition& pocket = *table.table().pockets[2].definition;
        const PocketEdgeDefinition& jaw = chance.Value() < 0.5f ? *pocket.leftEdge : *pocket.rightEdge;
        // In front of the pocket at 0.9, up to 15 degrees to either side of the direction it
        // faces.
        const Vector3 from = pocket.GetTransform().Position() +
                             Turned(pocket.GetTransform().Forward(), chance.Range(-15.0f, 15.0f)) * 0.9f;
        table.PutBack(ball, from);
        const Vector3 way = OnGround(jaw.connectorPoint->transform.Position() - from).Normalized();
        // The spin is that of a ball rolling without sliding: speed divided by radius, around the
        // axis across its way.
        table.Strike(ball, way * speed, Cross(Axis::up, way) * (speed / radius));
        // Time for 1.6 times the 0.9 to the pocket at full speed: at 6 that is 0.24 seconds. What
        // counts is whether the ball has dropped by then, not where it finally rests.
        table.world.world.Step(0.9f * 1.6f / speed, 1.0f / 60, 0);
        return ball.inGame;
    };
    EXPECT_GT(Report("hard shots into the jaw stay out", Rate(300, [&] { return intoJaw(6); })), 0.6f);
}

// Opponents and difficulties rely on the openings that the content gives.
TEST_P(Tuning, PocketsTakeWhatTheirOpeningsPromise) {
    PoolBall& ball = table.Lay(PoolBallType::RedBall, {});
    // Rolls a ball at the pocket from the given angle, aimed beside the middle of the opening by
    // the given distance, and tells whether it fell.
    const auto drops = [&](const PocketDefinition& pocket, float degrees, float beside) {
        const Vector3 out = Turned(pocket.GetTransform().Forward(), degrees),
                      opening = pocket.GetOpeningPos(radius);
        // Starts 0.6 out and creeps in by 0.01 until the ball fits on the table, because at wide
        // angles the farther places lie beyond a cushion.
        float away = 0.6f;
        while (!BallTable::IsBallPositionInTable(opening + out * away, radius, size))
            away -= 0.01f;
        const Vector3 from = OnGround(opening + out * away);
        const Vector3 way = OnGround(opening + Cross(out, Axis::up) * beside - from).Normalized();
        table.PutBack(ball, from);
        table.Strike(ball, way * 2, Cross(Axis::up, way) * (2 / radius));
        table.world.world.Step(1, 1.0f / 60, 0);
        return !ball.inGame;
    };
    for (const size_t index : {2, 3}) {
        const PocketDefinition& pocket = *table.table().pockets[index].definition;
        const auto& openings = table.config().GetDefinitionForPocket(pocket).openings;
        ASSERT_GE(openings.size(), 4u);
        // Each entry pairs the cosine of an angle with the span that lets a ball in. A dot of 0.5
        // is 60 degrees, tried from both sides, and both ends of the span must drop.
        for (const auto& [dot, opening] : openings)
            for (const float side : {-1.0f, 1.0f}) {
                const float degrees = side * std::acos(dot) * 57.29578f;
                EXPECT_TRUE(drops(pocket, degrees, opening.min) && drops(pocket, degrees, opening.max))
                    << degrees << " degrees into pocket " << index;
                EXPECT_LE(std::fabs(degrees), pocket.maxAngleDeg + 0.1f);
            }
        // Straight on, aiming at twice the widest offset must miss, or the openings would promise
        // too little.
        EXPECT_FALSE(drops(pocket, 0, 2 * openings.front().opening.max));
    }
}

TEST_P(Tuning, OrdinaryShotsAreSoonAtRest) {
    // Ball 0 is the cue ball and the others are red. These places only keep them apart; each shot
    // below sets all eight anew.
    for (int i = 0; i < 8; i++)
        table.Lay(i ? PoolBallType::RedBall : PoolBallType::CueBall, {0.1f * static_cast<float>(i), 0, 0});
    std::vector<float> seconds;
    for (int shot = 0; shot < 300; shot++) {
        for (const Ref<PoolBall>& ball : table.balls)
            table.PutBack(*ball,
                          {size.x * chance.Range(-0.95f, 0.95f), 0, size.z * chance.Range(-0.95f, 0.95f)});
        const auto place = [&](size_t i) {
            return OnGround(table.balls[i]->body().currentTransform.position);
        };
        // Aimed at the centre of ball 1 from wherever both now lie, though another ball may be in
        // the way.
        table.Strike(*table.balls[0], (place(1) - place(0)).Normalized() * chance.Range(0.8f, 3.5f));
        EXPECT_TRUE(table.PlayOut());
        seconds.push_back(table.seconds);
    }
    // Sorted, so an index is a share of the 300 shots: 150 is the half and 270 nine tenths.
    std::ranges::sort(seconds);
    EXPECT_LT(Report("seconds until half of all shots rest", seconds[150]), 8);
    EXPECT_LT(Report("seconds until nine of ten rest", seconds[270]), 14);
}

TEST_P(Tuning, NoStrikeEndsOffTheTableOrNever) {
    for (int i = 0; i < 8; i++)
        table.Lay(i ? PoolBallType::RedBall : PoolBallType::CueBall, {0.1f * static_cast<float>(i), 0, 0});
    for (int shot = 0; shot < 1000; shot++) {
        // Only potted balls are put back. The rest stay where the last strike left them, so odd
        // positions against cushions and jaws are played from as well.
        for (const Ref<PoolBall>& ball : table.balls)
            if (!ball->inGame)
                table.PutBack(*ball,
                              {size.x * chance.Range(-0.9f, 0.9f), 0, size.z * chance.Range(-0.9f, 0.9f)});
        const Vector3 way = Turned(Axis::right, chance.Range(0.0f, 360.0f));
        const Vector3 spin{chance.Range(-200.0f, 200.0f), chance.Range(-150.0f, 150.0f),
                           chance.Range(-200.0f, 200.0f)};
        table.Strike(*table.balls[0], way * chance.Range(0.1f, 12.0f), spin);
        ASSERT_TRUE(table.PlayOut()) << "strike " << shot;
        for (const Ref<PoolBall>& ball : table.balls) {
            const Vector3 place = ball->body().currentTransform.position;
            // Past the noses there is only the way into a pocket.
            const float toPocket = Vector3Ex::HorizontalDistance(
                place, table.table().GetClosestPocket(place)->GetTransform().Position());
            // A ball still in the game must be on the table or within 0.12 of a pocket. The
            // millimetre taken off the radius allows for a ball pressed slightly into a nose.
            EXPECT_TRUE(!ball->inGame || toPocket < 0.12f ||
                        BallTable::IsBallPositionInTable(place, radius - 0.001f, size))
                << "strike " << shot << ": " << place.x << ", " << place.z;
        }
    }
}

// Across the mouth, where two jaws play it back to each other: with every bounce their noses spin it up.
TEST_P(Tuning, NoBallRunsForEverBetweenTwoJaws) {
    PoolBall& ball = table.Lay(PoolBallType::CueBall, {});
    // Depths from 4 centimetres on one side of the opening to 4 on the other, in half millimetres,
    // since a lasting rally might need a very particular line.
    for (const size_t index : {2, 3})
        for (float depth = -0.04f; depth < 0.04f; depth += 0.0005f) {
            const Transform& pocket = table.table().pockets[index].definition->GetTransform();
            const Vector3 across = Cross(pocket.Forward(), Axis::up);
            table.PutBack(ball, table.table().pockets[index].definition->GetOpeningPos(radius) +
                                    pocket.Forward() * depth);
            // Sent rolling from the middle of the mouth straight at one jaw.
            table.Strike(ball, across * 1.2f, Cross(Axis::up, across) * (1.2f / radius));
            EXPECT_TRUE(table.PlayOut()) << "pocket " << index << ", " << depth;
            EXPECT_LT(table.seconds, 15);
        }
}

// Hit from the head line at the far cushion, to come back to the near one.
TEST_P(Tuning, LagComesBack) {
    PoolBall& ball = table.Lay(PoolBallType::CueBall, {});
    const Vector3 start = Spot(PoolBallType::BrownBall) + Vector3{0, 0, size.z / 3};
    // More than any distance on the table, so the first strike replaces it.
    float nearest = 9;
    for (float speed = 1.5f; speed < 4; speed += 0.02f) {
        table.PutBack(ball, start);
        table.Strike(ball, {speed, 0, 0});
        EXPECT_TRUE(table.PlayOut());
        EXPECT_TRUE(table.potted.empty());
        // A ball touching the near cushion has its centre at radius - size.x, which makes this 0.
        // Only the best of the speeds counts, so some speed in the range must bring the ball back
        // to within 5 centimetres.
        nearest = std::min(nearest, std::fabs(ball.body().currentTransform.position.x + size.x - radius));
    }
    EXPECT_LT(Report("metres that the best lag ends from the cushion", nearest), 0.05f);
}

INSTANTIATE_TEST_SUITE_P(Tables, Tuning, testing::Values(TestTable::Pool, TestTable::Snooker),
                         [](const auto& kind) { return kind.param == TestTable::Pool ? "Pool" : "Snooker"; });

TEST(Break, SpreadsThePackAndPotsNowAndThen) {
    TestTable table;
    Random chance(7);
    PoolBall& white = table.Lay(PoolBallType::CueBall, {-0.7f, 0, 0});
    // The rack's order is kept: its place k belongs to balls[k + 1], because the cue ball was laid
    // first.
    const std::vector<Vector3> rack = Rack::GetRedPositions(table.table(), white, 15);
    for (const Vector3 place : rack)
        table.Lay(PoolBallType::PoolBall1, place);

    constexpr int breaks = 300;
    int withPot = 0;
    float spread = 0;
    for (int i = 0; i < breaks; i++) {
        for (size_t k = 0; k < rack.size(); k++)
            table.PutBack(*table.balls[k + 1], rack[k]);
        table.PutBack(white, {-0.7f, 0, chance.Range(-0.3f, 0.3f)});
        // After all balls are in place and before the strike. The pushes begin at ball 1, so the
        // cue ball stays where it was put.
        table.SettleRack();
        // At the front ball, from the place drawn for the cue ball, then up to half a degree off.
        const Vector3 way = OnGround(rack[0] - white.body().currentTransform.position).Normalized();
        table.Strike(white, Turned(way, chance.Range(-0.5f, 0.5f)) * chance.Range(6.0f, 9.0f));
        ASSERT_TRUE(table.PlayOut());

        // A break counts once however many balls fall, and a potted cue ball alone does not count.
        withPot += std::ranges::any_of(table.potted, [&](PoolBall* ball) { return ball != &white; });
        // Adds up an average over 15 balls and 300 breaks, 4500 distances in all, measured from
        // the middle of the rack's third row. Potted balls count with the place where they left
        // the table.
        for (size_t k = 1; k < table.balls.size(); k++)
            spread +=
                Vector3Ex::HorizontalDistance(table.balls[k]->body().currentTransform.position, rack[4]) /
                (15 * breaks);
    }
    const float rate = static_cast<float>(withPot) / breaks;
    std::printf("breaks with a pot %.2f, balls end %.2f m from the rack\n", static_cast<double>(rate),
                static_cast<double>(spread));
    EXPECT_GT(rate, 0.3f);
    EXPECT_LT(rate, 0.6f);
    EXPECT_GT(spread, 0.6f);
}

} // namespace
