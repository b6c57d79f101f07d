#include "engine/widgets/SpriteEmitter.h"

#include "base/Random.h"
#include "engine/core/Easing.h"
#include "engine/core/GameClock.h"

#include <algorithm>

DESCRIBED(SpriteEmitter)

namespace {
constexpr float popPart = 0.25f; // of its life, in which a sprite appears and moves apart from the others
}

void SpriteEmitter::Play(Vector3 worldTarget) {
    Stop();
    target = worldTarget;
    isPlaying = true;
}

void SpriteEmitter::Stop() {
    particles.clear();
    time = 0;
    spawned = 0;
    isPlaying = false;
    RaiseChanged();
}

void SpriteEmitter::OnDisabled() {
    Widget::OnDisabled();
    Stop();
}

std::shared_ptr<Material> SpriteEmitter::GetMaterial() const {
    return atlas ? atlas->SpriteMaterial() : nullptr;
}

void SpriteEmitter::OnFrame(float) {
    if (!isPlaying) return;
    const float seconds = GameClock::Current().RealDelta();
    time += seconds;
    for (Particle& particle : particles)
        particle.age += seconds;
    std::erase_if(particles, [](const Particle& p) { return p.age >= p.life; });
    while (spawned < maxParticles && time <= duration && static_cast<float>(spawned) * spawnRate <= time) {
        Random& chance = Chance::Looks();
        particles.push_back({{chance.Range(-spread, spread), chance.Range(-spread, spread)},
                             0,
                             chance.Range(maxLife / 2, maxLife)});
        spawned++;
    }
    isPlaying = !particles.empty() || (spawned < maxParticles && time <= duration);
    RaiseChanged();
}

void SpriteEmitter::OnFill(Geometry& geometry) {
    const AtlasSprite* picture = atlas->Find(sprite);
    if (!picture) return;
    const auto f = [](int v) { return static_cast<float>(v); };
    const Rect uv = atlas->ToCoordinates(f(picture->x), f(picture->y), f(picture->width), f(picture->height));
    const Vector3 local = GetTransform().PointToLocal(target);
    const Color32 color = VertexColor(atlas->IsPremultiplied());
    for (const Particle& particle : particles) {
        const float part = particle.age / particle.life;
        const float pop = Ease(Easing::CubicOut, 0, 1, Clamp01(part / popPart));
        const float way = Ease(Easing::CubicIn, 0, 1, Clamp01((part - popPart) / (1 - popPart)));
        const Vector2 center = Lerp(particle.start * pop, {local.x, local.y}, way);
        const Vector2 half = Vector2{f(Width()), f(Height())} * (pop / 2);
        geometry.AddQuad(center - half, center + half, {uv.x, uv.y}, {uv.xMax(), uv.yMax()}, color);
    }
}
