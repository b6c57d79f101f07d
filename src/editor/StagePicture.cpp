#include "editor/StagePicture.h"

#include "base/MathEx.h"
#include "editor/FreePlace.h"
#include "play/PoolChallenges.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr Color wood{0.42f, 0.23f, 0.13f, 1}, hole{0.03f, 0.02f, 0.02f, 1}, ivory{0.96f, 0.93f, 0.86f, 1};

Color ColorOf(PoolBallType type) {
    constexpr Color byNumber[] = {{0.97f, 0.74f, 0.16f, 1}, {0.16f, 0.41f, 0.79f, 1},
                                  {0.85f, 0.2f, 0.15f, 1},  {0.47f, 0.24f, 0.68f, 1},
                                  {0.94f, 0.47f, 0.15f, 1}, {0.14f, 0.48f, 0.28f, 1},
                                  {0.55f, 0.14f, 0.16f, 1}, {0.1f, 0.1f, 0.12f, 1}};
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

} // namespace

Image StagePicture(const Challenge& position, Color cloth, int width) {
    const TableShape table = TableOf(position);
    const Vector2 edge = table.half + Vector2{1, 1} * table.cushionDepth;
    const Vector2 outside = edge + Vector2{1, 1} * table.railWidth;
    const float pixel = 2 * outside.x / static_cast<float>(width); // in metres
    Image image(width, static_cast<int>(std::lround(2 * outside.y / pixel)));
    std::vector<Color> colors(image.pixels.size());
    const auto placeOf = [&](int x, int y) {
        return Vector2{(static_cast<float>(x) + 0.5f) * pixel - outside.x,
                       (static_cast<float>(y) + 0.5f) * pixel - outside.y};
    };
    const auto colorAt = [&](int x, int y) -> Color& { return colors[static_cast<size_t>(y * width + x)]; };
    for (int y = 0; y < image.height; y++)
        for (int x = 0; x < width; x++) {
            const Vector2 place = placeOf(x, y);
            const Vector2 away{std::abs(place.x), std::abs(place.y)};
            const float light =
                1.25f - 0.5f * Vector2{place.x / table.half.x, place.y / table.half.y}.Magnitude();
            colorAt(x, y) = away.x > edge.x || away.y > edge.y               ? wood
                            : away.x > table.half.x || away.y > table.half.y ? cloth * 0.6f
                                                                             : cloth * std::max(0.6f, light);
        }

    const auto paintDisc = [&](Vector2 middle, float radius, Color color, Color band) {
        const auto first = [&](float at, float from) {
            return static_cast<int>((at - radius + from) / pixel) - 1;
        };
        const int reach = static_cast<int>(2 * radius / pixel) + 4;
        for (int y = std::max(0, first(middle.y, outside.y)); y < image.height; y++) {
            if (y > first(middle.y, outside.y) + reach) break;
            for (int x = std::max(0, first(middle.x, outside.x)); x < width; x++) {
                if (x > first(middle.x, outside.x) + reach) break;
                const Vector2 way = placeOf(x, y) - middle;
                const float cover = Clamp01((radius - way.Magnitude()) / pixel + 0.5f);
                const Color shown = std::abs(way.y) < radius / 2 ? band : color;
                colorAt(x, y) = Lerp(colorAt(x, y), shown, cover);
            }
        }
    };
    for (const float x : {-1.0f, 0.0f, 1.0f})
        for (const float z : {-1.0f, 1.0f}) {
            const TableShape::Pocket& pocket = x == 0 ? table.side : table.corner;
            paintDisc({x * (table.half.x + pocket.outside), z * (table.half.y + pocket.outside)},
                      pocket.radius, hole, hole);
        }
    for (const LevelItemDescription& prop : position.props) {
        const Footprint size = Footprint::OfProp(prop.name);
        const Vector2 middle{prop.position.x, prop.position.z};
        if (size.radius > 0) paintDisc(middle, size.radius, ivory, ivory);
        for (int y = 0; size.radius == 0 && y < image.height; y++)
            for (int x = 0; x < width; x++)
                if (const Vector2 way = placeOf(x, y) - middle;
                    std::abs(way.x) < size.half.x && std::abs(way.y) < size.half.y)
                    colorAt(x, y) = wood * 1.6f;
    }
    const float radius = table.ballRadius * 1.3f; // the picture is small
    const auto paintBall = [&](const BallSetting& ball) {
        const Vector2 middle{ball.position.x, ball.position.z};
        const Color color = ColorOf(ball.type);
        paintDisc(middle + Vector2{0.2f, -0.25f} * radius, radius, cloth * 0.35f, cloth * 0.35f);
        paintDisc(middle, radius, IsStripe(ball.type) ? ivory : color, color);
    };
    if (position.cueBall) paintBall(*position.cueBall);
    std::ranges::for_each(position.balls, paintBall);

    std::ranges::transform(colors, image.pixels.begin(),
                           [](Color color) { return color.WithAlpha(1).ToBytes(); });
    return image;
}
