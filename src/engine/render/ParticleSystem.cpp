#include "engine/render/ParticleSystem.h"

#include "engine/core/SceneObject.h"
#include "engine/render/Camera.h"

#include <algorithm>
#include <numbers>

DESCRIBED(ParticleSystem)

namespace {

// Evenly over the part of a sphere that lies within an angle of `up`.
Vector3 RandomDirection(Quaternion turn, float spread) {
    Random& chance = Chance::Looks();
    const float up = chance.Range(std::cos(spread * degreesToRadians), 1.0f);
    const float angle = chance.Range(0.0f, 2 * std::numbers::pi_v<float>),
                side = std::sqrt(std::max(0.0f, 1 - up * up));
    return turn * Vector3{side * std::cos(angle), up, side * std::sin(angle)};
}

// Without a list: effects ask while balls roll.
template<class Do> void ForEachBelow(const SceneObject& object, const Do& work) {
    if (auto* system = object.Get<ParticleSystem>()) work(*system);
    for (const auto& child : object.Children())
        ForEachBelow(*child, work);
}

} // namespace

void ParticleSystem::Play() {
    ForEachBelow(Owner(), [](ParticleSystem& system) {
        system.time = 0;
        system.due = 0;
        system.Emit(system.burst);
    });
}

void ParticleSystem::Stop() {
    ForEachBelow(Owner(), [](ParticleSystem& system) { system.time = -1; });
}

void ParticleSystem::Clear() {
    ForEachBelow(Owner(), [](ParticleSystem& system) { system.particles.clear(); });
}

bool ParticleSystem::IsAlive() const {
    bool isAlive = false;
    ForEachBelow(Owner(), [&](const ParticleSystem& system) {
        isAlive = isAlive || system.time >= 0 || !system.particles.empty();
    });
    return isAlive;
}

void ParticleSystem::OnEnabled() {
    if (!playsWhenShown) return;
    time = 0; // those below begin by themselves
    Emit(burst);
}

void ParticleSystem::OnDisabled() {
    time = -1;
    particles.clear();
}

void ParticleSystem::Emit(int count) {
    for (; count > 0; count--)
        EmitAt(GetTransform().Position());
}

void ParticleSystem::EmitAt(Vector3 place) {
    Random& chance = Chance::Looks();
    const float life = lifetime.Random(chance) * lifetimeMultiplier;
    if (life <= 0 || static_cast<int>(particles.size()) >= maxParticles) return;
    const Transform& transform = GetTransform();
    const float scale = transform.WorldScale().x;
    const Vector3 way = RandomDirection(transform.Rotation(), spread);
    const Vector3 from = RandomDirection({}, 180) * (radius * scale * std::cbrt(chance.Value()));
    particles.push_back({place + from, way * (speed.Random(chance) * scale), life, life,
                         size.Random(chance) * scale, chance.Range(0.0f, 360.0f), spin.Random(chance),
                         startColor, ++lastId});
}

void ParticleSystem::OnFrame(float seconds) {
    for (Particle& p : particles) {
        p.velocity += Axis::down * (gravity * seconds);
        p.velocity *= std::max(0.0f, 1 - drag * seconds);
        p.position += p.velocity * seconds;
        p.angle += p.spin * seconds;
        p.remainingLifetime -= seconds;
    }
    std::erase_if(particles, [](const Particle& p) { return p.remainingLifetime <= 0; });
    if (time >= 0) Throw(seconds);
}

void ParticleSystem::Throw(float seconds) {
    due += rate * seconds;
    const int whole = static_cast<int>(due);
    due -= static_cast<float>(whole);
    const Vector3 place = GetTransform().Position();
    if (time == 0) thrownFrom = place;
    for (int i = 1; i <= whole; i++)
        EmitAt(Lerp(thrownFrom, place, static_cast<float>(i) / static_cast<float>(whole)));
    thrownFrom = place;
    time += seconds;
    if (time < duration) return;
    time = isLooping ? 0 : -1;
    if (isLooping) Emit(burst);
}

void ParticleSystem::Collect(const Camera& camera, std::vector<DrawCall>& calls) {
    if (particles.empty() || !material) return;
    mesh.Clear();
    const Vector3 right = camera.GetTransform().Right(), up = camera.GetTransform().Up();
    for (const Particle& p : particles) {
        const float age = 1 - Clamp01(p.remainingLifetime / p.startLifetime);
        const float half = p.size / 2 * Lerp(1.0f, endSize, age), angle = p.angle * degreesToRadians;
        const Vector3 x = (right * std::cos(angle) + up * std::sin(angle)) * half;
        const Vector3 y = (up * std::cos(angle) - right * std::sin(angle)) * half;
        const Color32 color = (p.color * Lerp(Color{}, endColor, age)).ToBytes();
        for (const Vector2 corner : {Vector2{0, 0}, {0, 1}, {1, 1}, {1, 0}}) {
            mesh.vertices.push_back(p.position + x * (corner.x * 2 - 1) + y * (corner.y * 2 - 1));
            mesh.uv.push_back(corner);
            mesh.colors.push_back(color);
        }
    }
    mesh.MakeQuads();
    calls.push_back({.mesh = &mesh, .material = material.get(), .queue = material->Queue()});
}
