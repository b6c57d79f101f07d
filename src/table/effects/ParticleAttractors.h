#pragma once

#include "engine/core/Curve.h"
#include "engine/render/ParticleSystem.h"

// Both draw the particles of the system on their object to a target as they grow old, in game time: coins
// that fly to a purse.

// Lays them on their way to the target: each arrives at the end of its life.
class FromToParticleAttractor : public Component {
public:
    Ref<SceneObject> target;
    float minLifetimeWhenStartActing = 0.5f; // the part of its life that a particle has left then
    bool useOffsetFromRealPosition = false;  // while drawn it goes on flying, too
    bool useEaseCurve = false;
    Curve easeCurve;
    FIELDS(FromToParticleAttractor, Component, target, minLifetimeWhenStartActing, useOffsetFromRealPosition,
           useEaseCurve, easeCurve)

    int numParticlesAlive() const { return static_cast<int>(pulls.size()); }

protected:
    void OnFrame(float seconds) override;

private:
    struct Pull { // of one particle
        int id;
        float startPositionLifetime;
        Vector3 startPosition, realParticlePosition;
    };
    void Draw(Particle& particle, Pull& pull, float seconds) const;

    std::vector<Pull> pulls; // in the order of the particles
};

// Brakes them and draws them in, faster and faster.
class LifetimeParticleAttractor : public Component {
public:
    Ref<SceneObject> target;
    float speed = 5, velocitySpeed = 5; // parts of the way, and of their own speed, a second
    float minLifetimeWhenStartActing = 0.5f;
    bool useRemainingTime = false; // by age alone, whatever the frame takes
    bool useCurveForSpeed = false;
    Curve curveForSpeed;
    bool useCurveForPosition = false;
    Curve curveForPosition;
    FIELDS(LifetimeParticleAttractor, Component, target, speed, velocitySpeed, minLifetimeWhenStartActing,
           useRemainingTime, useCurveForSpeed, curveForSpeed, useCurveForPosition, curveForPosition)

protected:
    void OnFrame(float seconds) override;
};
