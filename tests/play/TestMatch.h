#pragma once

#include "play/PoolGameType.h"
#include "play/PoolMatch.h"
#include "play/PoolPlayerBase.h"
#include "table/TestTable.h"

#include <functional>
#include <vector>

// A match on a TestTable, with whatever seats a test puts at it:
//     TestTable table;
//     TestMatch& match = table.GetScene().Make("Match").Add<TestMatch>();
//     match.Init(table.starter, gameType);
class TestMatch : public PoolMatch {
public:
    std::vector<std::function<PoolPlayerBase&(SceneObject&)>> seats;

    PoolBall& CreateBall(float) override {
        PoolBall& ball = starter->CreateBall(*starter->selectedTableConfig);
        balls.push_back(&ball);
        return ball;
    }
    void CreateChallengeBotPlayer() override {}
    void CreatePlayer1() override { AddPlayer(seats[0](GetScene().Make("Seat 0"))); }
    void CreatePlayer2() override { AddPlayer(seats[1](GetScene().Make("Seat 1"))); }

    // Rolls the balls out, as whoever shows a shot does.
    void PlayShot() {
        for (int step = 0; step < 500 && IsAnyBallMoving(); step++)
            world->Step(0.5f, 1.0f / 60, 0);
    }

protected:
    void BuildTable() override {
        auto& match = *starter->Owner().Find("World")->Get<KoruPWorld>();
        const TableConfig& config = *starter->selectedTableConfig;
        world = &match.world;
        world->ClearAllBodies();
        pocketWorld = &starter->pocketManager->pocketWorld->world;
        config.table->CreateTable(match, CreateCueBall(), *starter->pocketManager);
        config.ApplyPhysicsDefinitionsToWorld(*world);
    }
};
