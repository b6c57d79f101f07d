/*
 * Compares the corners that UISprite builds for each of its types with numbers worked out by hand.
 * Make prepares a sprite from the small atlas, and Corners and Vertices run a frame before they
 * read its geometry, because changes to a sprite reach the geometry there. Positions count from
 * the sprite's lower left corner, and picture coordinates are turned back into pixels of the 200 x
 * 100 texture. The later tests deal with the cost of slow changes, with smallest sizes and with
 * cropping.
 */
#include "engine/TestInterface.h"
#include "engine/render/Texture.h"
#include "ui/widgets/UISprite.h"

#include <gtest/gtest.h>

namespace {

// An atlas of 200 x 100 pixels with one sprite of each kind.
class SpriteTest : public testing::Test {
protected:
    SpriteTest() {
        atlas.SetTexture(std::make_shared<Texture>(Image(200, 100)), false);
        // Places in the atlas count from the top, while the coordinates in the tests count from
        // the bottom: the first 20 rows here are 80 to 100 there.
        atlas.Add({"padded", 0, 0, 20, 20, {}, {2, 3, 0, 0}});
        atlas.Add({"bar", 0, 0, 100, 40, {10, 12, 5, 5}, {}});
        atlas.Add({"tile", 100, 0, 40, 40, {}, {}});
        atlas.Add({"odd", 0, 50, 31, 20, {5, 6, 0, 0}, {}});
    }
    UISprite& Make(const char* name, UISprite::Type type, int width, int height) {
        UISprite& sprite = game.Make<UISprite>(width, height);
        sprite.SetAtlas(&atlas);
        sprite.SetSpriteName(name);
        sprite.SetType(type);
        sprite.SetPivot(Widget::Pivot::BottomLeft);
        sprite.SetSize(width, height);
        // With the pivot at the lower left and the position at zero, the corners can be read as
        // distances from that corner.
        sprite.GetTransform().SetLocalPosition({});
        return sprite;
    }
    // "x y u v" of each corner, with the coordinates in pixels of the texture from its lower left corner.
    std::string Corners(UISprite& sprite, size_t first = 0, size_t count = 4) {
        game.Frame();
        const Geometry& shape = sprite.GetGeometry();
        std::string text;
        // Four corners make one rectangle, so the rectangle n begins at 4 * n. A shape that ends
        // early gives a shorter text and no failure here.
        for (size_t i = first; i < first + count && i < shape.positions.size(); i++) {
            const float numbers[] = {shape.positions[i].x, shape.positions[i].y, shape.uvs[i].x * 200,
                                     shape.uvs[i].y * 100};
            for (const float number : numbers)
                text += std::to_string(std::lround(number)) + " ";
            text += "| ";
        }
        return text;
    }
    size_t Vertices(UISprite& sprite) {
        game.Frame();
        return sprite.GetGeometry().positions.size();
    }

    TestInterface game;
    Atlas atlas;
    using Type = UISprite::Type;
    using Fill = UISprite::FillDirection;
};

TEST_F(SpriteTest, PaddingIsStretchedWithTheWidget) {
    // With its padding the sprite is 25 wide, so a width of 100 enlarges it four times. The 2 on
    // the left become 8; the right side ends at 84, which is one step of 4 more than its 3 would
    // take.
    EXPECT_EQ(Corners(Make("padded", Type::Simple, 100, 20)),
              "8 0 0 80 | 8 20 0 100 | 84 20 20 100 | 84 0 20 80 | ");
}

TEST_F(SpriteTest, EachKindHasItsNumberOfCorners) {
    UISprite& sliced = Make("bar", Type::Sliced, 100, 40);
    // Borders cut the sprite into nine rectangles, 9 * 4 = 36 corners, and without the middle one
    // 32. A sprite without borders needs one rectangle only, and an unknown name draws nothing.
    EXPECT_EQ(Vertices(sliced), 36u);
    sliced.SetFillCenter(false);
    EXPECT_EQ(Vertices(sliced), 32u);
    EXPECT_EQ(Vertices(Make("bar", Type::Circle, 100, 40)), 96u);
    EXPECT_EQ(Vertices(Make("tile", Type::Sliced, 100, 40)), 4u);
    EXPECT_EQ(Vertices(Make("nothing", Type::Simple, 100, 40)), 0u);
    UISprite& tiled = Make("tile", Type::Tiled, 100, 30);
    // Tiles of 40 fill a width of 100 with two whole ones and a half. The third runs from 80 to
    // 100 and shows 20 of its 40 columns; a height of 30 leaves out the top 10 rows.
    EXPECT_EQ(Corners(tiled, 8), "80 0 100 60 | 80 30 100 90 | 100 30 120 90 | 100 0 120 60 | ");
    EXPECT_EQ(Vertices(tiled), 12u);
    tiled.SetUVType(UISprite::UVType::SwapXY); // mirrored tiles come to an end too
    EXPECT_EQ(Vertices(tiled), 12u);
    tiled.SetSpriteSizeChange({20, 20}); // and so do those of no size
    EXPECT_EQ(Vertices(tiled), 0u);
}

TEST_F(SpriteTest, BarsAndClocksShowAPart) {
    UISprite& bar = Make("bar", Type::Filled, 200, 40);
    bar.SetFillDirection(Fill::HorizontalSlicedFull);
    bar.SetFillAmount(0.02f);
    // 0.02 of 200 is 4 pixels, less than the left border of 10. The border is cut and not
    // squeezed, and the other two columns disappear, which leaves three rectangles.
    EXPECT_EQ(Corners(bar, 0, 12),
              "0 0 0 60 | 0 5 0 65 | 4 5 4 65 | 4 0 4 60 | 0 5 0 65 | 0 35 0 95 | 4 35 4 95 | "
              "4 5 4 65 | 0 35 0 95 | 0 40 0 100 | 4 40 4 100 | 4 35 4 95 | ");
    EXPECT_EQ(Vertices(bar), 12u);
    bar.SetFillDirection(Fill::HorizontalSliced);
    bar.SetFillAmount(-1);
    // An amount below zero counts as none, yet the ends of 10 and 12 stay, so the bar is 22 wide.
    // The seventh rectangle, at corner 24, is the lower right one.
    EXPECT_EQ(Corners(bar, 24), "10 0 88 60 | 10 5 88 65 | 22 5 100 65 | 22 0 100 60 | "); // both ends whole
    bar.SetFillDirection(Fill::Horizontal);
    bar.SetFillAmount(0.0005f);
    EXPECT_EQ(Vertices(bar), 0u);
    bar.SetFillAmount(0.25f);
    EXPECT_EQ(Corners(bar), "0 0 0 60 | 0 40 0 100 | 50 40 25 100 | 50 0 25 60 | ");
    bar.SetInvert(true);
    // Inverted, the bar keeps the right quarter, of the widget and of the picture alike.
    EXPECT_EQ(Corners(bar), "150 0 75 60 | 150 40 75 100 | 200 40 100 100 | 200 0 100 60 | ");

    UISprite& clock = Make("tile", Type::Filled, 80, 80);
    clock.SetFillAmount(0.5f);
    // The clock is built from quarters. Half of it is the two on the left, each a rectangle of its
    // own.
    EXPECT_EQ(Corners(clock, 0, 8), "0 0 100 60 | 0 40 100 80 | 40 40 120 80 | 40 0 120 60 | "
                                    "0 40 100 80 | 0 80 100 100 | 40 80 120 100 | 40 40 120 80 | ");
    EXPECT_EQ(Vertices(clock), 8u);
    clock.SetFillAmount(0.125f); // half of one quarter
    EXPECT_EQ(Vertices(clock), 4u);
}

TEST_F(SpriteTest, ABarThatFillsForHoursStandsStillForMostFrames) {
    UISprite& bar = Make("bar", Type::Filled, 200, 40);
    bar.SetFillDirection(Fill::Horizontal);
    bar.SetFillAmount(0.25f);
    game.Frame();
    const Panel& panel = *bar.GetAbove<Panel>();
    // Taken after a first frame, so that building the bar is not counted.
    const int fills = panel.Fills();
    for (int i = 0; i < 1000; i++) {
        // The steps add up to 0.001, a fifth of a pixel on this bar. Each builds on the amount
        // read back, so FillAmount must keep even a change too small to draw, or the bar would
        // never move on.
        bar.SetFillAmount(bar.FillAmount() + 1e-6f);
        game.Frame();
    }
    EXPECT_LE(panel.Fills(), fills + 5);
    EXPECT_GE(panel.Fills(), fills + 4);
}

TEST_F(SpriteTest, SlicedSpritesKeepRoomForTheirEnds) {
    UISprite& sprite = Make("odd", Type::Sliced, 1, 20);
    // The ends need 5 + 6 = 11, and the width is brought up to the even number 12. In the same way
    // 31 becomes 32 below, while 20 is even and stays.
    EXPECT_EQ(sprite.Width(), 12);
    UISprite& plain = Make("odd", Type::Simple, 1, 1);
    plain.MakePixelPerfect();
    EXPECT_EQ(plain.Width(), 32);
    EXPECT_EQ(plain.Height(), 20);
}

TEST_F(SpriteTest, AWindowCropsPictureAndCoordinates) {
    UISprite& sprite = Make("tile", Type::Simple, 80, 80);
    Plain& window = game.Make(80, 80, {40, 40, 0});
    window.SetPivot(Widget::Pivot::BottomLeft);
    window.GetTransform().SetLocalPosition({40, 0, 0});
    sprite.windowWidget = &window;
    // The window covers 40 to 120, the sprite 0 to 80, so 40 to 80 is left. The picture is cropped
    // to its right half, 120 to 140, and is not squeezed into the smaller space.
    EXPECT_EQ(Corners(sprite), "40 0 120 60 | 40 80 120 100 | 80 80 140 100 | 80 0 140 60 | ");
}

} // namespace
