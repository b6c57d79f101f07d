/*
 * Fills a physics world from a tree of scene objects and moves it on in time. Filling goes down
 * the active objects and registers either the body an object brings or a still one made here. Time
 * comes in by one of two ways: the engine's callbacks pass their seconds straight to KoruUpdate
 * when updateMode asks for it, or the caller uses the two timestep methods, which save up time in
 * currentTime and take whole steps out of it.
 */
#include "table/world/KoruPWorld.h"

#include "base/Log.h"
#include "engine/text/Format.h"
#include "table/world/KoruPBody.h"
#include "table/world/KoruPShape.h"

#include <algorithm>

using KoruPhysics::PhysicsBody;

DESCRIBED(KoruPWorld)

namespace {
constexpr float longestCatchUp =
    0.25f; // seconds: after a longer frame the balls roll on from where they were
}

void KoruPWorld::OnCreated() {
    if (startSymOnAwake) InitializeWorldFromChildren();
}

void KoruPWorld::InitializeWorldFromChildren() {
    // This empties the world but not ownBodies; still bodies of an earlier filling are freed by
    // the next AddStaticBody.
    world.ClearAllBodies();
    InitializeWorldFromChildren(Owner());
}

void KoruPWorld::InitializeWorldFromChildren(const SceneObject& object) {
    for (const auto& child : object.Children())
        if (child->IsActiveSelf()) InitializeWorldFromTransform(*child);
}

void KoruPWorld::InitializeWorldFromTransform(SceneObject& object) {
    auto* collider = object.Get<KoruPShape>();
    if (auto* bodyComponent = object.Get<KoruPBody>()) {
        // A body without a shape is left out of the world, but its children are still visited.
        if (PhysicsBody* body = bodyComponent->GetBodyWithShape()) {
            bodyComponent->TakePoseFromScene();
            world.AddPhysicsBody(body);
        }
    } else if (collider) {
        AddStaticBody(collider->shape(), object).physicsDefinitions = defaultBodyDefinitions;
    }
    // The lines below a composite are its parts, not bodies of their own.
    if (!dynamic_cast<KoruPCompositeLineCollider*>(collider)) InitializeWorldFromChildren(object);
}

PhysicsBody& KoruPWorld::AddStaticBody(std::shared_ptr<KoruPhysics::Shape> shape, const SceneObject& object) {
    auto body = std::make_unique<PhysicsBody>();
    body->shape = std::move(shape);
    body->tag = object.tag;
    body->currentTransform = {object.transform.Position(), object.transform.Rotation()};
    // The world is handed plain pointers, so a body is freed only once the world no longer
    // contains it. The unique_ptr keeps each address the same when the vector grows.
    std::erase_if(ownBodies, [this](const auto& own) { return !world.ContainsBody(own.get()); });
    world.AddPhysicsBody(body.get());
    return *ownBodies.emplace_back(std::move(body));
}

void KoruPWorld::OnFixedStep(float seconds) {
    if (updateMode == UpdateMode::FixedStep) KoruUpdate(seconds);
}

void KoruPWorld::OnFrame(float seconds) {
    if (updateMode == UpdateMode::EveryFrame) KoruUpdate(seconds);
}

void KoruPWorld::KoruUpdate(float deltaTime) {
    KoruPhysics::CollisionDetection::CollisionStats& stats = KoruPhysics::CollisionDetection::stats;
    if (printCollisionStats) stats.Clear();
    world.Step(deltaTime);
    if (printCollisionStats)
        Log::Info(Text::Format("BallBall - aabb={0},check={1} BallLine - aabb={2},check={3} - "
                               "Sweep(items:{4} checks:{5} potential:{6} sortIter:{7})",
                               stats.ballBallAABBFail, stats.ballBallCheck, stats.ballLineAABBFail,
                               stats.ballLineCheck, stats.sweepItems, stats.sweepChecks,
                               stats.sweepPotentialCollisions, stats.sortIterations));
}

template<class StepOnce> float KoruPWorld::TakeSteps(float deltaTime, float step, StepOnce stepOnce) {
    // Written as negations so that NaN is turned away too. An update rate of 0 makes koruTimestep
    // infinite, which also ends here.
    if (!(step > 0) || !std::isfinite(step) || !(deltaTime >= 0)) return 0; // sizes may come from the wire
    currentTime += std::min(deltaTime, longestCatchUp);
    if (currentTime < step) return currentTime / step;
    // With a step of 0.1 and 0.25 seconds saved up, two steps run, 0.05 stays in currentTime and
    // the answer is 0.5.
    const int steps = std::max(1, MathEx::FloorToInt(currentTime / step));
    for (int i = 0; i < steps; i++)
        stepOnce();
    currentTime -= step * static_cast<float>(steps);
    return currentTime / step;
}

float KoruPWorld::UpdateWithTimestep(float deltaTime) {
    const float step = koruTimestep();
    return TakeSteps(deltaTime, step, [&] { KoruUpdate(step); });
}

float KoruPWorld::UpdateWithIntegrateTimestep(float deltaTime, float integrateTime, float symDeltaTime) {
    return TakeSteps(deltaTime, integrateTime, [&] { UpdateWorldEnumerator(integrateTime, symDeltaTime); });
}

// Every call moves the balls on: one that only opened or closed a window would make them stutter.
void KoruPWorld::UpdateWorldEnumerator(float integrateTime, float symDeltaTime, float worldTime) {
    // While a window is running, the times passed in are not looked at; they count from the next
    // window on.
    if (worldEnumerator && worldEnumerator->Step()) return;
    // EnumStep takes the window's length first and the sub-step second, the other way round from
    // this method.
    worldEnumerator = world.EnumStep(symDeltaTime, integrateTime, worldTime);
    worldEnumerator->Step();
}
