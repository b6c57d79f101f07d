#pragma once

#include "engine/core/Curve.h"
#include "foundation/core/BehaviourSingleton.h"
#include "foundation/core/ResourcesPool.h"
#include "table/effects/CollisionParticleConfig.h"

#include <unordered_map>

// Plays the effects that answer what happens on the table, each on a copy of its template that is used again.
class CollisionParticleManager : public BehaviourSingleton<CollisionParticleManager> {
public:
    struct DisappearConfig { // how a ball that was picked up shrinks away
        Curve outCurve;
        float duration = 0.5f; // seconds
        FIELDS(DisappearConfig, NoBase, outCurve, duration)
    };

    DisappearConfig disappearConfig;
    std::vector<Ref<CollisionParticleConfig>> configs; // templates
    FIELDS(CollisionParticleManager, Component, disappearConfig, configs)

    void OnCollision(const CollisionEvent& event, PoolStarter& starter, bool isReplay);
    void OnCueFirstContact(const HitInfo& currentHit, PoolStarter& starter, bool isReplay);
    CollisionParticleConfig* NextPickupParticle(); // ready for OnPickup; none without a template for it
    void StopAll();

    using Pool = ResourcesPool<Ref<CollisionParticleConfig>>;
    std::unordered_map<Ref<CollisionParticleConfig>, Pool> pools; // by template

protected:
    void OnStarted() override;
    void OnDestroyed() override;

private:
    CollisionParticleConfig& Next(CollisionParticleConfig& pattern);
    Ref<CollisionParticleConfig> Make(CollisionParticleConfig& pattern);
    void OnEndOfEmmission(Pool& pool, CollisionParticleConfig& config);
};
