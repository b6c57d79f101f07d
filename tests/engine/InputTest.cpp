#include "engine/TestGame.h"
#include "engine/input/InputRecording.h"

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
    game.input.CancelPresses();
    game.Frame();
    EXPECT_THAT(Seen(game.input),
                testing::ElementsAre(std::pair(1, Phase::Cancelled), std::pair(0, Phase::Cancelled)));
    game.input.Feed({.kind = Kind::FingerDown, .device = 7});
    game.input.CancelPresses(); // before any frame has seen it
    game.Frames(3);
    EXPECT_THAT(Seen(game.input), testing::IsEmpty());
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

// Writes down what a component of the game can see.
class Witness : public Component {
public:
    std::string log;
    void OnFrame(float seconds) override {
        const Input& input = Input::Current();
        log += std::to_string(seconds) + input.Typed();
        for (const Finger& f : input.Fingers())
            log += ' ' + std::to_string(f.id) + ':' + std::to_string(static_cast<int>(f.phase)) + '@' +
                   std::to_string(f.position.x) + ',' + std::to_string(f.movement.y);
        log += std::to_string(input.IsButtonHeld()) + std::to_string(input.Wheel().y) + '\n';
    }
};

TEST(InputRecording, PlayedBackTheGameSeesTheSame) {
    TestFolder folder;
    const Files::Path path = folder.path / "run.txt";
    std::string seen;
    {
        TestGame game;
        InputRecording recording({1280, 720});
        game.app.AddPart(recording);
        const Witness& witness = game.GetScene().Make("witness").Add<Witness>();
        game.Drag({100.25f, 50}, {700, 333}, 3);
        game.Frame(0.25);
        game.input.Feed({.kind = Kind::Text, .text = " a b "});
        game.input.Feed({.kind = Kind::Wheel, .position = {0, -1}});
        game.input.Feed({.kind = Kind::MouseDown});
        game.Press({640, 360}, 4);
        seen = witness.log;
        ASSERT_TRUE(recording.Save(path));
    }
    const auto loaded = InputRecording::Load(path);
    ASSERT_TRUE(loaded);
    TestGame game;
    const Witness& witness = game.GetScene().Make("witness").Add<Witness>();
    loaded->Play(game.app, game.input, {1280, 720});
    EXPECT_EQ(witness.log, seen);

    game.Release(4);
    loaded->Play(game.app, game.input, {3000, 1440});
    EXPECT_EQ(game.input.Fingers()[0].position, (Vector2{1500, 720}));
}

TEST(InputRecording, AFileThatIsWrongSaysWhere) {
    TestFolder folder;
    const Files::Path path = folder.path / "bad.txt";
    for (const char* text :
         {"picture 1280 720\nframe 0.1\ndown 0 nan 4\n", "picture 1280 720\nframe 0\npress 7\n",
          "picture 1280 720\nframe 0\nshake 1\n"}) {
        std::string error;
        ASSERT_TRUE(Files::WriteTextAtomically(path, text));
        EXPECT_FALSE(InputRecording::Load(path, &error));
        EXPECT_THAT(error, testing::HasSubstr("bad.txt:3:"));
    }
}

} // namespace
