#pragma once

#include "physics/CollisionDetection.h"
#include "physics/KoruBetterList.h"

#include <vector>

namespace KoruPhysics {

// Finds the few pairs of bodies that could touch at all: sorts their bounds by x and sweeps over them. The
// order is kept from step to step, since little changes between two. Bodies with the same left edge stand in
// the world's order, so the pairs and their order depend on nothing but where the bodies are.
class SweepBroadPhase {
public:
    struct AxisItem : ColliderBody {
        int order = 0; // in the world's list
        const Shape* shape = nullptr;
        Transform place;
    };
    struct CollisionPair {
        ColliderBody body1, body2; // the one further left first
    };

    // Pairs that could touch while every body moves straight on for deltaTime. Never two static ones.
    const std::vector<CollisionPair>& FillPotentialCollisions(const KoruBetterList<PhysicsBody*>& bodies,
                                                              float deltaTime);
    // Pairs that could touch while friction bends their ways, in steps of integrationTime, up to one step
    // beyond deltaTime.
    const std::vector<CollisionPair>& FillPotentialCollisions(const KoruBetterList<PhysicsBody*>& bodies,
                                                              float deltaTime, float integrationTime);

    const std::vector<CollisionPair>& potentialCollisions() const { return pairs; }
    // Whoever stands still is measured once, until somebody new comes.
    void Forget() { items.clear(); }

private:
    template<class Predict> void Fill(const KoruBetterList<PhysicsBody*>& bodies, Predict predict);
    void Sort();
    void Sweep();

    std::vector<AxisItem> items; // sorted by x
    std::vector<int> active;     // the sweep's: items whose right edge has not passed yet
    std::vector<CollisionPair> pairs;
};

} // namespace KoruPhysics
