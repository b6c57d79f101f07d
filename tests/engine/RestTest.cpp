#include "engine/TestInterface.h"
#include "engine/platform/Window.h"
#include "engine/render/Camera.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/Renderer.h"
#include "engine/widgets/Ornament.h"

#include <gtest/gtest.h>

namespace {

struct Beating : Component, Ornament {};

// Who only looks at a page where nothing moves spares the battery.
TEST(RestTest, FewerPicturesAreAskedForWhileNothingHappens) {
    const auto window = Window::Open(Window::Kind::Offscreen, "test", 64, 36);
    if (!window) GTEST_SKIP() << "no OpenGL here";
    TestInterface game;
    Renderer renderer(game.app);
    game.app.restingFrameRate = 18;
    Camera& camera = game.GetScene().Make("Camera").Add<Camera>();
    Plain &badge = game.Make(30, 30), &card = game.Make(200, 300);
    badge.Owner().Add<Beating>();
    card.GetTransform().SetPosition({300, 0, 0});

    int frame = 0;
    const auto grow = [&](Plain& widget) {
        widget.GetTransform().SetLocalScale(Vector3{1, 1, 1} * (1 + 0.05f * static_cast<float>(frame)));
    };
    const struct {
        const char* what;
        std::function<void()> change;
        int rate;
    } cases[] = {
        {"nothing", [] {}, 18},
        {"a card that comes in", [&] { grow(card); }, 60},
        {"a card that fades", [&] { card.SetAlpha(1 - 0.01f * static_cast<float>(frame)); }, 60},
        {"a badge that beats for ever", [&] { grow(badge); }, 18},
        {"a view that turns", [&] { camera.GetTransform().LookAt({1, 0, 1.0f * frame}); }, 60},
    };
    for (const auto& each : cases) {
        for (frame = 0; frame < 20; frame++) {
            each.change();
            game.Frame();
        }
        EXPECT_EQ(game.app.FrameRate(), each.rate) << each.what;
        game.Frames(10);
    }

    game.input.Feed({.kind = InputEvent::Kind::MouseMove, .position = {10, 10}});
    game.Frame();
    EXPECT_EQ(game.app.FrameRate(), 60);
    game.Frames(9, 0.5);
    EXPECT_EQ(game.app.FrameRate(), 60);
    game.Frame(0.6);
    EXPECT_EQ(game.app.FrameRate(), 18);
}

} // namespace
