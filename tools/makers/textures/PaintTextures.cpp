// paint_textures FOLDER FONT
// Paints the pictures that the 3D scene is dressed with: cloth, wood, the walls of the room, the balls, and
// the shade of cushions and pockets on the beds.

#include "base/Files.h"
#include "base/MathEx.h"
#include "engine/render/Image.h"
#include "table/model/TableMesh.h"

#include <ft2build.h>
#include FT_FREETYPE_H

#include <array>
#include <cstdio>
#include <functional>
#include <numbers>

namespace {

constexpr float pi = std::numbers::pi_v<float>;

struct Rgb {
    float r, g, b;
    Rgb operator*(float s) const { return {r * s, g * s, b * s}; }
    Rgb operator+(Rgb o) const { return {r + o.r, g + o.g, b + o.b}; }
};
Rgb Mix(Rgb a, Rgb b, float t) { return a * (1 - t) + b * t; }

float SmoothStep(float from, float to, float v) {
    const float t = InverseLerp(from, to, v);
    return t * t * (3 - 2 * t);
}

// A picture from a function of x and y in 0..1. Its colours are light; the file holds what a display shows.
Image Paint(int width, int height, const std::function<Rgb(float, float)>& at) {
    Image image(width, height);
    const auto shown = [](float light) {
        return static_cast<uint8_t>(std::lround(std::sqrt(Clamp01(light)) * 255));
    };
    for (int y = 0; y < height; y++)
        for (int x = 0; x < width; x++) {
            const Rgb c = at((static_cast<float>(x) + 0.5f) / static_cast<float>(width),
                             (static_cast<float>(y) + 0.5f) / static_cast<float>(height));
            image.At(x, y) = {shown(c.r), shown(c.g), shown(c.b), 255};
        }
    return image;
}

float Hash(int x, int y, int seed) {
    uint32_t h = static_cast<uint32_t>(x) * 374761393u + static_cast<uint32_t>(y) * 668265263u +
                 static_cast<uint32_t>(seed) * 2246822519u;
    h = (h ^ (h >> 13)) * 1274126177u;
    return static_cast<float>((h ^ (h >> 16)) & 0xffff) / 65535;
}

// Smooth noise of so many cells each way, which goes on without a seam at the edges.
float Noise(float u, float v, int across, int up, int seed) {
    const float x = u * static_cast<float>(across), y = v * static_cast<float>(up);
    const int ix = MathEx::FloorToInt(x), iy = MathEx::FloorToInt(y);
    const float fx = SmoothStep(0, 1, x - static_cast<float>(ix)),
                fy = SmoothStep(0, 1, y - static_cast<float>(iy));
    const auto cell = [&](int dx, int dy) { return Hash((ix + dx) % across, (iy + dy) % up, seed); };
    return Lerp(Lerp(cell(0, 0), cell(1, 0), fx), Lerp(cell(0, 1), cell(1, 1), fx), fy);
}

Image Cloth() {
    Image image(512, 512);
    for (int y = 0; y < 512; y++)
        for (int x = 0; x < 512; x++) {
            const float u = static_cast<float>(x) / 512, v = static_cast<float>(y) / 512;
            const float threads = 0.5f * Noise(u, v, 341, 85, 1) + 0.5f * Noise(u, v, 102, 341, 2);
            float wear = 0, weight = 0.5f;
            for (int octave = 0, cells = 4; octave < 5; octave++, cells *= 2, weight /= 2)
                wear += weight * Noise(u, v, cells, cells, 3 + octave);
            const auto part = [](float f) { return static_cast<uint8_t>(std::lround(Clamp01(f) * 255)); };
            image.At(x, y) = {part(threads), part(wear), 0, 255};
        }
    return image;
}

// Pale woods show half the contrast, or they look like a tiger.
Rgb Grain(float u, float v, Rgb dark, Rgb light, float contrast) {
    const float waves = 0.60f * Noise(u, v, 3, 6, 11) + 0.25f * Noise(u, v, 8, 20, 12);
    const float rings = 0.5f + 0.5f * std::sin((v * 9 + waves * 1.9f) * 2 * pi);
    const float fibres = 0.6f * Noise(u, v, 24, 256, 13) + 0.4f * Noise(u, v, 90, 512, 14);
    return Mix(dark, light, std::pow(rings, 1.6f)) * (0.97f + 0.70f * contrast * (fibres - 0.5f));
}
Rgb Wood(float u, float v) { return Grain(u, v, {0.105f, 0.029f, 0.013f}, {0.23f, 0.072f, 0.027f}, 1); }
Rgb PaleWood(float u, float v) { return Grain(u, v, {0.30f, 0.235f, 0.16f}, {0.47f, 0.375f, 0.26f}, 0.5f); }

// A light out of focus: a disc, slightly brighter at its edge, in a faint glow. Lengths are in metres.
struct Glow {
    float x, y, radius;
    Rgb color;
};

// Whoever plays looks down at the table and sees the room from the floor to little more than a metre: lamps
// on small tables there, the lights of the bar and the walls above.
std::vector<Glow> RoomLights(float round) {
    std::vector<Glow> lights;
    const Rgb amber{1.0f, 0.45f, 0.12f}, warm{1.0f, 0.75f, 0.45f}, cool{0.2f, 0.45f, 1.0f};
    const auto addRow = [&](int count, float low, float high, int seed) {
        for (int i = 0; i < count; i++) {
            const float a = Hash(i, 1, seed), b = Hash(i, 2, seed), c = Hash(i, 3, seed);
            const Rgb color = Mix(amber, c > 0.65f ? cool : warm, a);
            lights.push_back({(static_cast<float>(i) + 0.7f * b) / static_cast<float>(count) * round,
                              Lerp(low, high, c), 0.09f + 0.09f * a, color * (0.06f + 0.16f * b)});
        }
    };
    addRow(42, 0.45f, 0.95f, 40);
    addRow(30, 1.6f, 3.4f, 43);
    for (int i = 0; i < 90; i++) { // bottles on the shelves of a bar
        const float a = Hash(i, 4, 40), b = Hash(i, 5, 40);
        const Rgb color = Mix(amber, b > 0.8f ? Rgb{0.2f, 0.7f, 0.35f} : warm, a);
        lights.push_back({round * (0.16f + 0.13f * a), 1.2f + 0.42f * static_cast<float>(i % 3),
                          0.07f + 0.05f * b, color * (0.012f + 0.04f * b * b)});
    }
    return lights;
}

Image Walls() {
    constexpr float round = 2 * pi * 9, high = 6;
    const std::vector<Glow> lights = RoomLights(round);
    return Paint(3072, 320, [&](float u, float v) {
        const float x = u * round, y = v * high;
        Rgb c = Mix({0.011f, 0.007f, 0.006f}, {0.003f, 0.003f, 0.005f}, SmoothStep(0.15f, 0.6f, v));
        c = c * (0.85f + 0.3f * Noise(u, v, 40, 3, 41));
        c = c +
            Rgb{0.010f, 0.005f, 0.003f} * SmoothStep(0.10f, 0, std::fabs(y - 1.0f)); // the panelling's edge
        for (const Glow& light : lights) {
            const float side = std::fabs(x - light.x);
            const float away = std::hypot(std::min(side, round - side), y - light.y);
            if (away > 4) continue;
            const float edge = light.radius;
            c = c + light.color * (SmoothStep(edge, edge * 0.45f, away) * (0.75f + 0.25f * away / edge) +
                                   0.07f * std::exp(-away * away * 3.0f));
        }
        return c;
    });
}

// What else there is to tell a room by, so far out of focus that shapes and colours are all. Lengths are in
// metres; each shape comes so many times, evenly round the room.
struct Shape {
    enum Kind { Box, Disc } kind;
    int times;
    float at, y, halfWidth, halfHeight, soft;
    Rgb color;
};
struct Room {
    const char* name;
    Rgb low, high; // the wall
    float folds;   // of curtains
    int lights;    // small ones
    Rgb lightColor, otherLightColor;
    float lightsFrom, lightsTo;
    std::vector<Shape> shapes;
};

const std::vector<Room> rooms = {
    {"corner-club",
     {0.034f, 0.007f, 0.006f},
     {0.010f, 0.003f, 0.004f},
     0,
     70,
     {1, 0.42f, 0.10f},
     {1, 0.10f, 0.16f},
     0.8f,
     2.4f, // bottles behind a bar, and neon in a wet window
     {{Shape::Box, 3, 6, 2.0f, 2.2f, 1.1f, 0.35f, {0.020f, 0.030f, 0.075f}},
      {Shape::Box, 3, 6, 2.3f, 1.5f, 0.10f, 0.16f, {0.50f, 0.03f, 0.12f}},
      {Shape::Box, 3, 15, 1.0f, 4.2f, 0.10f, 0.12f, {0.16f, 0.060f, 0.016f}}}},
    {"dockside",
     {0.016f, 0.034f, 0.050f},
     {0.004f, 0.010f, 0.022f},
     0,
     16,
     {1, 0.62f, 0.25f},
     {0.5f, 0.9f, 1},
     1.0f,
     2.6f, // fog over the water, masts before it
     {{Shape::Box, 1, 0, 0.9f, 60, 0.5f, 0.9f, {0.030f, 0.060f, 0.080f}},
      {Shape::Box, 9, 2, 2.6f, 0.10f, 3.2f, 0.10f, {-0.055f, -0.085f, -0.11f}},
      {Shape::Box, 9, 2.5f, 2.2f, 1.3f, 0.05f, 0.10f, {-0.030f, -0.045f, -0.06f}}}},
    {"long-table",
     {0.022f, 0.012f, 0.005f},
     {0.006f, 0.005f, 0.004f},
     0,
     12,
     {1, 0.85f, 0.55f},
     {0.3f, 0.9f, 0.4f},
     1.5f,
     1.9f, // panelled walls, a lit scoreboard, benches
     {{Shape::Box, 16, 0, 1.1f, 1.35f, 0.75f, 0.08f, {0.014f, 0.007f, 0.002f}},
      {Shape::Box, 4, 7, 2.3f, 1.6f, 0.55f, 0.10f, {0.10f, 0.082f, 0.050f}},
      {Shape::Box, 8, 3, 0.45f, 2.4f, 0.16f, 0.15f, {-0.02f, -0.012f, -0.005f}}}},
    {"velvet-room",
     {0.036f, 0.010f, 0.040f},
     {0.018f, 0.005f, 0.022f},
     0.85f,
     0,
     {},
     {},
     0,
     0, // and wall lamps
     {{Shape::Disc, 8, 3, 1.9f, 0.20f, 0.26f, 0.08f, {0.85f, 0.42f, 0.14f}},
      {Shape::Disc, 8, 3, 1.9f, 0.2f, 0.2f, 1.7f, {0.065f, 0.022f, 0.012f}}}},
    {"grand-foyer",
     {0.046f, 0.026f, 0.012f},
     {0.022f, 0.012f, 0.006f},
     0,
     110,
     {1, 0.70f, 0.32f},
     {1, 0.90f, 0.65f},
     1.7f,
     3.6f, // marble columns under a chandelier, a wine-red carpet
     {{Shape::Box, 14, 0, 2.5f, 0.38f, 3.2f, 0.14f, {0.10f, 0.076f, 0.048f}},
      {Shape::Box, 1, 0, 0.1f, 60, 0.35f, 0.2f, {0.05f, -0.01f, 0.0f}}}},
    {"clock-loft",
     {0.007f, 0.018f, 0.020f},
     {0.003f, 0.008f, 0.011f},
     0,
     9,
     {1, 0.6f, 0.25f},
     {1, 0.6f, 0.25f},
     0.7f,
     1.2f, // the moon through the faces of clocks, beams across them
     {{Shape::Disc, 5, 5, 1.9f, 1.35f, 1.35f, 0.10f, {0.16f, 0.25f, 0.27f}},
      {Shape::Disc, 5, 5, 1.9f, 1.08f, 1.08f, 0.08f, {-0.06f, -0.09f, -0.09f}},
      {Shape::Box, 5, 5, 2.3f, 0.06f, 0.50f, 0.06f, {-0.10f, -0.15f, -0.17f}},
      {Shape::Box, 5, 5.3f, 1.9f, 0.36f, 0.06f, 0.06f, {-0.10f, -0.15f, -0.17f}},
      {Shape::Box, 10, 2, 2.0f, 0.16f, 3.0f, 0.10f, {0.020f, 0.014f, 0.008f}}}},
    {"lamp-room",
     {0.010f, 0.013f, 0.032f},
     {0.005f, 0.006f, 0.018f},
     0,
     0,
     {},
     {},
     0,
     0, // round windows, snow
     {{Shape::Disc, 9, 3, 1.8f, 0.80f, 0.80f, 0.10f, {0.060f, 0.095f, 0.21f}},
      {Shape::Disc, 9, 3, 1.25f, 0.55f, 0.22f, 0.20f, {0.20f, 0.24f, 0.32f}},
      {Shape::Disc, 9, 6.1f, 1.0f, 0.22f, 0.22f, 0.07f, {0.90f, 0.42f, 0.09f}},
      {Shape::Disc, 9, 6.1f, 1.0f, 0.2f, 0.2f, 1.6f, {0.060f, 0.026f, 0.006f}}}},
};

Image Walls(const Room& room) {
    // Drawn smaller than they are, for the table hides what stands higher than a man.
    constexpr float scale = 1.7f, round = 2 * pi * 9 * scale, high = 6 * scale;
    std::vector<Glow> lights;
    for (int i = 0; i < room.lights; i++) {
        const float a = Hash(i, 1, 60), b = Hash(i, 2, 60), c = Hash(i, 3, 60);
        lights.push_back(
            {(static_cast<float>(i) + 0.8f * b) / static_cast<float>(room.lights) * round,
             Lerp(room.lightsFrom, room.lightsTo, c), 0.07f + 0.11f * a,
             Mix(room.lightColor, room.otherLightColor, b > 0.7f ? 1.0f : 0.0f) * (0.05f + 0.20f * a * b)});
    }
    const auto wall = [&](float u, float v) {
        const float x = u * round, y = v * high;
        Rgb c = Mix(room.low, room.high, SmoothStep(0.1f, 0.6f, v)) * (0.8f + 0.4f * Noise(u, v, 40, 3, 41));
        const float fold = std::sin(x * 5.5f + 2 * Noise(u, v, 60, 2, 44));
        c = c * (1 + room.folds * fold);
        for (const Shape& shape : room.shapes) {
            const float every = round / static_cast<float>(shape.times);
            const float side = std::fabs(std::remainder(x - shape.at, every)), up = std::fabs(y - shape.y);
            const float beyond =
                shape.kind == Shape::Disc
                    ? std::hypot(side, up * shape.halfWidth / shape.halfHeight) - shape.halfWidth
                    : std::max(side - shape.halfWidth, up - shape.halfHeight);
            c = c + shape.color * SmoothStep(shape.soft, -shape.soft, beyond);
        }
        for (const Glow& light : lights) {
            const float side = std::fabs(x - light.x);
            const float away = std::hypot(std::min(side, round - side), y - light.y);
            if (away < light.radius)
                c = c + light.color * SmoothStep(light.radius, light.radius * 0.45f, away);
        }
        return c;
    };
    return Paint(2048, 256, wall);
}

// A white disc that fades from its middle on.
Image Glow() {
    Image image(64, 64);
    for (int y = 0; y < 64; y++)
        for (int x = 0; x < 64; x++) {
            const float away = std::hypot(static_cast<float>(x) - 31.5f, static_cast<float>(y) - 31.5f) / 32;
            const float light = SmoothStep(1, 0, away);
            image.At(x, y) = {255, 255, 255, static_cast<uint8_t>(std::lround(light * light * 255))};
        }
    return image;
}

// Digits as a grey picture, their middle in its middle.
class Digits {
public:
    explicit Digits(const char* font) {
        if (FT_Init_FreeType(&library) || FT_New_Face(library, font, 0, &face)) {
            std::fprintf(stderr, "no font %s\n", font);
            std::exit(1);
        }
        FT_Set_Pixel_Sizes(face, 0, size);
    }
    ~Digits() { FT_Done_FreeType(library); }

    static constexpr int size = 168, side = 256;
    std::vector<uint8_t> Draw(int number) {
        std::vector<uint8_t> picture(size_t{side} * side);
        const std::string text = std::to_string(number);
        int width = 0, height = 0;
        for (const char digit : text) {
            FT_Load_Char(face, static_cast<FT_ULong>(digit), FT_LOAD_RENDER);
            width += static_cast<int>(face->glyph->advance.x >> 6);
            height = std::max(height, face->glyph->bitmap_top);
        }
        int pen = (side - width) / 2;
        for (const char digit : text) {
            FT_Load_Char(face, static_cast<FT_ULong>(digit), FT_LOAD_RENDER);
            const FT_GlyphSlot glyph = face->glyph;
            for (unsigned y = 0; y < glyph->bitmap.rows; y++)
                for (unsigned x = 0; x < glyph->bitmap.width; x++) {
                    const int px = pen + glyph->bitmap_left + static_cast<int>(x);
                    const int py = side / 2 - height / 2 + glyph->bitmap_top - 1 - static_cast<int>(y);
                    if (px >= 0 && px < side && py >= 0 && py < side)
                        picture[static_cast<size_t>(py * side + px)] =
                            glyph->bitmap.buffer[y * static_cast<unsigned>(glyph->bitmap.pitch) + x];
                }
            pen += static_cast<int>(glyph->advance.x >> 6);
        }
        if (number == 6 || number == 9) // which way up
            for (int y = side / 2 - height / 2 - 34; y < side / 2 - height / 2 - 20; y++)
                std::fill_n(picture.begin() + y * side + (side - width) / 2 + 12, width - 24, uint8_t{255});
        return picture;
    }

private:
    FT_Library library = nullptr;
    FT_Face face = nullptr;
};

// The half of a ball as "Lit/Ball" reads it. The paint is asked for each place on a ball of radius 1, seen
// from its front.
template<class Paintwork> Image HalfBall(const Paintwork& paint) {
    constexpr int side = 512;
    return Paint(side, side, [&](float u, float v) {
        const float x = u * 2 - 1, y = v * 2 - 1, scale = 2 / (1 + x * x + y * y);
        return paint(x * scale, y * scale);
    });
}

constexpr Rgb ivory{0.86f, 0.80f, 0.66f};
constexpr float disc = 0.40f, soft = 0.006f;

// A plate with a number, on its ground.
Rgb Plate(const std::vector<uint8_t>& ink, float across, float up, Rgb ground) {
    const float away = std::hypot(across, up);
    if (away > disc + soft) return ground;
    const int px = static_cast<int>((across / disc * 0.5f + 0.5f) * Digits::side);
    const int py = static_cast<int>((up / disc * 0.5f + 0.5f) * Digits::side);
    const size_t place =
        static_cast<size_t>(Clamp(py, 0, Digits::side - 1) * Digits::side + Clamp(px, 0, Digits::side - 1));
    const Rgb plate = Mix(ivory, {0.01f, 0.01f, 0.01f}, static_cast<float>(ink[place]) / 255);
    return Mix(plate, ground, SmoothStep(disc - soft, disc + soft, away));
}

Image Ball(int number, Rgb color, Digits& digits) {
    const std::vector<uint8_t> ink = digits.Draw(number);
    constexpr float band = 0.56f;
    return HalfBall([&](float across, float up) {
        const float stripe = SmoothStep(band - soft, band + soft, std::fabs(up));
        return Plate(ink, across, up, number > 8 ? Mix(color, ivory, stripe) : color);
    });
}

// 1 between two distances from the middle.
float Ring(float away, float from, float to) {
    return SmoothStep(from - soft, from + soft, away) - SmoothStep(to - soft, to + soft, away);
}

// What is seen of a ball from above.
float Pole(float up, float from) { return SmoothStep(from - soft, from + soft, std::fabs(up)); }

// Collected by touching it, as often as it says.
Image PickupBall(int touches, Digits& digits) {
    const std::vector<uint8_t> ink = digits.Draw(touches);
    return HalfBall([&](float across, float up) {
        const float gold = std::max(Ring(std::hypot(across, up), disc, 0.5f), Pole(up, 0.8f));
        return Plate(ink, across, up, Mix({0.01f, 0.32f, 0.33f}, {0.95f, 0.62f, 0.12f}, gold));
    });
}

// Pushes its neighbours away: embers in the dark.
Image Bomb() {
    return HalfBall([](float across, float up) {
        const float away = std::hypot(across, up);
        const float glow =
            std::max({Ring(away, 0.44f, 0.54f), 1 - SmoothStep(0.1f, 0.36f, away), Pole(up, 0.78f)});
        return Mix({0.02f, 0.018f, 0.02f}, {1.0f, 0.20f, 0.02f}, glow);
    });
}

// Stops whatever hits it: ice with a crystal of six arms.
Image Frozen() {
    return HalfBall([](float across, float up) {
        const float away = std::hypot(across, up), sixth = 3.14159265f / 3;
        const float turn = std::remainder(std::atan2(up, across), sixth);
        const float aside = std::fabs(away * std::sin(turn)), along = away * std::cos(turn);
        const auto arm = [](float distance) { return 1 - SmoothStep(0.022f, 0.022f + 2 * soft, distance); };
        float crystal = std::max(along < 0.66f ? arm(aside) : 0, Pole(up, 0.84f));
        for (const float joint : {0.28f, 0.44f})
            if (aside < 0.15f) crystal = std::max(crystal, arm(std::fabs(along - joint - aside) * 0.7f));
        return Mix({0.10f, 0.40f, 0.74f}, {0.95f, 0.98f, 1.0f}, crystal);
    });
}

} // namespace

int main(int count, char** words) {
    if (count != 3) return std::puts("paint_textures FOLDER FONT"), 2;
    const Files::Path folder = words[1];
    const auto save = [&](const std::string& name, const Image& image) {
        if (!Files::WriteAtomically(folder / (name + ".png"), image.EncodePng())) std::exit(1);
    };
    save("cloth", Cloth());
    save("wood", Paint(1024, 512, Wood));
    save("wood-pale", Paint(1024, 512, PaleWood));
    save("room", Walls());
    for (const Room& room : rooms)
        save(std::string("room-") + room.name, Walls(room));
    save("glow", Glow());
    save("shade-pool", TableMesh::BedShade(TableShape::Pool()));
    save("shade-snooker", TableMesh::BedShade(TableShape::Snooker()));
    save("../PoolTextures/Balls/BallWhite",
         Image(4, 4, {255, 255, 255, 255})); // a ball of its material's colour
    const std::array<Rgb, 8> colors = {
        Rgb{0.93f, 0.52f, 0.02f}, {0.015f, 0.06f, 0.42f}, {0.70f, 0.02f, 0.015f}, {0.14f, 0.03f, 0.28f},
        {0.93f, 0.20f, 0.015f},   {0.01f, 0.22f, 0.08f},  {0.28f, 0.018f, 0.02f}, {0.012f, 0.012f, 0.014f}};
    Digits digits(words[2]);
    for (int number = 1; number <= 15; number++)
        save("ball-" + std::to_string(number),
             Ball(number, colors[static_cast<size_t>((number - 1) % 8)], digits));
    for (int touches = 1; touches <= 7; touches++)
        save("pickup-" + std::to_string(touches), PickupBall(touches, digits));
    save("bomb", Bomb());
    save("frozen", Frozen());
    return 0;
}
