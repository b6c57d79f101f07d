#include "engine/TestGame.h"

#include <gmock/gmock.h>

namespace {

using Kind = InputEvent::Kind;
using Phase = Finger::Phase;

std::vector<std::pair<int, Phase>> Seen(const Input& input) {
    std::vector<std::pair<int, Phase>> seen;
    for (const Finger& finger : input.Fingers())
        seen.push_back({finger.id, finger.phase});
    return seen;
}

TEST(Input, AFingerIsOneTouchFromItsPressToItsRelease) {
    TestGame game;
    const Input& input = game.input;
    game.Press({100, 50});
    EXPECT_THAT(Seen(input), testing::ElementsAre(std::pair(0, Phase::Began)));
    EXPECT_TRUE(input.WasButtonPressed());
    EXPECT_FALSE(input.IsMousePresent());

    game.input.Feed({.kind = Kind::FingerMove, .position = {110, 50}});
    game.input.Feed({.kind = Kind::FingerMove, .position = {130, 40}});
    game.Frame();
    EXPECT_EQ(input.Fingers()[0].phase, Phase::Moved);
    EXPECT_EQ(input.Fingers()[0].movement, (Vector2{30, -10}));
    EXPECT_EQ(input.PointerPosition(), (Vector2{130, 40}));
    game.Frame();
    EXPECT_EQ(input.Fingers()[0].phase, Phase::Stationary);
    EXPECT_EQ(input.Fingers()[0].movement, Vector2{});

    game.Release();
    EXPECT_THAT(Seen(input), testing::ElementsAre(std::pair(0, Phase::Ended)));
    EXPECT_TRUE(input.WasButtonReleased());
    game.Frame();
    EXPECT_TRUE(input.Fingers().empty());
    EXPECT_FALSE(input.WasButtonReleased());
}

TEST(Input, TheMouseIsNoFinger) {
    TestGame game;
    Input& input = game.input;
    EXPECT_FALSE(input.IsMousePresent());
    input.Feed({.kind = Kind::MouseMove, .position = {10, 10}});
    input.Feed({.kind = Kind::Wheel, .position = {0, 2}});
    input.Feed({.kind = Kind::MouseDown});
    input.Feed({.kind = Kind::MouseMove, .position = {15, 8}});
    game.Frame();
    EXPECT_TRUE(input.IsMousePresent() && input.WasButtonPressed() && input.Fingers().empty());
    EXPECT_EQ(input.PointerPosition(), (Vector2{10, 10})); // where it was pressed
    EXPECT_EQ(input.Wheel(), (Vector2{0, 2}));
    game.Frame();
    EXPECT_TRUE(input.IsButtonHeld() && !input.WasButtonPressed());
    EXPECT_EQ(input.PointerMovement(), (Vector2{5, -2}));
    EXPECT_EQ(input.Wheel(), Vector2{});
}

TEST(Input, ATapWithinOneFrameIsSeenWhole) {
    TestGame game;
    for (int tap = 0; tap < 2; tap++) {
        game.input.Feed({.kind = Kind::FingerDown, .device = 70 + tap});
        game.input.Feed({.kind = Kind::FingerUp, .device = 70 + tap});
    }
    for (const Phase phase : {Phase::Began, Phase::Ended, Phase::Began, Phase::Ended}) {
        game.Frame();
        EXPECT_THAT(Seen(game.input), testing::ElementsAre(std::pair(0, phase)));
    }
    game.Frame();
    EXPECT_TRUE(game.input.Fingers().empty());
}

TEST(Input, SeveralFingersKeepTheirNumbers) {
    TestGame game;
    game.Press({0, 0}, 5);
    game.Press({9, 9}, 6);
    game.Release(5);
    game.Frame();
    EXPECT_THAT(Seen(game.input), testing::ElementsAre(std::pair(1, Phase::Stationary)));
    EXPECT_FALSE(game.input.IsButtonHeld());
    game.Press({1, 1}, 5);
    game.input.CancelFingers();
    game.Frame();
    EXPECT_THAT(Seen(game.input),
                testing::ElementsAre(std::pair(1, Phase::Cancelled), std::pair(0, Phase::Cancelled)));
}

TEST(Input, KeysAndTyping) {
    TestGame game;
    game.input.Feed({.kind = Kind::KeyDown, .code = Key::Escape});
    game.input.Feed({.kind = Kind::Text, .text = "Zoë"});
    game.input.Feed({.kind = Kind::KeyRepeat, .code = Key::Backspace});
    game.Frame();
    EXPECT_TRUE(game.input.WasKeyPressed(Key::Escape));
    EXPECT_FALSE(game.input.WasKeyPressed(Key::Backspace));
    EXPECT_EQ(game.input.Typed(), "Zoë\b");
    game.Frame();
    EXPECT_FALSE(game.input.WasKeyPressed(Key::Escape));
    EXPECT_EQ(game.input.Typed(), "");
}

} // namespace
