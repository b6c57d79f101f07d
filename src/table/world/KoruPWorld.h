#pragma once

#include "engine/core/SceneObject.h"
#include "engine/data/Fields.h"
#include "table/world/PhysicsFields.h"

#include <memory>
#include <optional>
#include <vector>

// A world of the physics in the scene: filled from the shapes below an object, and stepped by itself or by
// whoever runs the match.
class KoruPWorld : public Component {
public:
    enum class UpdateMode {
        FixedStep,
        EveryFrame,
        KoruUpdate, // the match steps it in whole steps and shows the balls between two
        None,
        MatchUpdate
    };
    friend ENUM_NAMES(UpdateMode, FixedStep, EveryFrame, KoruUpdate, None, MatchUpdate)

        KoruPhysics::PhysicsWorld world;
    bool startSymOnAwake = false; // fill it from the children when the component is created
    UpdateMode updateMode = UpdateMode::FixedStep;
    std::shared_ptr<KoruPhysics::PhysicsBodyDefinition> defaultBodyDefinitions =
        std::make_shared<KoruPhysics::PhysicsBodyDefinition>(); // of bodies made for shapes alone
    bool printCollisionStats = false;
    float koruUpdateNumberPerSec = 10;
    float currentTime = 0; // received but not yet stepped

    FIELDS(KoruPWorld, Component, world, startSymOnAwake, updateMode, defaultBodyDefinitions,
           printCollisionStats, koruUpdateNumberPerSec)

    float koruTimestep() const { return 1 / koruUpdateNumberPerSec; }

    // Bodies for everything active below, parents first. What has no body of its own gets one that stands
    // still.
    void InitializeWorldFromChildren();
    void InitializeWorldFromChildren(const SceneObject& object);
    void InitializeWorldFromTransform(SceneObject& object);

    // A body that belongs to this world's component and goes once it is in the world no more.
    KoruPhysics::PhysicsBody& AddStaticBody(std::shared_ptr<KoruPhysics::Shape> shape,
                                            const SceneObject& object);

    void KoruUpdate(float deltaTime); // one step
    // These take whole steps out of the time that has passed and answer how much of the next one is left
    // over, 0 to 1.
    float UpdateWithTimestep(float deltaTime);
    float UpdateWithIntegrateTimestep(float deltaTime, float integrateTime, float symDeltaTime);

    // A strike that brings its own steps: windows of symDeltaTime, one sub-step a call. worldTime only stamps
    // the collisions of a window that begins here.
    void UpdateWorldEnumerator(float integrateTime, float symDeltaTime, float worldTime = 0);
    void ClearWorldEnumerator() { worldEnumerator.reset(); }

protected:
    void OnCreated() override;
    void OnFixedStep(float seconds) override;
    void OnFrame(float seconds) override;

private:
    template<class StepOnce> float TakeSteps(float deltaTime, float step, StepOnce stepOnce);

    std::vector<std::unique_ptr<KoruPhysics::PhysicsBody>> ownBodies;
    std::optional<KoruPhysics::PhysicsWorld::StepRoutine> worldEnumerator;
};
