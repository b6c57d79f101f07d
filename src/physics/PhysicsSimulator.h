#pragma once

#include "physics/WorldCopy.h"

namespace KoruPhysics {

// Looks ahead while a player aims: copies the table, lets the caller strike cueBallBody and runs the copy
// until all balls are still. A preview is coarser than the real strike: it always runs with a world's plain
// settings.
class PhysicsSimulator {
public:
    class SimulateListener {
    public:
        virtual ~SimulateListener() = default;
        virtual void OnCollision(Collision& collision) = 0; // before it is resolved; may cancel it
        virtual bool ShouldContinue() = 0;                  // asked before every step
        virtual void OnStepStart(PhysicsWorld& world) = 0;
        virtual void OnStepComplete(PhysicsWorld& world) = 0;
    };

    float deltaTime = 1 / 60.0f;
    PhysicsBody* cueBallBody = nullptr; // the copy; null when the cue ball is not on the table

    PhysicsWorld& world() { return copy.world; }
    void InitFromWorld(const PhysicsWorld& source, const PhysicsBody* cueBall);
    // Balls the game has marked inactive do not count.
    bool IsAllBallsStill() const;
    // Gives up after a minute of play: on a cloth without friction no ball ever stops.
    void Simulate(SimulateListener& listener);

private:
    WorldCopy copy;
    PhysicsWorldSettings plainSettings;
};

} // namespace KoruPhysics
