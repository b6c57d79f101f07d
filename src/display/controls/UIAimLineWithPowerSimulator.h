#pragma once

#include "engine/core/Component.h"
#include "engine/data/Fields.h"
#include "physics/PhysicsSimulator.h"

#include <array>

class PoolBall;
class UISplineSprite;

// Draws where a strike would lead, by playing it on a copy of the table: the cue ball's way to its first
// contact and on to the next one, and the way of the ball that it hits.
class UIAimLineWithPowerSimulator : public Component,
                                    private KoruPhysics::PhysicsSimulator::SimulateListener {
public:
    Ref<UISplineSprite> splineTemplate;   // lies flat on the cloth
    float minDistanceBetweerLines = 0.1f; // squared, between two points of a line
    FIELDS(UIAimLineWithPowerSimulator, Component, splineTemplate, minDistanceBetweerLines)

    void Simulate(const KoruPhysics::PhysicsWorld& world, const PoolBall& cueBall,
                  const KoruPhysics::MotionParams& motion);
    void Hide();

private:
    struct BallTrack {
        bool isActive = false;
        bool isMovingAtStart = false; // of the step
        Ref<UISplineSprite> spline;
        KoruPhysics::PhysicsBody* body = nullptr;
        Vector3 lastPointWorld;
    };

    void OnCollision(KoruPhysics::Collision& collision) override;
    bool ShouldContinue() override;
    void OnStepStart(KoruPhysics::PhysicsWorld& world) override;
    void OnStepComplete(KoruPhysics::PhysicsWorld& world) override;

    void OnFirstContact(KoruPhysics::Collision& collision);
    UISplineSprite& GetNewSpline();
    void StartTrack(BallTrack& track, KoruPhysics::PhysicsBody& body, Vector3 position);
    static void EndTrack(BallTrack& track, const KoruPhysics::Collision& collision);
    static Vector3 OnLine(const BallTrack& track, Vector3 position);
    static void AddPoint(BallTrack& track, Vector3 position);

    KoruPhysics::PhysicsSimulator simulator;
    std::vector<Ref<UISplineSprite>> splines; // used again for every strike
    size_t usedSplines = 0;
    std::array<BallTrack, 3> allTracks;
    BallTrack &initialCueTrack = allTracks[0], &cueReboundTrack = allTracks[1],
              &objectReboundTrack = allTracks[2];
    bool isSymOver = false; // the cue ball has gone into a pocket
};
