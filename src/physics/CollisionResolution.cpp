/*
 * Works out how two bodies leave a contact and writes it into the record. Both resolvers split the
 * arriving motion along a normal and a tangent shared by the two Sides, let Bounce write the
 * result without surface friction, and then add friction on top, so Bounce has to run first.
 * Friction is limited by how hard the bodies press and by the push that would end the sliding.
 */
#include "physics/CollisionResolution.h"

#include "base/Vector3Ex.h"

namespace KoruPhysics::CollisionResolution {

namespace {

// One body in the frame of the contact: along the normal (towards the contact, seen from body 1) and the
// level tangent.
struct Side {
    CollidingBody& colliding;
    const PhysicsBody& body;
    MotionParams motion; // it arrives with
    float mass, alongNormal, alongTangent;
    float radius, inertia;

    Side(CollidingBody& side, const MotionParams& arriving, Vector3 normal, Vector3 tangent)
        : colliding(side), body(*side.body), motion(arriving), radius(body.shape->GetDistanceToSurface()),
          inertia(body.shape->MomentOfInertia()) {
        // A body that isn't dynamic counts as standing still with mass 0, so a division by mass
        // needs the isDynamic check first. Its spin is kept.
        if (!body.isDynamic()) motion.velocity = {};
        mass = body.isDynamic() ? side.mass() : 0;
        alongNormal = Dot(normal, motion.velocity);
        alongTangent = Dot(tangent, motion.velocity);
    }
};

struct Frame {
    Vector3 normal, tangent;

    // Both sides share this normal, so their speeds along it can be subtracted directly: body 1
    // closes in with a positive speed, body 2 with a negative one.
    explicit Frame(const Collision& c)
        : normal((c.collisionPoint - c.body1.transformAtCollision.position).Normalized()),
          tangent(Cross(normal, Vector3Ex::up)) {}
};

struct LinearImpulseResult {
    float angularSpeedChange = 0; // about normal x down, from a cushion that meets the ball above its centre
    float vn1 = 0;                // speed along the normal afterwards
};

LinearImpulseResult ResolveLinearImpulse(const Side& first, const Side& second) {
    const PhysicsBodyDefinition& other = *second.body.physicsDefinitions;
    const float e = PhysicsBodyDefinition::Restitution(*first.body.physicsDefinitions, other);
    const float un1 = first.alongNormal, un2 = second.alongNormal;
    if (second.body.isDynamic()) {
        const float m1 = first.mass, m2 = second.mass;
        return {0, ((m1 * un1 + m2 * un2) + (un2 - un1) * (e * m2)) / (m1 + m2)};
    }
    LinearImpulseResult result{0, -e * un1};
    // The change of speed is an impulse per unit of mass, so it is divided by the inertia without
    // mass.
    if (other.useHeightOffsetInCollision)
        result.angularSpeedChange = ((result.vn1 - un1) * (first.radius * other.heightOffsetRadiusFactor)) /
                                    first.body.shape->MomentOfInertiaWithoutMass();
    return result;
}

// Speed along the tangent passes through unchanged. A dynamic body is placed where the contact was
// found; another stays where it is, and its motionResolution isn't written.
void Bounce(const Side& side, const Side& other, const Frame& frame) {
    side.colliding.transformResolution = side.body.currentTransform;
    if (!side.body.isDynamic()) return;
    const LinearImpulseResult result = ResolveLinearImpulse(side, other);
    side.colliding.motionResolution = {frame.normal * result.vn1 + frame.tangent * side.alongTangent,
                                       side.motion.angularVelocity +
                                           Cross(frame.normal, Vector3Ex::down) * result.angularSpeedChange};
    side.colliding.transformResolution = side.colliding.transformAtCollision;
}

// How hard the two press on each other.
float NormalImpulse(const Side& one, const Side& two) {
    const float e =
        PhysicsBodyDefinition::Restitution(*one.body.physicsDefinitions, *two.body.physicsDefinitions);
    if (!one.body.isDynamic()) return std::fabs(two.mass * two.alongNormal * (1 + e));
    if (!two.body.isDynamic()) return std::fabs(one.mass * one.alongNormal * (1 + e));
    return std::fabs(two.mass * two.alongNormal - one.mass * one.alongNormal);
}

float Friction(const Side& one, const Side& two) {
    return PhysicsBodyDefinition::DynamicFriction(*one.body.physicsDefinitions, *two.body.physicsDefinitions,
                                                  two.alongNormal - one.alongNormal);
}

// How easily a sideways push at the contact changes the sliding there: by spin alone, and with speed.
struct Yielding {
    float spin = 0, all = 0;

    Yielding(const Side& one, const Side& two) {
        for (const Side* side : {&one, &two})
            if (side->body.isDynamic()) {
                const float turn = (one.radius * one.radius) / side->inertia;
                spin += turn;
                all += 1 / side->mass + turn;
            }
    }
};

// The push that ends the sliding, if the surfaces can give that much.
float Grip(float most, float sliding, float yielding) {
    // Two balls of mass 1 and inertia 0.4 * r * r yield 7 in all, so a sliding of 0.7 needs a push
    // of 0.1; if most is 0.05, they go on sliding.
    return yielding > 0 ? MathEx::Min(most, std::fabs(sliding) / yielding) : most;
}

float SidewaysSliding(const Side& one, const Side& two) {
    return (two.alongTangent - one.radius * two.motion.angularVelocity.y) -
           (one.alongTangent - one.radius * one.motion.angularVelocity.y);
}

} // namespace

void ResolveCollision3(Collision& collision) {
    const Frame frame(collision);
    const Vector3 n = frame.normal, t = frame.tangent;
    // Reads what myMotion holds now, so a resolution applied to either body before this call
    // counts.
    const Side one(collision.body1, collision.body1.body->myMotion, n, t),
        two(collision.body2, collision.body2.body->myMotion, n, t);
    Bounce(one, two, frame);
    Bounce(two, one, frame);
    if (!one.body.isDynamic() && !two.body.isDynamic()) return;

    const float most = Friction(one, two) * NormalImpulse(one, two), radius = one.radius;
    const Yielding yielding(one, two);

    // Sideways: side spin and the throw off the line of centres. Both balls are pushed the same way.
    const float sliding = SidewaysSliding(one, two);
    const float push = Grip(most, sliding, yielding.all) * MathEx::SignZeroPositive(sliding);
    // Up and down: top and back spin pass from ball to ball like between two cogs.
    const auto rise = [&](const Side& side) {
        const Vector3 spin = Vector3Ex::OnGround(side.motion.angularVelocity);
        return Dot(n, Cross(spin, Vector3Ex::down * side.radius));
    };
    const float rising = rise(one) - rise(two);
    // An up or down push changes spin but no velocity here, hence yielding.spin.
    const float rub = Grip(most, rising, yielding.spin) * MathEx::SignZeroPositive(rising);

    for (const Side* side : {&one, &two}) {
        if (!side->body.isDynamic()) continue;
        MotionParams& leaving = side->colliding.motionResolution;
        // Without applyThrow a body gets neither the sideways speed nor the side spin; the rub
        // below still acts.
        if (side->body.physicsDefinitions->applyThrow) {
            leaving.velocity += t * (push / side->mass);
            leaving.angularVelocity += Vector3Ex::up * (-(radius * push) / side->inertia);
        }
        leaving.angularVelocity += t * (-(radius * rub) / side->inertia);
    }
}

void ResolveCollision5(Collision& collision) {
    const Frame frame(collision);
    const Vector3 n = frame.normal, t = frame.tangent;
    // Needs the motions stored by SetMotionsBeforeCollisions; a later change of myMotion goes
    // unnoticed.
    const Side one(collision.body1, collision.body1.motionBeforeCollision, n, t),
        two(collision.body2, collision.body2.motionBeforeCollision, n, t);
    Bounce(one, two, frame);
    Bounce(two, one, frame);
    if (!one.body.isDynamic() && !two.body.isDynamic()) return;

    const float most = Friction(one, two) * NormalImpulse(one, two);
    // Velocity of each surface at the contact due to spin; body 2 is touched on its opposite side,
    // hence -n.
    const Vector3 spin1 = Cross(one.motion.angularVelocity, n * one.radius),
                  spin2 = Cross(two.motion.angularVelocity, -n * two.radius);
    const Vector3 sliding = ((t * one.alongTangent + spin1) - (t * two.alongTangent + spin2)).Normalized();
    const Yielding yielding(one, two);
    const float level = Grip(most, SidewaysSliding(one, two), yielding.all);
    const float upright = Grip(most, spin1.y - spin2.y, yielding.spin);
    const float sign = MathEx::SignZeroPositive(Dot(t, sliding));
    const Vector3 levelAxis = Cross(sliding, n),
                  uprightAxis = Cross(Vector3Ex::up * MathEx::SignWithZero(sliding.y), n);

    for (const Side* side : {&one, &two}) {
        if (!side->body.isDynamic()) continue;
        MotionParams& leaving = side->colliding.motionResolution;
        // applyThrow guards only the velocity here, and the spin below changes regardless. Body 1
        // is pushed against the sliding and body 2 along it, by the same impulse.
        if (side->body.physicsDefinitions->applyThrow)
            leaving.velocity += t * ((side == &one ? -(level * sign) : level * sign) / side->mass);
        const float up = (upright * side->radius) / side->inertia,
                    about = (level * side->radius) / side->inertia;
        // The same term serves both bodies, since for the second one push and lever are both
        // reversed. Side spin comes from the level push, the x and z parts from the upright one.
        leaving.angularVelocity += Vector3{up * uprightAxis.x, about * levelAxis.y, up * uprightAxis.z};
    }
}

} // namespace KoruPhysics::CollisionResolution
