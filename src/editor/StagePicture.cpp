/*
 * Draws a stage from above, pixel by pixel, into an image. StagePicture gives the Canvas the
 * table's shape and calls it in order: table and pockets, props, cue ball, other balls, and
 * Finished at the end. What is painted later covers what is there, so this order decides what lies
 * on top. Places are in metres from the middle of the table, with z as the second axis, and are
 * turned into pixels only inside Canvas.
 */
#include "editor/StagePicture.h"

#include "base/MathEx.h"
#include "base/Quaternion.h"
#include "editor/FreePlace.h"
#include "play/stages/PoolChallenges.h"
#include "table/LevelPropsDB.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr Color wood{0.42f, 0.23f, 0.13f, 1}, hole{0.03f, 0.02f, 0.02f, 1}, ivory{0.96f, 0.93f, 0.86f, 1};

Color ColorOf(PoolBallType type) {
    constexpr Color byNumber[] = {{0.97f, 0.74f, 0.16f, 1}, {0.16f, 0.41f, 0.79f, 1},
                                  {0.85f, 0.2f, 0.15f, 1},  {0.47f, 0.24f, 0.68f, 1},
                                  {0.94f, 0.47f, 0.15f, 1}, {0.14f, 0.48f, 0.28f, 1},
                                  {0.55f, 0.14f, 0.16f, 1}, {0.1f, 0.1f, 0.12f, 1}};
    // The colours repeat after eight: 9 gives index 0, the colour of 1, and 15 gives index 6, the
    // colour of 7.
    if (IsPoolType(type)) return byNumber[(GetBallNumber(type) - 1) % 8];
    switch (type) {
    case PoolBallType::RedBall:
        return {0.79f, 0.19f, 0.14f, 1};
    case PoolBallType::YellowBall:
        return {0.95f, 0.79f, 0.2f, 1};
    case PoolBallType::GreenBall:
        return {0.1f, 0.5f, 0.3f, 1};
    case PoolBallType::BrownBall:
        return {0.47f, 0.27f, 0.13f, 1};
    case PoolBallType::BlueBall:
        return {0.15f, 0.38f, 0.78f, 1};
    case PoolBallType::PinkBall:
        return {0.93f, 0.54f, 0.62f, 1};
    case PoolBallType::BlackBall:
        return {0.1f, 0.1f, 0.12f, 1};
    case PoolBallType::DontTouchType:
        return {0.5f, 0.5f, 0.5f, 1};
    default:
        return ivory;
    }
}

// The table from above, in colours that are still light.
class Canvas {
public:
    // Members are set up in the order they are declared, and each step needs the one before:
    // outside from edge, pixel from outside, the image's height from pixel, colors from the image.
    // Wood of 3 by 1.6 metres at a width of 300 gives pixels of 0.01 and a height of 160.
    Canvas(const TableShape& table, Color cloth, int width)
        : table(table), edge(table.half + Vector2{1, 1} * table.cushionDepth),
          outside(edge + Vector2{1, 1} * table.railWidth), cloth(cloth),
          pixel(2 * outside.x / static_cast<float>(width)),
          image(width, static_cast<int>(std::lround(2 * outside.y / pixel))), colors(image.pixels.size()) {}

    void PaintTable();
    // The band lies across its middle.
    void PaintDisc(Vector2 middle, float radius, Color color, Color band);
    void PaintBox(Vector2 middle, Vector2 half, float degrees, Color color);
    void PaintBall(const BallSetting& ball);
    Image Finished();

private:
    // The half takes the middle of the pixel. With pixels of 0.01 and outside.x of 1.5, column 0
    // lies at -1.495.
    Vector2 PlaceOf(int x, int y) const {
        return {(static_cast<float>(x) + 0.5f) * pixel - outside.x,
                (static_cast<float>(y) + 0.5f) * pixel - outside.y};
    }
    // Does not check its range; the loops that call it stay within the image.
    Color& At(int x, int y) { return colors[static_cast<size_t>(y * image.width + x)]; }

    // Only a reference, so the shape must outlive the canvas.
    const TableShape& table;
    const Vector2 edge, outside; // of the cushions and of the wood
    const Color cloth;
    const float pixel; // in metres
    Image image;
    std::vector<Color> colors;
};

void Canvas::PaintTable() {
    for (int y = 0; y < image.height; y++)
        for (int x = 0; x < image.width; x++) {
            const Vector2 place = PlaceOf(x, y);
            const Vector2 away{std::abs(place.x), std::abs(place.y)};
            // 1.25 in the middle of the table and 0.75 at the middle of a cushion. In a corner it
            // would be about 0.54, which the max below raises to 0.6.
            const float light =
                1.25f - 0.5f * Vector2{place.x / table.half.x, place.y / table.half.y}.Magnitude();
            // Asked from the outside in: beyond the cushions is wood, beyond the cloth a darker
            // cushion, and the rest is cloth.
            At(x, y) = away.x > edge.x || away.y > edge.y               ? wood
                       : away.x > table.half.x || away.y > table.half.y ? cloth * 0.6f
                                                                        : cloth * std::max(0.6f, light);
        }
    // Comes after the field, since the holes reach over cloth, cushion and wood.
    for (const float x : {-1.0f, 0.0f, 1.0f})
        for (const float z : {-1.0f, 1.0f}) {
            const TableShape::Pocket& pocket = x == 0 ? table.side : table.corner;
            PaintDisc({x * (table.half.x + pocket.outside), z * (table.half.y + pocket.outside)},
                      pocket.radius, hole, hole);
        }
}

void Canvas::PaintDisc(Vector2 middle, float radius, Color color, Color band) {
    // The first column or row worth looking at, one early as a margin. With pixels of 0.01,
    // outside 1.5 and a radius of 0.034 in the middle, it is 145 and the loop runs to 155, while
    // the disc spans about 146.6 to 153.4.
    const auto first = [&](float at, float from) {
        return static_cast<int>((at - radius + from) / pixel) - 1;
    };
    const int reach = static_cast<int>(2 * radius / pixel) + 4;
    const int left = first(middle.x, outside.x), bottom = first(middle.y, outside.y);
    // Cut to the image, so a disc partly outside is painted as far as it shows.
    for (int y = std::max(0, bottom); y < std::min(image.height, bottom + reach + 1); y++)
        for (int x = std::max(0, left); x < std::min(image.width, left + reach + 1); x++) {
            const Vector2 way = PlaceOf(x, y) - middle;
            // How much of the pixel the disc covers: 1 from half a pixel inside the rim, 0.5 on
            // it, 0 from half a pixel outside. Blending by it smooths the edge.
            const float cover = Clamp01((radius - way.Magnitude()) / pixel + 0.5f);
            At(x, y) = Lerp(At(x, y), std::abs(way.y) < radius / 2 ? band : color, cover);
        }
}

void Canvas::PaintBox(Vector2 middle, Vector2 half, float degrees, Color color) {
    // Each pixel's way from the middle is turned into the axes of the box and compared with its
    // half size there. At 90 degrees half.x is therefore measured along z. A pixel is either in or
    // out, so the edges are not smoothed as those of a disc are.
    const float cosine = std::cos(degrees * degreesToRadians), sine = std::sin(degrees * degreesToRadians);
    for (int y = 0; y < image.height; y++)
        for (int x = 0; x < image.width; x++)
            if (const Vector2 way = PlaceOf(x, y) - middle;
                std::abs(way.x * cosine - way.y * sine) < half.x &&
                std::abs(way.x * sine + way.y * cosine) < half.y)
                At(x, y) = color;
}

void Canvas::PaintBall(const BallSetting& ball) {
    const float radius = table.ballRadius * 1.3f; // the picture is small
    const Vector2 middle{ball.position.x, ball.position.z};
    const Color color = ColorOf(ball.type);
    // The shadow, a little towards positive x and negative z. It has to be painted before the
    // ball, which then leaves only its rim to be seen.
    PaintDisc(middle + Vector2{0.2f, -0.25f} * radius, radius, cloth * 0.35f, cloth * 0.35f);
    // A stripe is an ivory disc with a coloured band. For the others band and disc have the same
    // colour, so no band shows.
    PaintDisc(middle, radius, IsStripe(ball.type) ? ivory : color, color);
}

Image Canvas::Finished() {
    // Alpha is set to 1 whatever the shading and blending made of it, so the picture is opaque.
    std::ranges::transform(colors, image.pixels.begin(),
                           [](Color color) { return color.WithAlpha(1).ToBytes(); });
    // Moves the image out of the canvas, so this can be called once only, after all painting.
    return std::move(image);
}

} // namespace

Image StagePicture(const Challenge& position, Color cloth, int width) {
    const TableShape table = TableOf(position);
    Canvas canvas(table, cloth, width);
    canvas.PaintTable();
    for (const LevelItemDescription& prop : position.props) {
        const auto* item = LevelPropsDB::instance()->GetItem(prop.name);
        if (!item) continue;
        const Vector2 middle{prop.position.x, prop.position.z};
        // The prop's scale along z stretches extents.y, because the second axis of the picture is
        // the table's z.
        const Vector2 half{item->extents.x * std::abs(prop.scale.x),
                           item->extents.y * std::abs(prop.scale.z)};
        if (item->isRound())
            canvas.PaintDisc(middle, half.x, ivory, ivory);
        else
            canvas.PaintBox(middle, half, prop.rotation.y, wood * 1.6f);
    }
    if (position.cueBall) canvas.PaintBall(*position.cueBall);
    for (const BallSetting& ball : position.balls)
        canvas.PaintBall(ball);
    return canvas.Finished();
}
