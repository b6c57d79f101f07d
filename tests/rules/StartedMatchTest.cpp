#include "engine/data/Copy.h"
#include "engine/data/SceneTemplate.h"
#include "play/PoolMatchUI.h"
#include "play/PoolPlayerBase.h"
#include "rules/StraightShooter.h"
#include "table/TestTable.h"

#include <gtest/gtest.h>

namespace {

class ShootingSeat : public PoolPlayerBase {
public:
    FIELDS(ShootingSeat, PoolPlayerBase)

    static inline bool strikesAtOnce = false; // within the call that tells it of its turn

    bool isHumanPlayer() const override { return true; }
    void StartTurn(PoolBall&, const StartTurnParams& turn) override {
        turnParams = turn;
        isPlaying = true;
        if (strikesAtOnce) Strike();
    }
    void StopTurn() override { isPlaying = false; }

protected:
    void OnFrame(float) override {
        if (isPlaying) Strike();
    }
    void Strike() {
        isPlaying = false;
        const HitBallParams hit = StraightShot(*match);
        match->ApplyForceToCue(hit);
        MatchHitBall(hit);
    }
};

// As the game starts it: the match's own controller, its shots shown frame by frame, though nobody looks.
TEST(StartedMatch, IsPlayedToItsEnd) {
    TestGame game;
    PoolStarter& starter = *Copy(*SceneTemplates::Find("match/Play")).Get<PoolStarter>();
    SceneObject& seat = game.GetScene().Make("Seat");
    seat.SetActive(false);
    starter.player = &seat.Add<ShootingSeat>();

    for (const bool isNineBall : {false, true}) {
        auto params = std::make_shared<PoolGameParams>();
        params->matchRules = PoolGameParams::GameRules::EightBall;
        params->useActionEightBall = true;
        params->rulesName = isNineBall ? RulesName::NineBallRules : RulesName::EightBallPoolRules;
        params->numBalls = isNineBall ? 9 : 15;
        params->numLines = 5;
        if (isNineBall) params->redsConfiguration = PoolGameParams::RedsConfiguration::Diamond;
        ShootingSeat::strikesAtOnce = isNineBall;
        starter.StartGame(params);
        const PoolMatch& match = *starter.match;
        EXPECT_EQ(match.balls.size(), isNineBall ? 10u : 16u);
        int frames = 0;
        for (constexpr int tenMinutes = 20 * 60 * 10; !match.gameDone && frames < tenMinutes; frames++)
            game.Frame(1.0 / 20);
        EXPECT_TRUE(match.gameDone && match.gameType->completedMatch);
        EXPECT_GT(match.gameType->gameScore.playerShots.size(), 1u);
    }
}

} // namespace

DESCRIBED(ShootingSeat)
