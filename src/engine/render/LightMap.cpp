#include "engine/render/LightMap.h"

#include "engine/render/Gl.h"

#include <cstring>

namespace {

template<class T> void Append(std::vector<uint8_t>& bytes, const T* first, size_t count) {
    const size_t at = bytes.size();
    bytes.resize(at + count * sizeof(T));
    if (count) std::memcpy(bytes.data() + at, first, count * sizeof(T));
}

constexpr float shadowReach = 0.2f; // round the middle of a ball

} // namespace

LightMap::LightMap() : bed("Shadow/Bed"), ball("Shadow/Ball"), rod("Shadow/Rod") {
    whole.vertices = {{-1, 0, -1}, {-1, 0, 1}, {1, 0, 1}, {1, 0, -1}};
    whole.MakeQuads();
}

LightMap::~LightMap() {
    if (buffer) gl::DeleteBuffers(1, buffer.Address());
}

void LightMap::Draw(const LampBlock& block, const std::vector<ShadowRod>& rods,
                    std::shared_ptr<Texture> shade) {
    std::vector<uint8_t> now;
    Append(now, &block, 1);
    Append(now, rods.data(), rods.size());
    const bool isNew = !buffer;
    if (isNew) gl::GenBuffers(1, buffer.Reset());
    gl::BindBufferBase(GL_UNIFORM_BUFFER, blockBinding, buffer);
    if (isNew || now != drawn) {
        drawn = std::move(now);
        gl::BufferData(GL_UNIFORM_BUFFER, sizeof block, &block, GL_DYNAMIC_DRAW);
        picture.Begin();
        gl::Viewport(0, 0, picture.Width(), picture.Height());
        gl::Disable(GL_DEPTH_TEST);
        gl::Disable(GL_CULL_FACE);
        gl::Disable(GL_BLEND);
        bed.Set("_MainTex", std::move(shade));
        DrawWith(bed, whole, block);
        gl::Enable(GL_BLEND);
        gl::BlendFuncSeparate(GL_DST_COLOR, GL_ZERO, GL_DST_ALPHA, GL_ZERO);
        DrawBalls(block);
        for (const ShadowRod& shadow : rods) {
            rod.Set("_From", shadow.from);
            rod.Set("_To", shadow.to);
            rod.Set("_Strength", shadow.strength);
            DrawWith(rod, whole, block);
        }
    }
    picture.Bind(textureUnit);
}

void LightMap::DrawBalls(const LampBlock& block) {
    ballQuads.Clear();
    for (size_t i = 0; i < static_cast<size_t>(block.ballCount.x); i++) {
        const Vector4 b = block.balls[i];
        if (b.y < 0) continue; // fallen into a pocket
        // The lamps stand over the middle, so shadows reach a little further outwards.
        for (const Vector2 corner : {Vector2{-1, -1}, {-1, 1}, {1, 1}, {1, -1}}) {
            ballQuads.vertices.push_back(
                {b.x * 1.03f + corner.x * shadowReach, 0, b.z * 1.03f + corner.y * shadowReach});
            ballQuads.normals.push_back({b.x, b.y, b.z});
            ballQuads.uv.push_back({b.w, 0});
        }
    }
    ballQuads.MakeQuads();
    DrawWith(ball, ballQuads, block);
}

void LightMap::DrawWith(const Material& material, Mesh& mesh, const LampBlock& block) {
    if (!material.Use()) return;
    gl::Uniform2f(material.GetShader()->Place("uBedHalf"), block.bedSize.x, block.bedSize.y);
    mesh.Draw();
}
