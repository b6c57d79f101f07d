#include "aiming/AimSight.h"
#include "aiming/StrikeMotion.h"
#include "app/PlayedGame.h"
#include "base/Vector3Ex.h"
#include "engine/render/Camera.h"
#include "play/PoolGameType.h"
#include "play/PoolMatchUI.h"
#include "play/PoolStarter.h"
#include "play/shots/HitInfo.h"
#include "rules/framework/TableStateCheck.h"
#include "screens/menus/StartScreen.h"
#include "table/BallTable.h"
#include "table/PoolBall.h"
#include "ui/navigation/NavigationManager.h"

#include <gtest/gtest.h>

namespace {

// Plays against the computer, and looks at the table as the player does.
class Onlooker : public PlayedGame {
public:
    explicit Onlooker(int chosenGame) {
        auto& start = *NavigationManager::instance()->GetObject<StartScreen>();
        start.ChooseGame(chosenGame);
        start.ChooseOpponent(2);
        start.Play();
    }

    void PlayTurn() {
        WaitForTurn();
        PoolPlayerBase& player = *Match()->GetActivePlayer();
        if (player.isHumanPlayer())
            StrikeAtABall(player);
        else
            WatchComputer(player);
    }

private:
    const Transform& Eye() { return Match()->ui->perspectiveCamera->GetTransform(); }
    const HitInfo& Shot() { return *Match()->gameType->currentHit; }

    void StrikeAtABall(PoolPlayerBase& person) {
        PoolMatch& match = *Match();
        PoolBalls balls;
        match.gameType->FillAvailableBalls(balls);
        const Vector3 white = match.cueBall->body().currentTransform.position;
        const Vector3 way =
            TableStateCheck::instance()->GetSelectedBall(balls, match)->body().currentTransform.position -
            white;
        person.aimAngle = AngleForAim(way);
        Frames(60);
        const float toFirstTouch = AimSight(person, person.aimAngle).distance;
        Strike(0.4f);
        for (int i = 0; i < 60 && !Shot().isMoving; i++)
            Frame();
        ASSERT_TRUE(Shot().isMoving);
        const Vector3 eye = Eye().Position();
        if (toFirstTouch > 0.6f) {
            Frames(5);
            EXPECT_LT(Distance(eye, Eye().Position()), 0.001f) << "the player still looks where it will hit";
        }
        WatchShot();
    }
    void WatchComputer(PoolPlayerBase& computer) {
        if (computer.isPlaying) ExpectToSeeTheTable();
        for (int i = 0; i < 60 * 60 && !Shot().isMoving; i++)
            Frame();
        WatchShot();
    }
    // At most one cut, to a pocket; otherwise the view glides, outside the table.
    void WatchShot() {
        int cuts = 0;
        for (int i = 0; i < 60 * 60 && Shot().isMoving; i++) {
            const Vector3 before = Eye().Position();
            Frame();
            const Vector3 eye = Eye().Position();
            const float metres = Distance(before, eye) * 60;
            if (metres > 20)
                cuts++;
            else
                ASSERT_LT(metres, 6) << "a second";
            const Vector3 size = Table().tableSize();
            ASSERT_FALSE(std::fabs(eye.x) < size.x + 0.15f && std::fabs(eye.z) < size.z + 0.15f &&
                         eye.y < BallHeight() + 0.06f);
        }
        EXPECT_LE(cuts, 1);
    }
    void ExpectToSeeTheTable() {
        const Vector3 size = Table().innerTableSize();
        for (const float x : {-size.x, size.x})
            for (const float z : {-size.z, size.z}) {
                const Vector3 seen = Match()->ui->perspectiveCamera->WorldToViewport({x, BallHeight(), z});
                EXPECT_GT(seen.z, 0);
                EXPECT_NEAR(seen.x, 0.5f, 0.55f) << "it still glides there";
                EXPECT_NEAR(seen.y, 0.5f, 0.55f);
            }
    }
    const BallTable& Table() { return *Match()->starter->selectedTableConfig->table; }
    float BallHeight() { return Match()->starter->selectedTableConfig->ballY(); }
};

class ShownTurns : public testing::TestWithParam<int> {};

TEST_P(ShownTurns, AreSeenWithoutJumpsAndWithTheWholeTable) {
    Onlooker game(GetParam());
    for (int turn = 0; turn < 12 && !game.Match()->gameDone && !HasFailure(); turn++) {
        SCOPED_TRACE("turn " + std::to_string(turn));
        game.PlayTurn();
    }
}

INSTANTIATE_TEST_SUITE_P(Games, ShownTurns, testing::Values(0, 1, 2));

} // namespace
