// Draws all SVG files of a folder into one picture and describes where each one lies.
//   make_atlas DRAWINGS ATLAS      writes ATLAS.png and ATLAS.json
//
// The description holds, for each sprite, its rectangle (pixels, y down) and left, right, top, bottom of
// - border: pixels
// - padding: what the widget is larger than the picture; negative where a shadow reaches outside. In pixels,
// but
//   in units for sprites with a border, because stretching does not scale it.

#include "atlas/Drawing.h"
#include "atlas/Packing.h"
#include "base/NumberText.h"

#include <algorithm>
#include <array>
#include <atomic>
#include <cmath>
#include <cstdio>
#include <mutex>
#include <thread>

namespace {

constexpr float pixelsPerUnit = 2; // sharp on a screen of 1440 lines
constexpr int width = 4096;        // and no higher: many phones take no larger pictures
constexpr int rim = 4; // repeats a sprite's edge, so that smoothing never mixes it with its neighbour

std::vector<Drawing> DrawAll(const Files::Path& folder) {
    std::vector<Files::Path> files;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(folder))
        if (entry.path().extension() == ".svg") files.push_back(entry.path());
    std::ranges::sort(files);

    std::vector<std::vector<Drawing>> drawn(files.size());
    std::atomic<size_t> next = 0;
    std::atomic<bool> failed = false;
    const auto work = [&] {
        for (size_t i; (i = next++) < files.size();) {
            try {
                drawn[i] = Drawing::FromFile(files[i], pixelsPerUnit);
            } catch (const std::exception& error) {
                std::fprintf(stderr, "%s: %s\n", files[i].c_str(), error.what());
                failed = true;
            }
        }
    };
    {
        std::vector<std::jthread> threads;
        for (unsigned i = 0; i < std::max(1u, std::thread::hardware_concurrency()); i++)
            threads.emplace_back(work);
    }
    if (failed) std::exit(1);

    std::vector<Drawing> all;
    for (std::vector<Drawing>& drawings : drawn)
        std::ranges::move(drawings, std::back_inserter(all));
    return all;
}

void Paste(Image& atlas, const Image& sprite, const Place& place) {
    for (int y = -rim; y < sprite.height + rim; y++)
        for (int x = -rim; x < sprite.width + rim; x++) {
            const int fromTop = place.y + rim + y;
            atlas.At(place.x + rim + x, atlas.height - 1 - fromTop) = sprite.At(
                std::clamp(x, 0, sprite.width - 1), sprite.height - 1 - std::clamp(y, 0, sprite.height - 1));
        }
}

// As a graphics card makes the smaller pictures of a texture.
Image Half(const Image& whole) {
    Image half(whole.width / 2, whole.height / 2);
    for (int y = 0; y < half.height; y++)
        for (int x = 0; x < half.width; x++) {
            const std::array four = {whole.At(2 * x, 2 * y), whole.At(2 * x + 1, 2 * y),
                                     whole.At(2 * x, 2 * y + 1), whole.At(2 * x + 1, 2 * y + 1)};
            const auto mean = [&](uint8_t Color32::*part) {
                int sum = 2;
                for (const Color32& pixel : four)
                    sum += pixel.*part;
                return static_cast<uint8_t>(sum / 4);
            };
            half.At(x, y) = {mean(&Color32::r), mean(&Color32::g), mean(&Color32::b), mean(&Color32::a)};
        }
    return half;
}

std::string EdgesText(const char* name, const Edges& edges, float factor) {
    if (edges == Edges{}) return {};
    std::string text = std::string(", \"") + name + "\": [";
    for (size_t i = 0; i < edges.size(); i++)
        text += (i ? ", " : "") + std::to_string(static_cast<int>(std::lround(edges[i] * factor)));
    return text + ']';
}

std::string Description(const Drawing& drawing, const std::string& name, const Place& place) {
    const bool isStretched = drawing.border != Edges{};
    return "    {\"name\": \"" + name + "\", \"x\": " + std::to_string(place.x + rim) +
           ", \"y\": " + std::to_string(place.y + rim) +
           ", \"width\": " + std::to_string(drawing.image.width) +
           ", \"height\": " + std::to_string(drawing.image.height) +
           EdgesText("border", drawing.border, pixelsPerUnit) +
           EdgesText("padding", drawing.outside, isStretched ? -1 : -pixelsPerUnit) + '}';
}

} // namespace

int main(int count, char** arguments) {
    if (count != 3) {
        std::fputs("make_atlas DRAWINGS ATLAS\n", stderr);
        return 2;
    }
    const std::vector<Drawing> drawings = DrawAll(arguments[1]);
    std::vector<Place> places;
    for (const Drawing& drawing : drawings)
        places.push_back({0, 0, drawing.image.width + 2 * rim, drawing.image.height + 2 * rim});
    const int height = (Pack(places, width) + 3) / 4 * 4;
    if (height > width) {
        std::fputs("the drawings need more room than one picture has on a phone\n", stderr);
        return 1;
    }

    Image atlas(width, height);
    std::vector<std::string> sprites;
    for (size_t i = 0; i < drawings.size(); i++) {
        Paste(atlas, drawings[i].image, places[i]);
        for (const std::string& name : drawings[i].names)
            sprites.push_back(Description(drawings[i], name, places[i]));
    }
    std::ranges::sort(sprites);

    const Files::Path out = arguments[2];
    std::string text = "{\n  \"image\": \"" + out.filename().string() +
                       ".png\",\n  \"pixelSize\": " + NumberText(1 / pixelsPerUnit) +
                       ",\n  \"premultiplied\": true,\n  \"sprites\": [\n";
    for (size_t i = 0; i < sprites.size(); i++)
        text += sprites[i] + (i + 1 < sprites.size() ? ",\n" : "\n");
    text += "  ]\n}\n";

    std::string error;
    if (!Files::WriteAtomically(out.string() + ".png", atlas.EncodePng(), &error) ||
        !Files::WriteAtomically(out.string() + "-half.png", Half(atlas).EncodePng(), &error) ||
        !Files::WriteTextAtomically(out.string() + ".json", text, &error)) {
        std::fprintf(stderr, "%s\n", error.c_str());
        return 1;
    }
    std::printf("%zu sprites, %d x %d\n", sprites.size(), width, height);
}
