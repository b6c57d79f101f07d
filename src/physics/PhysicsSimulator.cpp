#include "physics/PhysicsSimulator.h"

namespace KoruPhysics {

void PhysicsSimulator::InitFromWorld(const PhysicsWorld& source, const PhysicsBody* cueBall) {
    copy.CopyFrom(source);
    plainSettings.worldConstants = source.worldConstants;
    static_cast<PhysicsWorldSettings&>(copy.world) = plainSettings;
    cueBallBody = copy.CopyOf(cueBall);
}

bool PhysicsSimulator::IsAllBallsStill() const {
    for (const PhysicsBody* body : copy.world.physicsBodies())
        if (body->isDynamic() && body->isActive && body->myMotion.isMoving()) return false;
    return true;
}

void PhysicsSimulator::Simulate(SimulateListener& listener) {
    constexpr float longest = 60;
    copy.world.onCollision.Add<&SimulateListener::OnCollision>(listener);
    for (float time = 0; deltaTime > 0 && time < longest && listener.ShouldContinue() && !IsAllBallsStill();
         time += deltaTime) {
        listener.OnStepStart(copy.world);
        copy.world.StepInternal(deltaTime, 0);
        listener.OnStepComplete(copy.world);
    }
    copy.world.onCollision.Remove<&SimulateListener::OnCollision>(listener);
}

} // namespace KoruPhysics
