#pragma once

#include "base/Random.h"
#include "engine/TestGame.h"
#include "engine/data/Copy.h"
#include "engine/data/SceneTemplate.h"
#include "play/PoolStarter.h"
#include "table/BallTable.h"
#include "table/PlaceBallPosition.h"
#include "table/PocketPutManager.h"
#include "table/PoolBall.h"
#include "table/TablePhysicsConfiguration.h"
#include "table/world/KoruPBody.h"
#include "table/world/KoruPShape.h"
#include "table/world/KoruPWorld.h"

// The game's own table with balls on it, without a window. Lay some, strike one, and look where all came to
// rest:
//     TestTable table;
//     PoolBall& white = table.Lay(PoolBallType::CueBall, {-0.6f, 0, 0});
//     table.Strike(white, {3, 0, 0});
//     table.PlayOut();
class TestTable : public TestGame {
public:
    enum Kind { Pool, Snooker };
    explicit TestTable(Kind kind = Pool) : scene(Copy(*SceneTemplates::Find("table/Tables"))) {
        starter.InitTable(kind);
        config().table->CreateTable(world, *config().ballPrefab, *starter.pocketManager);
        config().ApplyPhysicsDefinitionsToWorld(world.world);
        world.world.onCollision.Add<&TestTable::OnCollision>(*this);
    }

    SceneObject& scene;
    PoolStarter& starter = *scene.Get<PoolStarter>();
    KoruPWorld& world = *scene.Find("World")->Get<KoruPWorld>();
    TableConfig& config() { return *starter.selectedTableConfig; }
    BallTable& table() { return *config().table; }

    PoolBalls balls;               // laid, in order
    std::vector<PoolBall*> potted; // in the last shot
    int cushions = 0, touches = 0; // likewise: balls against cushions and jaws, and against each other
    float seconds = 0;             // that it took

    PoolBall& Lay(PoolBallType type, Vector3 place) {
        PoolBall& ball = starter.CreateBall(config());
        ball.Init(type, nullptr);
        balls.push_back(&ball);
        PutBack(ball, place);
        config().ApplyPhysicsDefinitionsToWorld(world.world);
        return ball;
    }
    void PutBack(PoolBall& ball, Vector3 place) {
        place.y = config().ballY();
        ball.inGame = true;
        ball.body().Stop();
        ball.body().currentTransform = {place, {}};
        ball.GetTransform().SetPosition(place);
        world.world.AddPhysicsBody(&ball.body());
    }

    void Strike(PoolBall& ball, Vector3 velocity, Vector3 spin = {}) {
        potted.clear();
        cushions = touches = 0;
        seconds = 0;
        ball.body().ApplyForce(KoruPhysics::MotionParams{velocity, spin});
    }
    // Racked balls come to touch as when a match begins: each gets a small push.
    void SettleRack() {
        for (size_t i = 1; i < balls.size(); i++) {
            const float angle = static_cast<float>(Chance::Play().Range(0, 360));
            balls[i]->body().ApplyForce(
                KoruPhysics::MotionParams{Quaternion::AngleAxis(angle, Axis::up) * Axis::right * 0.001f, {}});
        }
        for (int i = 0; i < 100 && IsMoving(); i++)
            world.world.Step(3, 0.01f, 0);
    }
    bool IsMoving() const {
        return std::ranges::any_of(balls, [](const Ref<PoolBall>& ball) {
            return ball->inGame && ball->body().myMotion.isMoving();
        });
    }
    // In the steps of a match, until all balls rest. False when they do not within two minutes.
    bool PlayOut() {
        for (; IsMoving() && seconds < 120; seconds += 0.5f)
            world.world.Step(0.5f, 1.0f / 60, seconds);
        return !IsMoving();
    }

private:
    void OnCollision(KoruPhysics::Collision& collision) {
        if (!collision.ContainsTag("Pocket")) {
            const bool isCushion =
                !collision.collidingBody1()->isDynamic() || !collision.collidingBody2()->isDynamic();
            (isCushion ? cushions : touches)++;
            return;
        }
        collision.isCanceled = true;
        KoruPhysics::PhysicsBody& body = *collision.CollidingBodyForTag("PoolBall").body;
        auto& ball = *body.GetUserData<PoolBall>();
        ball.inGame = false;
        body.Stop();
        world.world.RemovePhysicsBody(&body);
        potted.push_back(&ball);
    }
};
