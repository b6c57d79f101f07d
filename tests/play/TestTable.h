/*
 * Sets up a bare match that tests can run without rails or pockets. TestTable is a scene that
 * holds a PoolStarter with a table config and a pattern ball, while TestMatch supplies two physics
 * worlds, the balls and the players. A test fills the seats and then starts the match, which
 * builds the table and takes the players from those seats. After a strike, PlayShot steps the
 * world until the balls lie still.
 */
#pragma once

#include "engine/TestGame.h"
#include "physics/PhysicsWorld.h"
#include "play/PoolGameType.h"
#include "play/PoolMatch.h"
#include "play/PoolPlayerBase.h"
#include "play/PoolStarter.h"
#include "table/PoolBall.h"
#include "table/TableConfig.h"

#include <memory>
#include <string>
#include <vector>

// A match on an endless cloth: real balls in a real world, and whatever seats a test puts at it.
class TestMatch : public PoolMatch {
public:
    std::vector<std::function<PoolPlayerBase&(SceneObject&)>> seats;
    KoruPhysics::PhysicsWorld cloth, pockets;
    // Owns the bodies that the ball components refer to. They are held by pointer, so a body given
    // to SetBody keeps its address when a later ball makes the vector grow.
    std::vector<std::unique_ptr<KoruPhysics::PhysicsBody>> bodies;

    PoolBall& CreateBall(float ballScale) override {
        auto& body = *bodies.emplace_back(std::make_unique<KoruPhysics::PhysicsBody>());
        body.type = KoruPhysics::PhysicsBodyType::DynamicBody;
        body.tag = PoolGameType::PoolBallTag;
        body.shape = std::make_shared<KoruPhysics::SphereShape>(0.0286f * ballScale);
        body.physicsDefinitions->restitutionCoefficient = 0.95f;
        PoolBall& ball = GetScene().Make("Ball").Add<PoolBall>();
        ball.SetBody(body);
        balls.push_back(&ball);
        return ball;
    }
    void CreateChallengeBotPlayer() override {}
    // Indexes without a check, so both seats have to be filled before the rules ask for players.
    void CreatePlayer1() override { AddPlayer(seats[0](GetScene().Make("Seat 0"))); }
    void CreatePlayer2() override { AddPlayer(seats[1](GetScene().Make("Seat 1"))); }

    // Rolls the balls out, as whoever shows a shot does.
    void PlayShot() {
        // The cap ends the loop even if a ball never comes to rest.
        for (int step = 0; step < 2000 && IsAnyBallMoving(); step++)
            world->Step(0.01f, 0.01f, 0);
    }

protected:
    void BuildTable() override {
        world = &cloth;
        pocketWorld = &pockets;
        cloth.maxCollisionSubsteps = 60;
        cloth.worldConstants->floorPhysicsDefinitions.dynamicFrictionCoefficient = 0.2f;
        cloth.worldConstants->floorPhysicsDefinitions.rollingFrictionCoefficient = 0.015f;
        CreateCueBall();
    }
};

// The scene that a match is started in.
class TestTable : public TestGame {
public:
    TestTable() : starter(GetScene().Make("Starter").Add<PoolStarter>()) {
        starter.selectedTableConfig = std::make_shared<TableConfig>();
        PoolBall& pattern = GetScene().Make("Ball pattern").Add<PoolBall>();
        patternBody.shape = std::make_shared<KoruPhysics::SphereShape>(0.0286f);
        pattern.SetBody(patternBody);
        pattern.GetTransform().SetPosition({0, 7.9f, 0});
        starter.selectedTableConfig->ballPrefab = &pattern;
    }

    KoruPhysics::PhysicsBody patternBody;
    PoolStarter& starter;
};
