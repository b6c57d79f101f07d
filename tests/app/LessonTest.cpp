#include "base/Vector3Ex.h"
#include "boxes/LootBoxesBackend.h"
#include "engine/TestGame.h"
#include "engine/data/SceneTemplate.h"
#include "engine/render/Screen.h"
#include "engine/widgets/Interface.h"
#include "modes/TutorialGameType.h"
#include "play/AimedWay.h"
#include "play/PoolMatch.h"
#include "play/PoolPlayerBase.h"
#include "screens/menus/StartScreen.h"
#include "table/PoolBall.h"
#include "ui/navigation/NavigationManager.h"

#include <algorithm>
#include <gtest/gtest.h>

namespace {

// The very first start. Points count from the bottom left of 1280 x 720.
class Lesson : public TestGame {
public:
    Lesson() {
        Scenes::Load("Main");
        Frames(180);
    }
    Screen screen{1280, 720};
    Interface interface { app, input };

    PoolMatch* Match() { return GetScene().Find<PoolMatch>(); }
    int Step() {
        auto* lesson = Match() ? dynamic_cast<TutorialGameType*>(Match()->gameType.Get()) : nullptr;
        return lesson ? lesson->CurrentStep() : -1;
    }
    bool IsAtStart() { return !Match() && NavigationManager::instance()->TopLayer()->Get<StartScreen>(); }
    void WaitForTurn() {
        Frames(30);
        for (int i = 0; i < 60 * 60 && Match() && !Match()->GetPlayer(0)->isPlaying && Step() < 7; i++)
            Frame();
        Frames(90);
    }
    void Strike(float power) {
        constexpr Vector2 top{1212, 400};
        Drag(top, top - Vector2{0, 253 * power});
        WaitForTurn();
    }
    // Where a ball must be met to go into the pocket that it lies best for.
    Vector3 WayToPot(PoolBallType type) {
        const PoolMatch& match = *Match();
        const Vector3 white = match.cueBall->body().currentTransform.position;
        const auto ball = std::ranges::find(match.balls, type, [](const auto& each) { return each->myType; });
        const Vector3 there = (*ball)->body().currentTransform.position;
        Vector3 best;
        float straightest = -2;
        for (const float x : {-1.27f, 0.0f, 1.27f})
            for (const float z : {-0.635f, 0.635f}) {
                const Vector3 roll = Vector3Ex::OnGround(Vector3{x, 0, z} - there).Normalized();
                const Vector3 way = Vector3Ex::OnGround(there - roll * 0.0572f - white);
                const float straight = Dot(way.Normalized(), roll);
                if (straight > straightest) straightest = straight, best = way;
            }
        return best;
    }
    // By small drags over the cloth, as a hand finds it.
    void AimAt(PoolBallType type) {
        const float wanted = AngleForAim(WayToPot(type));
        const auto off = [&] { return DeltaAngle(Match()->GetPlayer(0)->aimAngle, wanted); };
        for (int i = 0; i < 200 && std::abs(off()) > 0.1f; i++) {
            const float before = off();
            Drag({640, 420}, {640 + std::clamp(before * 4, -150.0f, 150.0f) * side, 420});
            if (std::abs(off()) > std::abs(before)) side = -side;
        }
        Frames(60);
    }
    float side = 1;
};

TEST(Lesson, OneTouchSkipsItAtAnyTime) {
    for (const bool isSpinOpen : {false, true}) {
        Lesson game;
        ASSERT_EQ(game.Step(), 0);
        if (isSpinOpen) {
            dynamic_cast<TutorialGameType&>(*game.Match()->gameType).BeginStep(3);
            game.Frames(30);
            game.Tap({80, 80});
            game.Frames(30);
        }
        game.Tap({236, 78});
        game.Frames(60);
        EXPECT_TRUE(game.IsAtStart()) << isSpinOpen;
        EXPECT_FALSE(LootBoxesBackend::instance()->lootSpaces().front().isOccupied());
    }
}

TEST(Lesson, ANewPlayerPotsHisFirstBalls) {
    Lesson game;
    ASSERT_EQ(game.Step(), 0);
    game.Tap({60, 664}); // a pause, and back
    game.Frames(60);
    game.Tap({236, 78});
    game.Frames(60);
    ASSERT_EQ(game.Step(), 0) << "the way out lies below the menu";
    game.Tap({640, 500});
    game.Frames(60);
    ASSERT_EQ(game.Step(), 1);
    game.Strike(0.5f); // there is nothing to pull yet
    ASSERT_EQ(game.Step(), 1);
    game.AimAt(PoolBallType::PoolBall1);
    ASSERT_EQ(game.Step(), 2);
    game.Strike(0.3f);
    ASSERT_EQ(game.Step(), 3);
    game.Tap({80, 80});
    game.Frames(30);
    game.Drag({640, 360}, {640, 260});
    game.Frames(60);
    ASSERT_EQ(game.Step(), 4);
    game.Strike(0.3f); // along the table, past the ball
    ASSERT_EQ(game.Step(), 3) << "it is set up again";
    game.Tap({80, 80});
    game.Frames(30);
    game.Drag({640, 360}, {640, 260});
    game.Frames(60);
    game.AimAt(PoolBallType::PoolBall1);
    game.Strike(0.4f);
    ASSERT_EQ(game.Step(), 5);
    game.AimAt(PoolBallType::PoolBall1);
    game.Strike(0.4f);
    ASSERT_EQ(game.Step(), 6);
    for (int shot = 0; shot < 12 && game.Step() == 6; shot++) {
        const bool isFirstLeft = game.Match()->balls[1]->inGame;
        game.AimAt(isFirstLeft ? PoolBallType::PoolBall1 : PoolBallType::PoolBall2);
        game.Strike(0.35f);
    }
    ASSERT_EQ(game.Step(), 7);
    game.Tap({640, 500});
    game.Frames(60);
    EXPECT_TRUE(game.IsAtStart());
    EXPECT_TRUE(LootBoxesBackend::instance()->lootSpaces().front().isOccupied()) << "it was worth a box";
    EXPECT_FALSE(LootBoxesBackend::instance()->lootSpaces()[1].isOccupied());
}

} // namespace
