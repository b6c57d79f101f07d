#pragma once

#include "physics/PhysicsWorld.h"

#include <memory>
#include <string>
#include <vector>

// A table built from plain numbers, without the game: for looking into a shot, for measuring and for tests.

struct TrialBall {
    std::string name;
    Vector2 position; // x and z on the cloth
    KoruPhysics::MotionParams motion;
};

struct TrialSetup {
    struct Cushion {
        std::vector<Vector2> points; // a chain of straight pieces
    };
    struct Pocket {
        Vector2 position;
        float radius; // a ball drops once its centre is this near
    };

    std::vector<Cushion> cushions;
    std::vector<Pocket> pockets;
    std::vector<TrialBall> balls;

    float ballRadius = 0.028575f, ballMass = 0.17f;
    float ballBounciness = 0.95f, ballFriction = 0.06f;
    bool ballsThrow = true;
    float clothSliding = 0.2f, clothRolling = 0.01f, sideSpinDrag = 10;
    float railBounciness = 0.8f, railFriction = 0.14f, railHeight = 0.2f;
    KoruPhysics::PhysicsWorldSettings settings; // a world of its own gets constants of its own

    // Nine feet long with six pockets, without balls. The long side lies along x.
    static TrialSetup PoolTable();
    // The cue ball "0" on its spot and fifteen balls in a triangle, `gap` metres apart.
    void Rack(float gap);
};

class TrialTable {
public:
    explicit TrialTable(const TrialSetup& setup);

    KoruPhysics::PhysicsWorld world;
    std::vector<std::unique_ptr<KoruPhysics::PhysicsBody>> balls; // in the order of the setup
    std::vector<int> pocketOf;                                    // per ball, -1 while it is on the table

    std::string NameOf(const KoruPhysics::PhysicsBody* body) const; // a ball's own, "cushion 2", "pocket 0"
    bool isMoving() const;
    // Steps until every ball rests; the seconds it took, at most `limit`.
    float PlayToRest(float subStep, float limit = 60);
    // One number over the bits of all places, speeds and pockets.
    uint64_t Hash() const;

private:
    void OnCollision(KoruPhysics::Collision& collision);
    void AddStatic(std::shared_ptr<KoruPhysics::Shape> shape, const char* tag, Vector2 position);

    std::vector<std::string> names; // of the balls
    std::vector<std::unique_ptr<KoruPhysics::PhysicsBody>> cushionsAndPockets;
    std::shared_ptr<KoruPhysics::PhysicsBodyDefinition> railMaterial;
    size_t firstPocket = 0;
};
