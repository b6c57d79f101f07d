#pragma once

#include "engine/core/SceneObject.h"
#include "engine/data/Fields.h"

#include <functional>
#include <memory>
#include <vector>

class KoruPLineCollider;
class KoruPWorld;
class PoolBall;

namespace KoruPhysics {
class PhysicsBody;
}

// A ring of walls that keeps a falling ball inside its pocket.
class PocketColliderGenerator {
public:
    struct Config {
        Vector3 centre;
        float radius = 0;
        int collidersCount = 5;
        Vector3 putOpeningDir; // into the table
    };

    void GenerateColliders(const Config& config, SceneObject& parent); // again, if need be
    void
    Open(float openingFraction); // lets the ball out: the fraction is the sine of half the opening's angle
    void Close();

    const Config& myConfig() const { return config; }
    const std::vector<Ref<KoruPLineCollider>>& Colliders() const { return colliders; }

private:
    Config config;
    std::vector<Ref<KoruPLineCollider>> colliders;
};

// What happens to a ball that was potted: it has left the table's world for this one, where it sinks into the
// pocket, one ball after the other and the latest first, rolls out below the table, and is handed back.
class PocketPutManager : public Component {
public:
    using ColliderConfigInfo = PocketColliderGenerator::Config;

    struct FallingBall {
        KoruPhysics::PhysicsBody* body = nullptr; // its shape is a sphere
        Ref<SceneObject> bodyObject;              // what is moved on the screen
        Vector3 downwardVelocity;
        std::function<void()> onDone = {}; // not when the fall is cancelled

        Vector3 initHeight;                  // where the object goes in the end
        bool isRollingTowardsCentre = false; // out through the opening
        Vector3 slide;                       // how far behind its body it is shown
    };

    Ref<KoruPWorld> pocketWorld; // the cups stand below its object
    float heightAtExit = 0;      // to which a ball sinks before it rolls out
    float fallingSpeed = 1;
    float movingToTableCentreSpeed = 1;
    float centreFacingRemovedPocketDiameterFraction = 0.98f; // less, and neighbouring walls hold the ball
    float currentSpeedFallingInfluence = 0;                  // fast balls also sink faster

    FIELDS(PocketPutManager, Component, pocketWorld, heightAtExit, fallingSpeed, movingToTableCentreSpeed,
           centreFacingRemovedPocketDiameterFraction, currentSpeedFallingInfluence)

    // For the table that is being built.
    void Clear();
    void AddPocket(const ColliderConfigInfo& config);
    void Initialize();

    // Takes over a ball that has left the table's world and entered the pocket world. A second ball in the
    // same pocket ends the first one's fall at once.
    void AddBody(const FallingBall& fallingBall);
    // Every fixed step; or, with the pocket world stepped in between, by whoever plays a fall through at
    // once. Two seconds are enough for any fall.
    void DoUpdate(float deltaTime);

    void RemoveFallingBody(int index);                            // its fall is done
    void RemoveFallingBody(const KoruPhysics::PhysicsBody& body); // cancelled: nobody is told
    void RemoveAllBodies();                                       // all are done

    int FallingBondiesCount() const { return static_cast<int>(fallingBodies.size()); }
    bool ContainsBody(const KoruPhysics::PhysicsBody& body) const;
    bool ContainsBall(const PoolBall* ball) const;
    // Where a falling ball is seen: its body has to leap from the edge into the cup, it is seen to slide.
    Vector3 PlaceShown(const KoruPhysics::PhysicsBody& body) const;
    PocketColliderGenerator* GetPocketBodyIsFallingInto(const FallingBall& fallingBall) const;
    const std::vector<std::unique_ptr<PocketColliderGenerator>>& pocketColliders() const { return cups; }

protected:
    void OnFixedStep(float seconds) override { DoUpdate(seconds); }
    void OnLateFrame(float seconds) override;
    // Before the pocket world meets a ball that was destroyed, and before balls follow their bodies.
    int StepOrder() const override { return -1; }

private:
    FallingBall TakeOut(int index);
    void RollOut(int index);

    std::vector<FallingBall> fallingBodies;                     // in the order in which they came
    std::vector<std::unique_ptr<PocketColliderGenerator>> cups; // in the order of the table's pockets
};
