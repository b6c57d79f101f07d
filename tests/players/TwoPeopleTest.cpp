#include "aiming/AimingControls.h"
#include "base/Random.h"
#include "engine/TestGame.h"
#include "engine/data/Copy.h"
#include "engine/data/SceneTemplate.h"
#include "engine/widgets/Interface.h"
#include "engine/widgets/InterfaceRoot.h"
#include "match/OfferedGames.h"
#include "play/PoolGameType.h"
#include "play/PoolMatch.h"
#include "play/PoolMatchUI.h"
#include "play/PoolStarter.h"
#include "players/PoolPlayerExtendedPos.h"

#include <gtest/gtest.h>

// Two people at one screen, in matches as the game starts them. They take what the seat aims at for them, and
// pull.
class TwoPeople : public testing::Test {
protected:
    TwoPeople() {
        Chance::SeedAll(1);
        root.Add<InterfaceRoot>();
        Copy(*SceneTemplates::Find("aiming/Controls"), &root).Get<AimingControls>()->GiveTo(*starter.ui);
        Copy(*SceneTemplates::Find("aiming/AimDisplay")).Get<AimingControls>()->GiveTo(*starter.ui);
    }
    void Start(OfferedGame offered, bool isTimed = false) {
        auto params = ParamsOf(offered, starter);
        params->myType = params->opponentType = PoolGameParams::Opponent::HumanPlayerExtendPos;
        params->canCountPlayer1Time = isTimed;
        starter.StartGame(std::move(params));
    }
    // Whose turn it is, once they can play; none when the match is over, or stands still for a minute.
    PoolPlayerExtendedPos* WaitForTurn() {
        for (int frame = 0; frame < 60 * 60 && !starter.match->gameDone; frame++) {
            game.Frame();
            for (const Ref<PoolPlayerBase>& player : starter.match->players)
                if (player->isPlaying) return static_cast<PoolPlayerExtendedPos*>(player.Get());
        }
        return nullptr;
    }
    bool PullAndRelease(const PoolPlayerExtendedPos& player, float power) {
        game.Drag({1212, 300}, {1212, 300 - 253 * power});
        for (int frame = 0; frame < 90 && player.isPlaying; frame++)
            game.Frame(); // the cue swings
        return !player.isPlaying;
    }

    TestGame game;
    Screen screen{1280, 720};
    Interface widgets{game.app, game.input};
    SceneObject& root = game.GetScene().Make("Interface");
    PoolStarter& starter = *Copy(*SceneTemplates::Find("match/Play")).Get<PoolStarter>();
};

TEST_F(TwoPeople, PlayThroughManyTurns) {
    for (const OfferedGame offered : {OfferedGame::EightBall, OfferedGame::Snooker}) {
        Start(offered);
        int strikes = 0;
        std::array<int, 2> bySeat{};
        for (; strikes < 20; strikes++) {
            PoolPlayerExtendedPos* player = WaitForTurn();
            if (starter.match->gameDone) break;
            ASSERT_TRUE(player) << "nobody can play after " << strikes << " strikes";
            EXPECT_EQ(starter.match->GetActivePlayer(), player);
            bySeat[static_cast<size_t>(player->playerTag)]++;
            game.Frames(120); // the view flies to the ball
            EXPECT_TRUE(PullAndRelease(*player, 0.7f)) << "the strike did not come";
        }
        EXPECT_GT(strikes, 2);
        EXPECT_GT(bySeat[0], 0);
        EXPECT_GT(bySeat[1], 0);
    }
}

// The clock runs out while a finger still holds the power: when it lets go, it is the other player's turn.
TEST_F(TwoPeople, TimeRunsOutInTheMiddleOfAPull) {
    Start(OfferedGame::Snooker, true);
    PoolPlayerExtendedPos* late = WaitForTurn();
    ASSERT_TRUE(late);
    game.Press({1212, 300});
    game.Move({1212, 150});
    for (int frame = 0; frame < 60 * 60 && late->isPlaying; frame++)
        game.Frame();
    PoolPlayerExtendedPos* next = WaitForTurn();
    ASSERT_TRUE(next);
    EXPECT_NE(next, late);
    game.Release();
    game.Frames(90);
    EXPECT_TRUE(next->isPlaying) << "the old finger struck for the other player";
    EXPECT_FALSE(starter.match->IsAnyBallMoving());
    EXPECT_TRUE(PullAndRelease(*next, 0.8f));
}
