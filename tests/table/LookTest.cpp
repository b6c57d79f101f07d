/*
 * Renders three saved scenes offscreen and compares each with its stored picture, allowing for
 * small differences. On a mismatch, or when the stored picture can't be read, the new one is
 * written to the temporary directory and the test fails with its path.
 */
#include "engine/TestGame.h"
#include "engine/data/SceneTemplate.h"
#include "engine/platform/Window.h"
#include "engine/render/RenderTexture.h"
#include "engine/render/Renderer.h"

#include <gtest/gtest.h>

namespace {

// Drivers differ by a step or two; a missing ball or shadow changes more.
bool AreAlike(const Image& a, const Image& b) {
    // Also keeps the loop below from reading past the end of b.
    if (a.width != b.width || a.height != b.height) return false;
    double sum = 0;
    int clear = 0;
    for (size_t i = 0; i < a.pixels.size(); i++) {
        const Color32 x = a.pixels[i], y = b.pixels[i];
        const int difference = std::abs(x.r - y.r) + std::abs(x.g - y.g) + std::abs(x.b - y.b);
        sum += difference;
        clear += difference > 90;
    }
    // At 320 by 180 the sum must stay below 172800. The second limit catches a small thing that is
    // lost, which the average over the whole picture would hide.
    return sum < 3.0 * static_cast<double>(a.pixels.size()) && clear < 20;
}

// A change of the look on purpose replaces tests/table/pictures/ by what the failed test has drawn.
TEST(LookTest, TablesLookAsTheyDid) {
    for (const std::string name : {"Table", "TablePocket", "Snooker"}) {
        SCOPED_TRACE(name);
        const auto window = Window::Open(Window::Kind::Offscreen, "test", 320, 180);
        if (!window) GTEST_SKIP() << "no OpenGL here";
        TestGame game;
        Renderer renderer(game.app);
        ASSERT_TRUE(Scenes::Load("pictures/" + name));
        game.Frame();
        const Image drawn = renderer.Picture().Read();
        const auto file = Files::Read("tests/table/pictures/" + name + ".png");
        const auto known = Image::Decode(file.value_or(Bytes{}));
        if (known && AreAlike(drawn, *known)) continue;
        const Files::Path now = std::filesystem::temp_directory_path() / (name + ".png");
        Files::WriteAtomically(now, drawn.EncodePng());
        ADD_FAILURE() << "it differs; now it looks like " << now;
    }
}

} // namespace
