#include "physics/PhysicsWorld.h"

#include "base/ExactMaths.h"
#include "base/Vector3Ex.h"

// A ball struck into others that touch: for a very short time all balls are pressed together like springs,
// step by small step, and the shock runs from ball to ball.

namespace KoruPhysics {

namespace {

struct Springs {
    float stiffness, deltaTime;
    float topSpeed; // no ball leaves faster than the fastest came
    bool isImproved, givesSpin;

    bool PushApart(PhysicsBody& one, PhysicsBody& two) const; // false when they don't touch
    void LimitSpeed(Vector3& velocity, Vector3 awayFromOther) const;
    void Rub(PhysicsBody& one, PhysicsBody& two, Vector3 normal, float force, Vector3 velocity1,
             Vector3 velocity2) const;
};

bool Springs::PushApart(PhysicsBody& one, PhysicsBody& two) const {
    const Vector3 offset = Vector3Ex::OnGround(one.currentTransform.position - two.currentTransform.position);
    const float distance = offset.Magnitude();
    const float overlap = one.shape->GetDistanceToSurface() + two.shape->GetDistanceToSurface() - distance;
    if (!(overlap > 0) || distance == 0) return false; // balls in the very same place have no way apart
    const Vector3 normal = offset / distance;          // towards one
    const float force = stiffness * overlap;
    Vector3 &velocity1 = one.myMotion.velocity, &velocity2 = two.myMotion.velocity;
    const Vector3 before1 = velocity1, before2 = velocity2;
    velocity1 += normal * MathEx::Min(deltaTime * force / one.shape->mass, topSpeed);
    velocity2 -= normal * MathEx::Min(deltaTime * force / two.shape->mass, topSpeed);
    LimitSpeed(velocity1, normal);
    LimitSpeed(velocity2, -normal);
    if (givesSpin) Rub(one, two, normal, force, before1, before2);
    return true;
}

void Springs::LimitSpeed(Vector3& velocity, Vector3 awayFromOther) const {
    if (velocity.SqrMagnitude() > topSpeed * topSpeed)
        velocity = (isImproved ? velocity.Normalized() : awayFromOther) * topSpeed;
}

// Friction changes only the spins, and never more than ends the sliding within this step.
void Springs::Rub(PhysicsBody& one, PhysicsBody& two, Vector3 normal, float force, Vector3 velocity1,
                  Vector3 velocity2) const {
    const float r1 = one.shape->GetDistanceToSurface(), r2 = two.shape->GetDistanceToSurface();
    const float i1 = one.shape->MomentOfInertia(), i2 = two.shape->MomentOfInertia();
    const Vector3 tangent = Vector3Ex::OnGroundOrthogonal(normal);
    Vector3 &spin1 = one.myMotion.angularVelocity, &spin2 = two.myMotion.angularVelocity;
    const Vector3 sliding = (tangent * Dot(tangent, velocity1) + Cross(spin1, -r1 * normal)) -
                            (tangent * Dot(tangent, velocity2) + Cross(spin2, r2 * normal));
    const float friction =
        PhysicsBodyDefinition::DynamicFriction(*one.physicsDefinitions, *two.physicsDefinitions, 0);
    const float strength =
        MathEx::Min(force * friction, sliding.Magnitude() / (deltaTime * (r1 * r1 / i1 + r2 * r2 / i2)));
    const Vector3 rub = -sliding.Normalized() * strength;
    spin1 += deltaTime * Cross(rub, r1 * normal) / i1;
    spin2 += deltaTime * Cross(rub, r2 * normal) / i2;
}

// How long two balls that meet at this speed press on each other.
float PressingTime(const PhysicsWorldSettings& settings, float speed, float stiffness, float mass) {
    if (!settings.useImprovedMultiBodyResolution) {
        const float shared = mass * mass / (mass + mass);
        return Exact::Pow(shared * shared / (stiffness * stiffness * speed), 0.2f) * 2.94f;
    }
    const float power = settings.breakStiffnessPower + 1;
    return Exact::Pow(speed * speed * power / (2 * stiffness), 1 / power) / speed;
}

// The steps are too short for a soft touch to show in single precision: those two then bounce off each other
// alone.
void BounceIfStillClosing(Collision& collision) {
    PhysicsBody &one = *collision.body1.body, &two = *collision.body2.body;
    const Vector3 offset = Vector3Ex::OnGround(two.currentTransform.position - one.currentTransform.position);
    if (!(Dot(one.myMotion.velocity - two.myMotion.velocity, offset) > 0)) return;
    for (CollidingBody* side : {&collision.body1, &collision.body2})
        side->transformAtCollision = side->body->currentTransform;
    collision.collisionPoint = one.currentTransform.position + offset * 0.5f;
    collision.SetMotionsBeforeCollisions();
    collision.ResolveCollisionAndApply();
}

} // namespace

void PhysicsWorld::ResolveByForce() {
    Collision first = collisionGroup[0];
    first.resolverVersion = resolverVersion;
    onCollision.Tell(first);
    onCollisionGroup.Tell(collisionGroup);
    if (first.isCanceled) return;
    for (CollidingBody* side : {&first.body1, &first.body2})
        side->body->currentTransform = side->transformAtCollision;
    const float speed =
        (first.body1.motionBeforeCollision.velocity - first.body2.motionBeforeCollision.velocity).Magnitude();
    if (totalStepsInForceResolution < 1 || !(speed > 0)) return;

    // All balls count as equal to the first one here.
    const Shape& ball = *first.body1.body->shape;
    const float stiffness = std::sqrt(0.5f * ball.GetDistanceToSurface()) * 4.672e10f / 13.266f;
    // A step must be short against the swing of such a spring, or energy comes out of nothing.
    const float longest = 0.3f * std::sqrt(ball.mass / stiffness);
    const float deltaTime = MathEx::Min(longest, PressingTime(*this, speed, stiffness, ball.mass) /
                                                     static_cast<float>(totalStepsInForceResolution));
    dynamicBodies.Clear();
    float topSpeed = 0;
    for (PhysicsBody* body : bodies)
        if (body->isDynamic()) {
            dynamicBodies.Add(body);
            topSpeed = MathEx::Max(topSpeed, body->myMotion.velocity.Magnitude());
        }
    const Springs springs{stiffness, deltaTime, topSpeed, useImprovedMultiBodyResolution,
                          useImprovedMultiBodyResolution && updateAngularVelocityInMultiBodyResolution};
    for (int i = 0; i < totalStepsInForceResolution; i++) {
        for (PhysicsBody* body : dynamicBodies)
            body->AdvanceTransform(deltaTime);
        bool isTouching = false;
        for (const auto& pair : overlapBroadPhase.FillPotentialCollisions(dynamicBodies, deltaTime))
            isTouching |= springs.PushApart(*pair.body1.body, *pair.body2.body);
        if (!isTouching && i >= 5 && exitOnFirstChanceInForceResolution) break;
    }
    BounceIfStillClosing(first);
}

} // namespace KoruPhysics
