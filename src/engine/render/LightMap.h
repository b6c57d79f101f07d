#pragma once

#include "base/Vector.h"
#include "engine/render/Graphics.h"
#include "engine/render/Material.h"
#include "engine/render/Mesh.h"
#include "engine/render/RenderTexture.h"

#include <array>
#include <vector>

// What shaders know of the lamps and the balls under them; laid out as "lamplight.glsl" reads it. Places are
// in metres from the middle of the bed.
struct LampBlock {
    static constexpr size_t mostBalls = 32;
    std::array<Vector4, 3> lamps;
    Vector4 lampPanel, lampColor, bedSize, bedColor, ballCount;
    std::array<Vector4, mostBalls> balls, ballColors;
};

struct ShadowRod {
    Vector4 from, to; // ends and radii
    float strength = 1;
};

// The picture of the light on a bed. It is drawn anew only when something has moved.
class LightMap {
public:
    LightMap();
    ~LightMap();

    void Draw(const LampBlock& block, const std::vector<ShadowRod>& rods, std::shared_ptr<Texture> shade);
    static constexpr int textureUnit = 7, blockBinding = 0;

private:
    void DrawBalls(const LampBlock& block);
    static void DrawWith(const Material& material, Mesh& mesh, const LampBlock& block);

    RenderTexture picture{1024, 512};
    Mesh whole, ballQuads;
    Material bed, ball, rod;
    GpuName buffer;
    std::vector<uint8_t> drawn; // what the picture shows
};
