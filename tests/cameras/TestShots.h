#pragma once

#include "cameras/CameraBehavioursDB.h"
#include "cameras/shots/ShotCameraController.h"
#include "engine/render/Camera.h"
#include "play/PoolMatchUI.h"
#include "play/TestMatch.h"

// A match whose shots are looked at:
//     TestShots game;
//     game.Lay(PoolBallType::PoolBall1, {0.5f, 0, 0});
//     game.Strike(game.white, {3, 0, 0});
class TestShots : public TestTable {
public:
    explicit TestShots(Kind kind = Pool) : TestTable(kind) {
        hud.perspectiveCamera = &camera;
        match.starter = &starter;
        match.world = &world.world;
        match.ui = &hud;
        match.gameType = &gameType;
        match.cueBall = &white;
        match.balls = balls;
        gameType.match = &match;
        gameType.currentHit->game = &gameType;
        controller.Init(gameType);
        controller.gameType = &gameType;
    }

    PoolMatchUI& hud = GetScene().Make("Display").Add<PoolMatchUI>();
    TestMatch& match = GetScene().Make("Match").Add<TestMatch>();
    PoolGameType& gameType = GetScene().Make("Rules").Add<PoolGameType>();
    Camera& camera = GetScene().Make("Camera").Add<Camera>();
    ShotCameraController controller;
    PoolBall& white = TestTable::Lay(PoolBallType::CueBall, {-0.7f, 0, 0});
    CameraBehavioursDB& cameras = *CameraBehavioursDB::instance();

    PoolBall& Lay(PoolBallType type, Vector3 place) {
        PoolBall& ball = TestTable::Lay(type, place);
        match.balls = balls;
        return ball;
    }

    Vector3 Eye() const { return camera.GetTransform().Position(); }
    // Within the wood, the cushions or the room that balls have.
    bool IsInTable(Vector3 point) {
        const Vector3 size = table().tableSize();
        const float rail = 0.15f;
        return std::fabs(point.x) < size.x + rail && std::fabs(point.z) < size.z + rail &&
               point.y < config().ballY() + 0.06f;
    }
    bool IsInPicture(Vector3 point) const {
        const Vector3 seen = camera.WorldToViewport(point);
        return seen.z > 0 && 0 <= seen.x && seen.x <= 1 && 0 <= seen.y && seen.y <= 1;
    }
};
