/*
 * Checks how hard a shot is judged to be, from the raw measures up to the finished rating. The
 * first tests pin the numbers made from a shot and the heights read from aiming curves. The rest
 * share a fixture that lays one ball, fills a question by hand and asks the factory for an
 * estimation of the wanted kind. They cover the rating by cut and pocket angle, the fallback when
 * the networks are gone, and stored networks with a constant answer.
 */
#include "ai/ANNDB.h"
#include "ai/HumanRatingDifficultyEstimation.h"
#include "ai/LegacyDifficultyEstimation.h"
#include "ai/PoolAIPlayers.h"
#include "ai/TrainedDifficultyEstimation.h"
#include "aiming/AimingPressureConfig.h"
#include "table/TestTable.h"

#include <cmath>
#include <gmock/gmock.h>

namespace {

using testing::ElementsAre;
using Question = DifficultyEstimationBase::DifficultyEstimationParameters;
using Kind = DifficultyEstimationFactory::DifficultyEstimationType;

TEST(ShotInput, MeasuresTheShot) {
    ProtoModels::PlayerSkillDataDB::Shot shot;
    const auto at = [](float x, float y, float z) {
        return std::make_shared<ProtoModels::PlayerSkillDataDB::Vector3>(x, y, z);
    };
    ANNShotInput input;
    const auto measures = [&](double factor) {
        input.Init(shot, factor);
        return DifficultyEstimationBase::CreateInput(input).list;
    };
    const auto near = [](double value) { return testing::DoubleNear(value, 1e-5); };

    // A cut of 45 degrees. Heights don't matter.
    shot.cuePosition = at(0, 0.8f, -1), shot.objectPosition = at(0, 0, 0);
    shot.pocketOpeningPosition = at(0.5f, 0.1f, 0.5f);
    // The second value fits 0.5 less the part of a full turn between the lines from the cue ball
    // to the ball and to the opening: 18.43 / 360 = 0.0512. The last is 0 because the way of
    // 0.70711 is shorter than the aim line.
    EXPECT_THAT(measures(1), ElementsAre(near(0.36771), near(0.44879), near(1), near(0.70711), near(0)));

    // Straight, and farther than the aim line reaches. The factor scales all but the second.
    shot.cuePosition = at(-1, 0, 0), shot.pocketOpeningPosition = at(2, 0, 0);
    // Straight gives 0.5, which the factor makes 5. The aim line ends at 1.315796, so of the way
    // of 2 the rest lies beyond it.
    EXPECT_THAT(measures(10),
                ElementsAre(near(5), near(0.5), near(10), near(20), near(10 * (2 - 1.315796f))));

    // A ball on the opening has no way to go.
    shot.pocketOpeningPosition = shot.objectPosition;
    EXPECT_THAT(measures(1), ElementsAre(near(0), near(0.5), near(1), near(0), near(0)));
}

// The five measures come first, then their products, depth first: 1*2, 1*2*3, 1*2*3*4, 1*2*3*4*5,
// 1*2*3*5 and so on, 2^5 - 1 = 31 entries in all. Weights meet their input by index, so another
// order would give a trained network the wrong values.
TEST(ShotInput, HoldsEveryProductOnce) {
    ANNShotInput input;
    input.cueAimingObjectTargetDot = 1;
    input.cueObjectCueTargetDot = 2;
    input.cueObjectDistance = 3;
    input.objectTargetDistance = 4;
    input.targetToEndOfAimingLineDistance = 5;
    EXPECT_THAT(DifficultyEstimationBase::CreateInputAllPermutations(input).list,
                ElementsAre(1, 2, 3, 4, 5, 2, 6, 24, 120, 30, 8, 40, 10, 3, 12, 60, 15, 4, 20, 5, 6, 24, 120,
                            30, 8, 40, 10, 12, 60, 15, 20));
}

TEST(Aim, GoesAstrayByWayAndCut) {
    // Two curves, for the first arguments 0.5 and 1, and a last one for what lies beyond the aim
    // line. A curve rises from 0 and stays level after its last point.
    const AimingDefinition aim{"Trial", {{0.5f, {{10, 2}}}, {1, {{1, 0.1f}, {3, 0.5f}}}}, {0, {{1, 1}}}};
    // Below 0.5 the first curve holds: 5 is half the way to 10, so the height is half of 2.
    EXPECT_FLOAT_EQ(aim.GetHeight(0.2f, 5), 1);
    EXPECT_FLOAT_EQ(aim.GetHeight(0.2f, 20), 2);
    EXPECT_FLOAT_EQ(aim.GetHeight(1, 0.5f), 0.05f);
    EXPECT_FLOAT_EQ(aim.GetHeight(1, 2), 0.3f);
    EXPECT_FLOAT_EQ(aim.GetHeight(1, 9), 0.5f);
    // Midway between the two curves their heights 2 and 0.5 are averaged.
    EXPECT_FLOAT_EQ(aim.GetHeight(0.75f, 10), 1.25f);
    const AimingPressureParams pressure{.AimLineMaxLen = 2};
    EXPECT_FLOAT_EQ(aim.GetHeight(1.5f, pressure, 1, 2), 0.3f);
    // The 0.5 beyond AimLineMaxLen adds 0.5 from the last curve to the 0.3 above.
    EXPECT_FLOAT_EQ(aim.GetHeight(2.5f, pressure, 1, 2), 0.8f);
    EXPECT_EQ(AimingDefinition{}.GetHeight(1, 1), 0);
}

class Difficulty : public testing::Test {
protected:
    // From the cue ball to the ball to the opening, into a pocket that looks straight at the ball.
    Question Ask(Vector3 cue, Vector3 ball, Vector3 opening, float squareness = 1) {
        BallPocketState state;
        state.cuePos = cue, state.ballPos = ball, state.pocketPos = opening;
        state.ball = &object;
        state.pocket = &table.table().pockets[1];
        state.dotBallToPocketFwd = squareness;
        state.cueToBallDistance = Distance(cue, ball);
        state.ballToPocketDistance = Distance(ball, opening);
        // 1 for a straight shot, 0.70711 for a cut of 45 degrees.
        state.dotWithBallDirection = Dot((ball - cue).Normalized(), (opening - ball).Normalized());
        return {{}, {}, {}, &table.config(), state};
    }
    // The question is taken by value, so what an estimation writes into it doesn't reach the
    // caller.
    static float Rate(Kind kind, Question question) {
        return DifficultyEstimationFactory::Create(kind)->GetDifficulty(question);
    }

    // Declared before the ball, which is laid on it while the members are built.
    TestTable table;
    PoolBall& object = table.Lay(PoolBallType::PoolBall1, {});
};

TEST_F(Difficulty, RisesWithCutAndWay) {
    const auto rate = [this](Vector3 cue, Vector3 opening, float squareness = 1) {
        return Rate(Kind::HumanRating, Ask(cue, {}, opening, squareness));
    };
    const float straight = rate({-1, 0, 0}, {0.5f, 0, 0});
    EXPECT_NEAR(straight, 0.19f, 0.005f);
    EXPECT_NEAR(rate({0, 0, -1}, {0.5f, 0, 0.5f}), 0.52f, 0.005f);
    EXPECT_GT(rate({-1, 0, 0}, {1.2f, 0, 0}), straight);

    // The more aslant the ball comes, the less of the pocket it finds.
    PocketDefinition& pocket = *table.table().GetClosestPocket({0.5f, 0, 0});
    pocket.useMaxAngleDeg = true;
    pocket.maxAngleDeg = 60;
    EXPECT_NEAR(rate({-1, 0, 0}, {0.5f, 0, 0}, 0.81f), straight, 1e-5f);
    // 0.725 adds half of 0.65, and 0.6 adds all of it.
    EXPECT_NEAR(rate({-1, 0, 0}, {0.5f, 0, 0}, 0.725f), straight + 0.325f, 1e-4f);
    EXPECT_NEAR(rate({-1, 0, 0}, {0.5f, 0, 0}, 0.6f), straight + 0.65f, 1e-5f);
    // 0.49 is below cos 60 degrees = 0.5, so the ball comes at more than maxAngleDeg and gets the
    // full 1.
    EXPECT_EQ(rate({-1, 0, 0}, {0.5f, 0, 0}, 0.49f), 1);
    pocket.useMaxAngleDeg = false;
    EXPECT_NEAR(rate({-1, 0, 0}, {0.5f, 0, 0}, 0.49f), straight, 1e-5f);

    Question question = Ask({-1, 0, 0}, {}, {0.5f, 0, 0});
    // Asked without Rate, to see what the estimation leaves in the question itself.
    HumanRatingDifficultyEstimation().GetDifficulty(question);
    EXPECT_EQ(question.pocket, &pocket);
}

TEST_F(Difficulty, IsMeasuredWithoutANetwork) {
    const Question easy = Ask({-0.3f, 0, 0}, {}, {0.3f, 0, 0}), hard = Ask({0, 0, -1}, {}, {1, 0, 0.2f});
    const float measuredHard = Rate(Kind::Legacy, hard);
    EXPECT_LT(Rate(Kind::Legacy, easy), 0);
    EXPECT_GT(measuredHard, 0);

    ANNDB::instance()->networks.clear();
    Log::Capture log;
    // Without networks these kinds give the Legacy number, but nothing below 0. HumanRating stands
    // here twice so that its message has a chance to be logged twice.
    for (const Kind kind : {Kind::HumanRating, Kind::HumanRating, Kind::MissRate, Kind::Statistical}) {
        EXPECT_EQ(Rate(kind, easy), 0) << EnumText(kind);
        EXPECT_EQ(Rate(kind, hard), measuredHard) << EnumText(kind);
    }
    const size_t first = log.lines.find("UsersRatingZuvo");
    EXPECT_NE(first, std::string::npos);
    EXPECT_EQ(log.lines.find("UsersRatingZuvo", first + 1), std::string::npos); // said once

    // Without any knowledge of aims a pocket is open or closed.
    PoolAIPlayers::instance()->aimingDefinitions.clear();
    EXPECT_EQ(Rate(Kind::Legacy, hard), -1);
    table.config().pocketDefinitions.clear();
    EXPECT_EQ(Rate(Kind::Legacy, hard), 1);

    // 4 belongs to no kind, and the factory answers with null instead of a default.
    EXPECT_EQ(DifficultyEstimationFactory::Create(static_cast<Kind>(4)), nullptr);
    EXPECT_TRUE(log.Contains("DifficultyEstimation Factory: Could not find type:4"));
}

TEST_F(Difficulty, ComesFromTrainedNetworks) {
    // Each gives one number, whatever it reads.
    const auto train = [](const std::string& name, double output) {
        ANN ann;
        // The node has no weights, so its bias alone is the output. It is doubled because the
        // factor 2 is divided out again: for 0.7 the node holds 1.4.
        ann.Init(ANNScriptable{name, 2, {{{{{}, output * 2, ANNNode::nodeType::Linear}}}}});
        ANNDB::instance()->CreateNewNetwork().Save(ann);
    };
    train("Missed", 0.7);
    train("Spread", 4);
    train("SpreadMean", 0.1);
    Question question = Ask({-1, 0, 0}, {}, {0.5f, 0, 0});
    question.networkTag = "Missed";
    // The network's 0.7 is turned round: 1 - 0.7.
    EXPECT_FLOAT_EQ(Rate(Kind::MissRate, question), 0.3f);

    question.networkTag = "Spread";
    const FloatRange opening = question.PocketOpening();
    const float diameter = 2 * table.config().ballRadius();
    // The spread 4 comes from the tagged network, the mean 0.1 from the one with Mean behind the
    // tag. Both sides of the opening are measured in ball diameters before they are compared.
    EXPECT_NEAR(Rate(Kind::Statistical, question),
                1 - std::erf((opening.min / diameter - 0.1f) / 4) -
                    std::erf((opening.max / diameter - 0.1f) / 4),
                1e-5f);
    EXPECT_EQ(MeanStdDevDifficultyEstimation::Erf(1, 0), 0);
}

} // namespace
