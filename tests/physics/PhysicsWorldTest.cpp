/*
 * Steps small worlds and checks how sub-steps are counted, how listeners can interfere, and how
 * casts, copies and lists behave. The worlds mostly come from TrialTable, which owns the balls
 * while the world refers to them by address; bodies are therefore looked up and removed by
 * pointer. Several cases change the world while a step or a collision event is still under way,
 * which the stepping code has to bear.
 */
#include "physics/PhysicsSimulator.h"
#include "strike/TrialTable.h"

#include <gtest/gtest.h>

#include <limits>

using namespace KoruPhysics;

namespace {

// The cue ball at the left end of an empty bed, on its way along x; more balls in its way.
TrialSetup Bed(float speed, std::vector<Vector2> others = {}) {
    // The cue ball is index 0, and the others follow from 1 in the order given. The tests find
    // them by these positions.
    TrialSetup setup;
    setup.settings.maxCollisionSubsteps = 60;
    setup.balls.push_back({"0", {0, 0}, {{speed, 0, 0}, {}}});
    for (const Vector2 place : others)
        setup.balls.push_back({"", place, {}});
    return setup;
}

// Takes the routine by value and carries on from wherever it has got to, so a routine already
// partly run yields only the steps that remain.
int CountSubSteps(PhysicsWorld::StepRoutine routine) {
    int count = 0;
    while (routine.Step())
        count++;
    EXPECT_FALSE(routine.Step()); // however often it is asked
    return count;
}

TEST(PhysicsWorld, RunsWholeSubSteps) {
    TrialTable near(Bed(0.1f, {{0.2f, 0}})); // within reach, but it stops before
    // 0.5 seconds at 60 a second make 30 sub-steps, and 3 seconds of 0.01 make 300. A ball within
    // reach must not change the count.
    EXPECT_EQ(CountSubSteps(near.world.EnumStep(0.5f, 1 / 60.0f, 0)), 30);
    EXPECT_EQ(CountSubSteps(near.world.EnumStep(3, 0.01f, 0)), 300);

    TrialTable changing(Bed(0.1f, {{0.1f, 0}}));
    PhysicsWorld::StepRoutine routine = changing.world.EnumStep(0.5f, 1 / 60.0f, 0);
    for (int i = 0; i < 12; i++)
        routine.Step();
    changing.world.RemovePhysicsBody(changing.balls[1].get()); // which makes the step no longer
    // 12 steps were taken before the removal and 18 come after it: still 30 in all.
    EXPECT_EQ(CountSubSteps(routine), 18);
}

// Zero, negative, infinite, not-a-number and vanishingly small sizes must all return without
// moving anything. The ball has a speed of 2, so any sub-step that did run would show in its
// position.
TEST(PhysicsWorld, StepsFromTheWireCannotHang) {
    constexpr float inf = std::numeric_limits<float>::infinity(),
                    nan = std::numeric_limits<float>::quiet_NaN();
    const float sizes[][2] = {{0.5f, 0},      {0.5f, -1},   {0.5f, nan},  {0.5f, inf},
                              {0.5f, 1e-30f}, {inf, 0.01f}, {nan, 0.01f}, {-1, 0.01f}};
    for (const auto& size : sizes) {
        TrialTable table(Bed(2, {{0.5f, 0}}));
        table.world.Step(size[0], size[1], 0);
        EXPECT_EQ(table.balls[0]->currentTransform.position.x, 0) << size[0] << ' ' << size[1];
    }
    // The third ball is 0.0571 from the cue ball, a hair less than two radii of 0.028575, so it is
    // in contact with the bad velocity from the start.
    TrialTable table(Bed(nan, {{0.5f, 0}, {0, 0.0571f}}));
    table.PlayToRest(0.01f, 2);
    EXPECT_TRUE(std::isfinite(table.balls[1]->currentTransform.position.x)); // it does not spread
    EXPECT_TRUE(std::isfinite(table.balls[2]->currentTransform.position.x));
}

// Lays the same body twice with its line in different places. The world must read the line anew on
// each AddPhysicsBody and not rely on anything it remembers for that address.
TEST(PhysicsWorld, ACushionThatWasLaidElsewhereTurnsBallsThere) {
    TrialTable table(Bed(1));
    PhysicsBody cushion;
    cushion.physicsDefinitions = table.balls[0]->physicsDefinitions;
    const auto line = std::make_shared<LineShape>();
    cushion.shape = line;
    for (const float x : {0.1f, 0.6f}) {
        line->point1 = {x, 0, -0.3f}; // as the next table's may get the address of this one's
        line->point2 = {x, 0, 0.3f};
        // The points have to be set before this call, and the body has to be out of the world
        // while they change.
        table.world.AddPhysicsBody(&cushion);
        PhysicsBody& ball = *table.balls[0];
        ball.currentTransform.position = {};
        ball.myMotion = {{1, 0, 0}, {}};
        float furthest = 0;
        // Two seconds are enough for a ball with a speed of 1 to reach even the farther line.
        for (int i = 0; i < 120; i++) {
            table.world.Step(1 / 60.0f, 1 / 60.0f, 0);
            furthest = std::max(furthest, ball.currentTransform.position.x);
        }
        // The centre turns back one ball radius before the line: for 0.1 that is at about 0.071.
        EXPECT_NEAR(furthest, x - ball.shape->GetDistanceToSurface(), 0.02f);
        table.world.RemovePhysicsBody(&cushion);
    }
}

// Writes down the order of the events. With `potted` set it also cancels the collision, takes that
// ball out of the world and unsubscribes itself, all from inside the callback.
struct Recorder {
    PhysicsWorld& world;
    PhysicsBody* potted = nullptr; // taken out in the middle of the step
    std::string told;
    float lastTime = 0;

    void Before(Collision& collision) {
        told += "before ";
        lastTime = collision.currentWorldTimeOfImpact;
        if (!potted) return;
        collision.isCanceled = true;
        world.RemovePhysicsBody(potted);
        // The listener leaves the event while that event is still calling it, so the delegate list
        // has to allow removal during a call.
        world.onCollision.Remove<&Recorder::Before>(*this);
    }
    void After(Collision&) { told += "after "; }
};

TEST(PhysicsWorld, TellsListenersWhoMayTakeABallAway) {
    for (const bool isPotting : {false, true}) {
        TrialTable table(Bed(1, {{0.3f, 0}}));
        // A null `potted` gives the plain run, in which both events arrive. A cancelled collision
        // must not reach onAfterCollision.
        Recorder recorder{table.world, isPotting ? table.balls[0].get() : nullptr, "", 0};
        table.world.onCollision.Add<&Recorder::Before>(recorder);
        table.world.onAfterCollision.Add<&Recorder::After>(recorder);
        table.world.Step(0.5f, 1 / 60.0f, 10);
        EXPECT_EQ(recorder.told, isPotting ? "before " : "before after ");
        // The step starts at world time 10, so the event carries absolute time. The gap of about
        // 0.243 takes longer than 0.243 s because the cloth slows the ball.
        EXPECT_NEAR(recorder.lastTime, 10.304f, 0.001f);
        EXPECT_EQ(table.balls[1]->myMotion.isMoving(), !isPotting);
        EXPECT_EQ(table.world.CollisionDelegateCount(),
                  isPotting ? 1 : 2); // the table's own, and the recorder
        EXPECT_EQ(table.world.ContainsBody(table.balls[0].get()), !isPotting);
    }
}

TEST(PhysicsWorld, ACancelledBreakMovesNobody) {
    TrialSetup setup = TrialSetup::PoolTable();
    setup.Rack(0);
    setup.balls[0].position = {0.55f, 0};
    setup.balls[0].motion.velocity = {8, 0, 0};
    TrialTable table(setup);
    int groups = 0;
    auto veto = [](Collision& collision) { collision.isCanceled = true; };
    auto count = [&](KoruBetterList<Collision>&) { groups++; };
    table.world.onCollision.Add(veto);
    table.world.onCollisionGroup.Add(count);
    // At a speed of 8 the cue ball covers about 0.13 in this one step.
    table.world.StepInternal(1 / 60.0f, 0);
    // Shows that collisions did come up as a group; without this, a break that missed the rack
    // would pass as well.
    EXPECT_GT(groups, 0);
    for (size_t i = 1; i < table.balls.size(); i++)
        EXPECT_FALSE(table.balls[i]->myMotion.isMoving());
}

TEST(PhysicsWorld, BallsInTheSamePlaceAreLeftAlone) {
    // Two balls share one centre, so there is no direction in which to push them apart, and the
    // last one overlaps them slightly. Neither may turn a position into something that is not
    // finite.
    TrialSetup setup = Bed(5, {{0.3f, 0}, {0.3f, 0}, {0.357f, 0}});
    setup.settings.useForceResolution = true;
    TrialTable table(setup);
    table.PlayToRest(0.01f, 20);
    for (const auto& ball : table.balls)
        EXPECT_TRUE(std::isfinite(ball->currentTransform.position.x));
}

TEST(SphereCast, FindsEverythingOnTheWay) {
    TrialSetup setup = TrialSetup::PoolTable();
    setup.balls = {{"", {0.5f, 0}, {}}, {"", {0.2f, 0.03f}, {}}, {"", {0, 0.3f}, {}}};
    TrialTable table(setup);
    // Returns a reference to a list that the world reuses. Read the hits before casting again.
    const auto cast = [&](Vector3 direction) -> auto& {
        return table.world.SphereCastAll(
            {.ray = {{-0.5f, 0, 0}, direction}, .maxDistance = 2, .radius = setup.ballRadius});
    };
    const auto& hits = cast({1, 0, 0});
    ASSERT_EQ(hits.Count(), 3);
    // The hits are not sorted by distance: the rail comes first although it is farthest, then the
    // balls in table order, with the nearer one last. A caller who wants the first obstacle has to
    // compare the times.
    EXPECT_EQ(hits[0].body2.body->tag, "TableCollidersRail");
    EXPECT_EQ(hits[1].body2.body, table.balls[0].get());
    // The time is a fraction of maxDistance: the centres are 1 apart, contact comes two radii
    // earlier, and the path is 2 long.
    EXPECT_NEAR(hits[1].timeOfImpact, (1 - 2 * setup.ballRadius) / 2, 1e-5f);
    EXPECT_EQ(hits[2].body2.body, table.balls[1].get());
    EXPECT_EQ(cast({-1, 0, 0}).Count(), 1); // the next cast takes the list over
}

// Counts over all runs, since nothing resets it. mostSteps is the brake for a simulation that
// would not end by itself.
struct Preview : PhysicsSimulator::SimulateListener {
    int steps = 0, collisions = 0, mostSteps = 100000;
    void OnCollision(Collision&) override { collisions++; }
    bool ShouldContinue() override { return steps < mostSteps; }
    void OnStepStart(PhysicsWorld&) override {}
    void OnStepComplete(PhysicsWorld&) override { steps++; }
};

TEST(PhysicsSimulator, TriesAStrikeOnACopy) {
    TrialTable table(Bed(0, {{0.3f, 0}}));
    PhysicsSimulator simulator;
    Preview preview;
    for (int i = 0; i < 2; i++) {
        // Each round copies the world afresh, so the strike starts from the same position and adds
        // one collision. The copy brings no listeners along, and the real table stays at rest.
        simulator.InitFromWorld(table.world, table.balls[0].get());
        simulator.cueBallBody->ApplyForce({{1, 0, 0}, {}});
        simulator.Simulate(preview);
        EXPECT_EQ(preview.collisions, i + 1);
        EXPECT_TRUE(simulator.IsAllBallsStill());
        EXPECT_EQ(simulator.world().CollisionDelegateCount(), 0);
        EXPECT_FALSE(table.isMoving());
    }
    const int steps = preview.steps;
    simulator.Simulate(preview); // all is still
    EXPECT_EQ(preview.steps, steps);

    table.world.worldConstants->floorPhysicsDefinitions = {}; // on ice no ball ever stops
    simulator.InitFromWorld(table.world, table.balls[0].get());
    simulator.cueBallBody->ApplyForce({{1, 0, 0}, {}});
    // With the ball unable to come to rest, only ShouldContinue ends this run, once the count
    // reaches mostSteps.
    simulator.Simulate(preview);
    EXPECT_FALSE(simulator.IsAllBallsStill());

    table.world.RemovePhysicsBody(table.balls[0].get());
    // The cue ball asked for is no longer in the world, so there is no copy to point to, and only
    // the other ball is copied.
    simulator.InitFromWorld(table.world, table.balls[0].get());
    EXPECT_EQ(simulator.cueBallBody, nullptr);
    EXPECT_EQ(simulator.world().physicsBodies().Count(), 1);
}

TEST(KoruBetterList, MayGrowWhileItIsWalked) {
    KoruBetterList<int> list;
    for (const int i : {3, 1, 2, 1})
        list.Add(i);
    EXPECT_TRUE(list.Remove(1));
    EXPECT_FALSE(list.Remove(7));
    // Index 99 lies far beyond the three items left, yet the item must still go in.
    list.Insert(99, 4);
    int sum = 0;
    for (const int i : list) {
        // The 10 added during the walk has to be visited too, so the loop may not fix its end in
        // advance.
        if (i == 4) list.Add(10);
        sum += i;
    }
    EXPECT_EQ(sum, 3 + 2 + 1 + 4 + 10);
    // The comparison gives a negative, zero or positive number. After sorting in ascending order,
    // Pop takes the largest from the end.
    list.Sort([](int a, int b) { return a - b; });
    EXPECT_EQ(list[0], 1);
    EXPECT_EQ(list.Pop(), 10);
}

} // namespace
