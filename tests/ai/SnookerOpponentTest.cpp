#include "ai/snooker/SnookerAIPlayer.h"
#include "aiming/UICue.h"
#include "base/Random.h"
#include "engine/TestGame.h"
#include "engine/data/Copy.h"
#include "engine/data/SceneTemplate.h"
#include "engine/text/Format.h"
#include "play/PoolMatch.h"
#include "play/PoolMatchUI.h"
#include "play/PoolStarter.h"
#include "rules/snooker/SnookerGameType.h"
#include "table/PoolBall.h"

#include <gtest/gtest.h>

namespace {

// Two computers at one table, without a window.
class SnookerTable {
public:
    void Begin(int reds, const std::string& name, uint64_t seed) {
        Chance::SeedAll(seed);
        starter.player = Copy(*SceneTemplates::Find("players/SnookerOpponent")).Get<PoolPlayerBase>();
        auto params = PoolGameParams::SnookerGameParams();
        params->numBalls = reds;
        params->aiPlayerDefinitionName = name;
        params->tableConfigIndex = starter.GetTableConfigIndex("Snooker");
        starter.StartGame(params);
    }
    PoolMatch& Match() const { return *starter.match; }
    SnookerGameType& Game() const { return dynamic_cast<SnookerGameType&>(*Match().gameType); }

    // The strikes and the score, or that play has stopped.
    std::string PlayToTheEnd() {
        int strikes = 0;
        for (int frame = 0; frame < 100'000 && !Match().gameDone; frame++) {
            const bool wasMoving = Game().currentHit->isMoving;
            scene.Frame(1.0 / 30);
            strikes += Game().currentHit->isMoving && !wasMoving;
        }
        if (!Match().gameDone) return "stopped";
        return Text::Format("{0} strikes, {1}:{2}", strikes, Game().GetScoreForPlayer(0),
                            Game().GetScoreForPlayer(1));
    }
    void Put(PoolBallType type, Vector3 place) const {
        for (const Ref<PoolBall>& ball : Match().balls)
            if (ball->myType == type)
                ball->body().currentTransform.position = {place.x, starter.selectedTableConfig->ballY(),
                                                          place.z};
    }

    TestGame scene;
    PoolStarter& starter = *Copy(*SceneTemplates::Find("match/Play")).Get<PoolStarter>();
};

TEST(SnookerOpponent, PlaysWholeFrames) {
    for (const char* name : {"Beginner", "Master"}) {
        std::string frames[2];
        for (std::string& frame : frames) {
            SnookerTable table;
            table.Begin(15, name, 1);
            frame = table.PlayToTheEnd();
            EXPECT_NE(table.Game().GetScoreForPlayer(0), table.Game().GetScoreForPlayer(1));
        }
        EXPECT_NE(frames[0], "stopped") << name;
        EXPECT_EQ(frames[0], frames[1]) << name; // one seed, one frame
    }
}

TEST(SnookerOpponent, GetsOutOfSnookers) {
    SnookerTable table;
    int snookers = 0, hits = 0;
    for (const float x : {-0.1f, 0.2f, 0.5f, 0.8f, 1.2f})
        for (const float z : {-0.4f, 0.0f, 0.3f}) {
            table.Begin(1, "Master", 2);
            table.Put(PoolBallType::CueBall, {-0.5f, 0, z});
            table.Put(PoolBallType::GreenBall, {-0.42f, 0, z});
            table.Put(PoolBallType::RedBall, {x, 0, z});
            while (!table.Game().currentHit->isMoving)
                table.scene.Frame(1.0 / 30);
            while (table.Game().currentHit->isMoving)
                table.scene.Frame(1.0 / 30);
            snookers++;
            hits += table.Game().GetScoreForPlayer(1) == 0; // it costs four points not to hit the red
        }
    EXPECT_GE(hits, snookers * 2 / 3);
}

TEST(SnookerOpponent, ShowsWhereItAims) {
    SnookerTable table;
    table.Begin(15, "Master", 3);
    UICue& shown = table.scene.GetScene().Make("Aim").Add<UICue>();
    table.starter.ui->cue = &shown;
    while (!table.Game().currentHit->isMoving)
        table.scene.Frame(1.0 / 30);
    const HitBallParams& hit = table.Match().lastHitBallParams;
    EXPECT_NEAR(shown.aimAngle, hit.angle, 0.01f);
    EXPECT_NEAR(shown.displayedPower, hit.normPower, 0.05f);
    EXPECT_FALSE(shown.Owner().IsActive());
}

} // namespace
