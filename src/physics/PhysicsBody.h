#pragma once

#include "physics/Motion.h"
#include "physics/PhysicsBodyDefinition.h"
#include "physics/Shape.h"

#include <memory>
#include <string>

namespace KoruPhysics {

enum class PhysicsBodyType { StaticBody, DynamicBody };

// What a world is made of besides its bodies.
struct PhysicsConstants {
    float airDensity = 1.2f; // carried along: balls feel no air
    Vector3 gravity{0, -9.81f, 0};
    PhysicsBodyDefinition floorPhysicsDefinitions; // the cloth
};

// Whatever the game keeps behind a body (a ball, a pocket) derives from this.
class PhysicsUserData {
public:
    virtual ~PhysicsUserData() = default;
};

// One ball, cushion or pocket. A copy shares shape and material with the original, and has a pose and motion
// of its own: that is how previews and the computer opponents get a table to try things on.
class PhysicsBody {
public:
    using MotionParams = KoruPhysics::MotionParams;
    using Transform = KoruPhysics::Transform;

    PhysicsBodyType type = PhysicsBodyType::StaticBody;
    std::string tag; // "PoolBall", "Pocket", "TableCollidersRail"...: the game's, for its listeners
    PhysicsUserData* userData = nullptr;
    bool isActive = true; // the game's own mark; to take a body out of the physics, switch its shape off
    std::shared_ptr<Shape> shape;
    std::shared_ptr<PhysicsBodyDefinition> physicsDefinitions = std::make_shared<PhysicsBodyDefinition>();
    MotionParams myMotion;
    Transform currentTransform;
    bool turns = true; // its rotation is kept; only what is seen needs one

    bool isDynamic() const { return type == PhysicsBodyType::DynamicBody; }
    template<class T> T* GetShape() const { return dynamic_cast<T*>(shape.get()); }
    template<class T> T* GetUserData() const { return dynamic_cast<T*>(userData); }

    // The strike: the body moves on with this speed and spin.
    void ApplyForce(const MotionParams& newMotion) { myMotion = newMotion; }
    void Stop() { myMotion.Stop(); }

    // A push at a point of the surface for a short time. The multipliers tune how much of it becomes spin and
    // speed; with all at 1 it is a plain push.
    struct Push {
        Vector3 force;            // newtons
        Vector3 radiusVectGlobal; // from the centre towards the point
        float time = 0;           // seconds
        float torqueMultiplierXZ = 1, torqueMultiplierY = 1;
        float topspinForceMultiplier = 1, backspinForceMultiplier = 1;
        float topspinLinearAccelerationMultiplier = 1, backspinLinearAccelerationMultiplier = 1;
    };
    void ApplyPush(const Push& push);

    // Its spin carries the contact point back as fast as the ball moves on.
    bool isRolling() const;

    // How a ball runs on the cloth. Time 0 changes nothing. Friction turns sliding into rolling and rolling
    // into rest; spin about the vertical dies by itself. The ball keeps to the plane.
    Transform TransformAfterDelta(float deltaTime) const; // motion held constant
    // Everywhere it could get in that time if it met nothing.
    AABBBounds GetReach(float deltaTime) const;
    void AdvanceTransform(float deltaTime) { currentTransform = TransformAfterDelta(deltaTime); }
    void AdvanceTransformIgnoreRotation(float deltaTime);
    void AdvanceMotion(float deltaTime, const PhysicsConstants& constants);
    void AdvanceTransformAndMotion(float deltaTime, float integrationDelta,
                                   const PhysicsConstants& constants);
};

} // namespace KoruPhysics
