#pragma once

#include "base/Range.h"
#include "engine/core/Component.h"
#include "engine/data/Fields.h"
#include "physics/Collision.h"
#include "physics/PhysicsWorld.h"

#include <optional>

class PoolBall;
class UISprite;

// Shows how far a strike of the present power really goes: to the first contact, and a short way on for both
// balls. It plays them on the match's own table and puts everything back.
class UIAimPowerVisualisation : public Component {
public:
    struct ReboundLineConf {
        Ref<UISprite> reboundBck;  // carries the line
        Ref<UISprite> reboundLine; // as long as the ball runs
        FIELDS(ReboundLineConf, NoBase, reboundBck, reboundLine)

        void SetActive(bool active) const;
        void Lay(Vector3 from, Vector3 direction, float fill) const;
        void HideShear() const { SetShearAndAlpha(1, 0); }
        void SetShearAndAlpha(float alpha, float shear) const;
        void SetShear(float shear) const;
        void SetAlpha(float topAlpha, float bottomAlpha) const;
    };

    // One ball alone on the cloth.
    struct SymulationResult {
        Vector3 pos;
        float timeOfHit = 0;
        bool isHit = false; // it came that far and still moved
        float totalDistance = 0;
        float maxSpeed = 0;
        KoruPhysics::MotionParams motion;
    };

    ReboundLineConf reboundLine, objectReboundLine;
    float minDistance = 0.5f; // that a full line stands for
    FIELDS(UIAimPowerVisualisation, Component, reboundLine, objectReboundLine, minDistance)

    float progressToBall = 0; // which part of the way the ball comes

    // True when the cue ball reaches the contact, which is the aim's first one, and both lines are drawn.
    bool Visualise(PoolBall& cueBall, const KoruPhysics::Collision& firstCollision,
                   const KoruPhysics::PhysicsWorld& world, const KoruPhysics::MotionParams& motion,
                   float deltaTime, bool useShear = false, FloatRange shearRange = {},
                   bool canShowObjectBall = true);
    void Hide();

    // The body is left where the run ends.
    static SymulationResult SymulateTillMaxDistance(KoruPhysics::PhysicsBody& body,
                                                    const KoruPhysics::PhysicsWorld& world,
                                                    const KoruPhysics::MotionParams& motion, float deltaTime,
                                                    float maxDistance);

private:
    // The same ball struck the same way from the same place runs the same.
    struct CachedVisualiseParams {
        const KoruPhysics::PhysicsBody* body = nullptr;
        Vector3 position;
        KoruPhysics::MotionParams motion;
        float maxDistance = 0;
        SymulationResult result;
    };
    const SymulationResult& Run(CachedVisualiseParams& cache, KoruPhysics::PhysicsBody& body,
                                const KoruPhysics::PhysicsWorld& world,
                                const KoruPhysics::MotionParams& motion, float deltaTime, float maxDistance);

    CachedVisualiseParams cachedResult, cachedResultRebound, cachedResultObjectRebound;
};
