/*
 * Times the physics without any drawing. A recorded strike is set up once on a trial table and its
 * world is copied; each timed pass puts the copy back to that start and steps it until no dynamic
 * body moves. A second benchmark times the copying alone.
 */
#include "physics/WorldCopy.h"
#include "strike/RecordedStrikes.h"

#include <benchmark/benchmark.h>

// One strike until every ball rests, in sub-steps of a sixtieth of a second, as the computer opponent tries
// it.
static void PlayToRest(benchmark::State& state, const char* layout, float speed) {
    const RecordedStrike strike{
        .layout = layout, .seed = 7, .speed = speed, .subStep = 1 / 60.0f, .resolver = 1};
    TrialTable table(strike.Setup());
    KoruPhysics::WorldCopy copy;
    copy.CopyFrom(table.world);
    // A ball that touches a pocket leaves the copied world, so it can't keep isMoving true and the
    // pass can end.
    const auto drop = [&](KoruPhysics::Collision& collision) {
        if (!collision.ContainsTag("Pocket")) return;
        collision.isCanceled = true;
        copy.world.RemovePhysicsBody(collision.CollidingBodyForTag("PoolBall").body);
    };
    copy.world.onCollision.Add(drop);
    const auto isMoving = [&] {
        for (const KoruPhysics::PhysicsBody* body : copy.world.physicsBodies())
            if (body->isDynamic() && body->myMotion.isMoving()) return true;
        return false;
    };
    for (auto _ : state) {
        // Restoring is inside the timed loop, so its cost is part of each result.
        copy.Restore();
        while (isMoving())
            copy.world.Step(0.5f, 1 / 60.0f, 0);
    }
}
BENCHMARK_CAPTURE(PlayToRest, Break, "break", 8.0f)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(PlayToRest, OrdinaryShot, "scatter", 2.5f)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(PlayToRest, TwoBalls, "cut", 2.5f)->Unit(benchmark::kMicrosecond);

static void CopyTable(benchmark::State& state) {
    TrialTable table(RecordedStrike{.layout = "break"}.Setup());
    KoruPhysics::WorldCopy copy;
    for (auto _ : state)
        copy.CopyFrom(table.world);
}
BENCHMARK(CopyTable);

BENCHMARK_MAIN();
