/*
 * Plays whole strikes until the balls rest and checks the outcome, either exactly or by rules that
 * any outcome must meet. A TrialSetup, filled directly or from a RecordedStrike, becomes a
 * TrialTable, which is stepped and then inspected. Fixed seeds make each run the same, and the
 * exact comparisons depend on the simulation giving identical floats every time.
 */
#include "base/ExactMaths.h"
#include "base/Random.h"
#include "physics/WorldCopy.h"
#include "strike/RecordedStrikes.h"

#include <gtest/gtest.h>

#include <cstdlib>
#include <fstream>

using namespace KoruPhysics;

namespace {

// Because spin is left out, spin that turns into speed would show up here as a gain.
float Energy(const TrialTable& table) { // of motion, without spin
    float energy = 0;
    for (const auto& ball : table.balls)
        energy += 0.5f * ball->shape->mass * ball->myMotion.velocity.SqrMagnitude();
    return energy;
}

// Every ball is in a pocket or lies within the cushions, clear of all others.
void ExpectTidyTable(const TrialTable& table) {
    for (size_t i = 0; i < table.balls.size(); i++) {
        // A ball with a pocket index is off the table, so its position says nothing and is
        // skipped.
        if (table.pocketOf[i] >= 0) continue;
        const Vector3 p = table.balls[i]->currentTransform.position;
        // This ends only the helper; the calling loop goes on with its next strike.
        ASSERT_TRUE(std::isfinite(p.x) && std::isfinite(p.z));
        // In the mouth of a middle or corner pocket a ball may lie beyond the cushion line, so
        // wider limits hold there. Elsewhere the centre stays a radius inside 1.27 by 0.635. The
        // radius is taken as 0.028, slightly under the 0.028575 used for the distances, which
        // leaves a little room.
        const bool isInMouth = std::fabs(p.z) > 0.55f && (std::fabs(p.x) < 0.065f || std::fabs(p.x) > 1.18f);
        EXPECT_LT(std::fabs(p.x), isInMouth ? 1.31f : 1.27f - 0.028f);
        EXPECT_LT(std::fabs(p.z), isInMouth ? 0.69f : 0.635f - 0.028f);
        for (size_t k = 0; k < i; k++)
            if (table.pocketOf[k] < 0) {
                // Half a percent of overlap is accepted: centres must be more than about 0.05686
                // apart instead of 0.05715.
                EXPECT_GT(Distance(p, table.balls[k]->currentTransform.position), 2 * 0.028575f * 0.995f);
            }
    }
}

TEST(Strikes, EndWhereTheyWereRecorded) {
    // The path is relative, so the working directory has to be the one that contains `tests`.
    std::ifstream file("tests/physics/strikes.txt");
    const std::vector<RecordedStrike> strikes = ReadStrikes(file);
    // A file that is absent or cut short would otherwise leave the loop with little or nothing to
    // compare, and it would pass.
    ASSERT_GE(strikes.size(), 200u);
    for (const RecordedStrike& strike : strikes)
        EXPECT_EQ(strike.Play(), strike.hash) << strike.layout << ' ' << strike.seed;
}

TEST(Strikes, ABreakSpreadsTheRackWithoutAddingEnergy) {
    // All tables draw from this one sequence. An added, dropped or reordered draw changes every
    // table after it.
    Random random(3);
    for (int i = 0; i < 300; i++) {
        TrialSetup setup = TrialSetup::PoolTable();
        // Every third rack is packed with no gap; the others get a tiny random one.
        setup.Rack(i % 3 ? random.Range(0.0f, 0.0001f) : 0);
        const float speed = random.Range(1.0f, 10.0f), angle = random.Range(-0.05f, 0.05f);
        // The draw starts at index 2, so the cue ball and the first ball of the rack stay. The
        // size is read again for each removal because the list shrinks.
        if (i % 2) // some of the balls only, struck from anywhere
            for (int gone = random.Range(1, 12); gone > 0; gone--)
                setup.balls.erase(setup.balls.begin() +
                                  random.Range(2, static_cast<int>(setup.balls.size())));
        setup.balls[0].motion.velocity = {speed * Exact::Cos(angle), 0, speed * Exact::Sin(angle)};
        TrialTable table(setup);
        const float struck = Energy(table);
        for (int step = 0; step < 120; step++) {
            table.world.Step(1 / 60.0f, 1 / 60.0f, 0);
            // Checked after each of the 120 steps, so a brief jump in energy is caught even if
            // friction would hide it by the end.
            ASSERT_LT(Energy(table), 1.1f * struck);
        }
        table.PlayToRest(1 / 60.0f);
        ExpectTidyTable(table);
    }
}

TEST(Strikes, AHardBreakThrowsTheCornerBalls) {
    TrialSetup setup = TrialSetup::PoolTable();
    setup.Rack(0);
    setup.balls[0].position = {0.55f, 0};
    setup.balls[0].motion.velocity = {8, 0, 0};
    TrialTable table(setup);
    // Four sub-steps of 0.0025 cover the hit and little more, so the corner balls are measured
    // before the cloth can slow them much.
    table.world.Step(0.01f, 0.0025f, 0);
    for (const int corner : {11, 15})
        EXPECT_NEAR(table.balls[corner]->myMotion.velocity.Magnitude(), 4.3f, 0.15f);
}

TEST(Strikes, RandomOnesAllEndOnTheTable) {
    // Any value of the variable switches to the long run, even 0, because only its presence is
    // checked.
    const int strikes = std::getenv("MANY_STRIKES") ? 10000 : 1000;
    Random random(4);
    for (int i = 0; i < strikes; i++) {
        RecordedStrike strike{.layout = i % 4 ? "scatter" : "jaws", .seed = static_cast<unsigned>(i)};
        strike.speed = random.Range(0.05f, 10.0f);
        strike.angle = random.Range(-3.14f, 3.14f);
        strike.spin = {random.Range(-150.0f, 150.0f), random.Range(-150.0f, 150.0f),
                       random.Range(-150.0f, 150.0f)};
        TrialTable table(strike.Setup());
        // Every tenth strike uses the finer step of 0.002. The bound of 60 catches balls that
        // never settle.
        ASSERT_LT(table.PlayToRest(i % 10 ? 1 / 60.0f : 0.002f), 60);
        ExpectTidyTable(table);
    }
}

TEST(Strikes, TheSameAgainAfterRestoringOnACopyAndStepByStep) {
    for (const char* layout : {"break", "scatter"}) {
        const RecordedStrike strike{.layout = layout, .seed = 5, .speed = 6, .spin = {30, 20, 10}};
        TrialTable table(strike.Setup());
        WorldCopy copy;
        copy.CopyFrom(table.world);
        // Drives the same 15 seconds in two ways: live, by pulling each sub-step from the routine,
        // or in whole calls to Step. In the second way the routine is created but never advanced,
        // and that must leave the world unchanged.
        const auto play = [&](PhysicsWorld& world, bool isLive) {
            for (int i = 0; i < 30; i++) {
                PhysicsWorld::StepRoutine routine = world.EnumStep(0.5f, 1 / 60.0f, 0);
                while (isLive && routine.Step()) {
                }
                if (!isLive) world.Step(0.5f, 1 / 60.0f, 0);
            }
        };
        // The values are compared for exact equality, so even a difference in the last bit fails.
        const auto poses = [](const PhysicsWorld& world) {
            std::vector<float> all;
            for (const PhysicsBody* body : world.physicsBodies())
                for (const float v : {body->currentTransform.position.x, body->currentTransform.position.z,
                                      body->myMotion.velocity.x, body->myMotion.angularVelocity.y,
                                      body->myMotion.angularVelocity.z})
                    all.push_back(v);
            return all;
        };
        // Pockets let balls through on the copy, which has no listeners: play the original without them too.
        table.world.ClearAllDelegates();
        play(table.world, true);
        const std::vector<float> expected = poses(table.world);
        for (int again = 0; again < 2; again++) {
            play(copy.world, false);
            EXPECT_EQ(poses(copy.world), expected);
            // Taking a ball out before restoring makes Restore bring back the list of bodies as
            // well as their motion. The second round then has to match again.
            copy.world.RemovePhysicsBody(copy.CopyOf(table.balls[1].get()));
            copy.Restore();
        }
    }
}

} // namespace
