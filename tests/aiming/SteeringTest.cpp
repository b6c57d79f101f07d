#include "aiming/TestAiming.h"
#include "play/display/TouchAnimation.h"

#include <gtest/gtest.h>

namespace {

using Controller = PoolPlayerControllerSwipeOnTablePosition;

// From the middle of the screen, in so many steps of a pixel or more.
void Swipe(TestAiming& game, Vector2 step, int steps) {
    Vector2 at{640, 360};
    game.Press(at);
    for (int i = 0; i < steps; i++)
        game.Move(at += step);
}

TEST(SteeringTest, ReleaseAndPullLeaveTheAimAsItIs) {
    TestAiming game;
    Random random(7);
    for (int i = 0; i < 50; i++) {
        game.PutBack(game.white, {random.Range(-1.1f, 1.1f), 0, random.Range(-0.5f, 0.5f)});
        game.seat.aimAngle = random.Range(-180.0f, 180.0f);
        // A fast sweep, then to the point, and up in the middle of a movement.
        Swipe(game, {random.Range(-40.0f, 40.0f), 1}, 6);
        game.Move({640 + random.Range(-30.0f, 30.0f), 366});
        const float aimed = game.seat.aimAngle;
        game.Release();
        game.Frames(20);
        ASSERT_EQ(game.seat.aimAngle, aimed) << "lifting the finger turns the aim, position " << i;

        const Vector2 power{1212, 300};
        game.Press(power);
        for (int pull = 1; pull <= 10; pull++)
            game.Move(power - Vector2{random.Range(-3.0f, 3.0f), 20.0f * static_cast<float>(pull)});
        game.Release();
        ASSERT_EQ(game.seat.struckAngle, aimed) << "pulling the cue turns the aim, position " << i;
        ASSERT_GT(game.seat.struckPower, 0.7f);
        game.seat.struckAngle.reset();
    }
}

TEST(SteeringTest, SlowFingersTurnFinelyAndFastOnesSweep) {
    // On the desktop, on a small phone and on one with many pixels.
    for (const int width : {1280, 960, 2340}) {
        TestAiming game(width, width * 9 / 16);
        const float step = static_cast<float>(width) / 1280;
        game.PutBack(game.white, {-0.9f, 0, 0});
        PoolBall& object = game.Lay(PoolBallType::PoolBall1, {0.9f, 0, 0});
        game.seat.availableBalls = {&object};
        game.AimAt({0.9f, 0, 0});
        const float before = game.seat.aimAngle;
        game.Press({200, 300});
        game.Move({200 + step, 300});
        EXPECT_NEAR(before - game.seat.aimAngle, 0.011f, 0.005f) << width;
        game.Release();

        game.AimAt({-0.9f, 0, 1}); // at nothing
        const float start = game.seat.aimAngle;
        game.Press({200, 300});
        for (int i = 1; i <= 15; i++)
            game.Move({200 + 50 * step * static_cast<float>(i), 300});
        EXPECT_GT(start - game.seat.aimAngle, 90) << width;
    }
}

TEST(SteeringTest, ASwipeTurnsAsFarOnEveryDisplay) {
    const auto turned = [](int framesPerSecond) {
        TestAiming game;
        const float before = game.seat.aimAngle;
        game.Press({400, 300});
        const int frames = framesPerSecond * 3 / 20;
        for (int i = 1; i <= frames; i++) {
            const float x = 400 + 300 * static_cast<float>(i) / static_cast<float>(frames);
            game.input.Feed({.kind = InputEvent::Kind::FingerMove, .position = {x, 300}});
            game.Frame(1.0 / framesPerSecond);
        }
        return before - game.seat.aimAngle;
    };
    const float usual = turned(60);
    for (const int framesPerSecond : {40, 120, 240})
        EXPECT_NEAR(turned(framesPerSecond) / usual, 1, 0.15f) << framesPerSecond;
}

TEST(SteeringTest, ATremblingFingerTurnsAsFarAsASteadyOne) {
    const auto turned = [](float trembling) {
        TestAiming game;
        const float before = game.seat.aimAngle;
        Random random(3);
        game.Press({600, 400});
        for (int i = 1; i <= 120; i++)
            game.Move({600 + 0.5f * static_cast<float>(i), 400 + random.Range(-trembling, trembling)});
        EXPECT_NEAR(game.position.yOffset, 0, 0.03f);
        return before - game.seat.aimAngle;
    };
    const float steady = turned(0);
    EXPECT_GT(steady, 0.5f);
    EXPECT_NEAR(turned(1) / steady, 1, 0.2f);
}

TEST(SteeringTest, HigherViewsTurnFaster) {
    struct Case {
        float height, degrees;
    };
    for (const Case& c : {Case{-0.6f, 360}, {0, 480}, {1, 720}, {1.9f, 720}}) {
        TestAiming game;
        game.position.angleSpeedRange = game.position.nonTouchingAngleSpeedRange = {1, 1};
        game.position.yOffset = c.height;
        game.seat.aimAngle = 30;
        game.Press({0, 400});
        game.position.yOffset = c.height;
        game.Move({1280, 400});
        EXPECT_NEAR(game.seat.aimAngle, 30 - c.degrees, 0.01f) << c.height;
    }
}

TEST(SteeringTest, TheMouseSteersLikeAFinger) {
    const auto steer = [](bool usesMouse) {
        using Kind = InputEvent::Kind;
        TestAiming game;
        game.position.inertiaAim = true;
        const auto feed = [&](Kind mouse, Kind finger, Vector2 at) {
            game.input.Feed({.kind = usesMouse ? mouse : finger, .position = at});
            game.Frame();
        };
        if (usesMouse) feed(Kind::MouseMove, Kind::FingerMove, {400, 400});
        feed(Kind::MouseDown, Kind::FingerDown, {400, 400});
        for (int i = 1; i <= 10; i++)
            feed(Kind::MouseMove, Kind::FingerMove, {400 + 9.0f * static_cast<float>(i), 400});
        const float aimed = game.seat.aimAngle;
        feed(Kind::MouseUp, Kind::FingerUp, {490, 400});
        game.Frames(10);
        EXPECT_EQ(game.seat.aimAngle, aimed);
        return aimed;
    };
    const float byMouse = steer(true);
    EXPECT_NE(byMouse, 0);
    EXPECT_EQ(byMouse, steer(false));
}

TEST(SteeringTest, TheWheelRaisesAndLowersTheView) {
    TestAiming game;
    const auto turn = [&](float notches) {
        game.input.Feed({.kind = InputEvent::Kind::MouseMove, .position = {640, 360}});
        game.input.Feed({.kind = InputEvent::Kind::Wheel, .position = {0, notches}});
        game.Frames(60);
        return game.position.yOffset;
    };
    const float aimed = game.seat.aimAngle;
    EXPECT_NEAR(turn(2), 0.48f, 0.01f);
    EXPECT_NEAR(turn(-1), 0.24f, 0.01f);
    EXPECT_NEAR(turn(-9), 0, 1e-3f) << "back behind the cue";
    EXPECT_EQ(game.seat.aimAngle, aimed);
}

TEST(SteeringTest, AFlickRaisesTheViewAndItComesToRest) {
    TestAiming game;
    game.Press({640, 200});
    for (int i = 1; i <= 6; i++)
        game.Move({640, 200 + 10.0f * static_cast<float>(i)});
    game.Release();
    game.Frames(60);
    const float height = game.position.yOffset;
    EXPECT_GT(height, 0.3f);
    EXPECT_LT(height, 1.5f);
    game.Frames(30);
    EXPECT_EQ(game.position.yOffset, height);
}

TEST(SteeringTest, WhoWatchesCannotSteer) {
    TestAiming game;
    game.position.SetModeToSpectate();
    game.Press({400, 400});
    game.Frame();
    const float watched = game.seat.aimAngle;
    EXPECT_EQ(std::fabs(watched), 90) << "along the table";
    game.position.SetModeToPlay();
    game.Move({800, 400}); // the finger came down before the turn
    EXPECT_EQ(game.seat.aimAngle, watched);
    game.Release();
    game.Drag({400, 400}, {800, 400});
    EXPECT_NE(game.seat.aimAngle, watched);
}

TEST(SteeringTest, AForgottenFingerMovesNothing) {
    TestAiming game;
    game.position.dissableYOffsetReturn = true; // as the lessons do
    game.Press({900, 600});
    game.Move({900, 650});
    game.Release();
    const float aimed = game.seat.aimAngle, height = game.position.yOffset;
    game.Frames(5);
    EXPECT_EQ(game.seat.aimAngle, aimed);
    EXPECT_EQ(game.position.yOffset, height);
}

TEST(SteeringTest, AFrameWithoutTimeDoesNoHarm) {
    TestAiming game;
    game.Press({400, 400});
    game.input.Feed({.kind = InputEvent::Kind::FingerMove, .position = {500, 400}});
    game.Frame(0);
    game.Move({510, 400});
    EXPECT_TRUE(std::isfinite(game.seat.aimAngle));
}

TEST(SteeringTest, ATapTakesAnotherBallWhereAnyMayBeStruck) {
    TestAiming game;
    PoolBall& other = game.Lay(PoolBallType::PoolBall3, {0.2f, 0, 0.2f});
    game.Frames(30);
    const Vector3 seen = game.hud.perspectiveCamera->WorldToScreen(other.body().currentTransform.position);
    game.Tap({seen.x, seen.y});
    EXPECT_EQ(game.seat.aimingBall(), &game.white);
    game.seat.turnParams.canSwitchCueBall = true;
    game.Tap({seen.x, seen.y});
    EXPECT_EQ(game.seat.aimingBall(), &other);
}

TEST(SteeringTest, TheFlightEndsAtTheWantedAim) {
    struct Case {
        float wanted;
        int balls;
        float end;
    };
    for (const Case& c : {Case{200, 1, -160}, {200, 2, -140}, {90, 2, 90}, {180, 1, 180}}) {
        TestAiming game;
        game.position.flight = {}; // no times of its own
        for (int i = 0; i < c.balls; i++)
            game.seat.availableBalls.push_back(&game.Lay(PoolBallType::PoolBall1, {0.1f * i, 0, 0.3f}));
        game.hud.perspectiveCamera->view.isOrthographic = true;
        game.seat.aimAngle = 0;
        game.seat.desiredAimAngle = c.wanted;
        game.position.StartTurnWithControl(game.seat, {}, true);
        game.position.StartTurn();
        int frames = 0;
        for (; game.position.isInMoveInAnimation() && frames < 200; frames++)
            game.Frame();
        EXPECT_NEAR(game.seat.aimAngle, c.end, 1e-3f);
        EXPECT_NEAR(static_cast<float>(frames) / 60, std::fabs(c.end) / 180, 0.05f)
            << "2 seconds for a circle";
        EXPECT_EQ(game.position.mode(), Controller::Mode::Play);
    }
}

TEST(SteeringTest, WhoeverStrikesDuringTheFlightStrikesAtTheWantedAim) {
    for (const bool isFromAbove : {true, false}) {
        TestAiming game;
        game.hud.perspectiveCamera->view.isOrthographic = isFromAbove;
        game.seat.aimAngle = 0;
        game.seat.desiredAimAngle = 120;
        game.position.StartTurnWithControl(game.seat, {}, true);
        game.position.StartTurn();
        game.Frames(3);
        game.Press({1212, 300});
        game.Move({1212, 100});
        game.Release();
        EXPECT_EQ(game.seat.struckAngle, 120);
    }
}

TEST(SteeringTest, FromAboveTheAimFollowsTheFinger) {
    TestAiming game;
    game.Enter(game.fromAbove);
    game.PutBack(game.white, {});
    game.seat.aimAngle = 0;
    const Camera& camera = *game.hud.perspectiveCamera;
    const auto at = [&](Vector3 place) {
        const Vector3 seen = camera.WorldToScreen({place.x, game.config().ballY(), place.z});
        return Vector2{seen.x, seen.y};
    };
    game.Press(at({0, 0, 0.5f}));
    for (int i = 1; i <= 20; i++) {
        const float angle = static_cast<float>(i) * 3;
        game.Move(at(AimDirection(angle) * 0.5f));
    }
    EXPECT_NEAR(game.seat.aimAngle, 50, 10);
    const float swept = game.seat.aimAngle;
    game.Frames(30);
    const Vector2 finger = at(AimDirection(60) * 0.5f);
    for (int i = 1; i <= 10; i++)
        game.Move(finger + Vector2{0, static_cast<float>(i)});
    EXPECT_NEAR(std::fabs(game.seat.aimAngle - swept), 0.2f, 0.15f) << "a slow finger aims finely";
    const float aimed = game.seat.aimAngle;
    game.Release();
    game.Frames(30);
    EXPECT_EQ(game.seat.aimAngle, aimed);
}

TEST(SteeringTest, FromAboveAFingerThatOnlyTremblesTurnsNothing) {
    TestAiming game;
    game.Enter(game.fromAbove);
    const float aimed = game.seat.aimAngle;
    Random random(3);
    game.Press({500, 500});
    for (int i = 0; i < 60; i++)
        game.Move({500 + random.Range(-0.7f, 0.7f), 500 + random.Range(-0.7f, 0.7f)});
    EXPECT_EQ(game.seat.aimAngle, aimed);
}

struct TapMark : Component, MatchDisplay::TouchAnimation {
    std::vector<Vector3> places;
    void SetToWorldPosition(Vector3 place) override { places.push_back(place); }
};

TEST(SteeringTest, FromAboveATapIsMarkedAndADragIsNot) {
    TestAiming game;
    game.Enter(game.fromAbove);
    TapMark& mark = game.GetScene().Make("Mark").Add<TapMark>();
    game.hud.touchAnimation.Set(&mark);
    const float aimed = game.seat.aimAngle;
    game.Press({500, 500});
    game.Release();
    EXPECT_EQ(mark.places.size(), 1u);
    EXPECT_EQ(game.seat.aimAngle, aimed);
    game.Press({500, 500});
    game.Move({540, 500});
    game.Release();
    EXPECT_EQ(mark.places.size(), 1u);
}

} // namespace
