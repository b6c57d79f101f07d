#pragma once

#include "base/Range.h"
#include "engine/data/Fields.h"
#include "engine/render/Drawable.h"
#include "engine/render/Material.h"
#include "engine/render/Mesh.h"

struct Particle {
    Vector3 position, velocity; // in the world
    float remainingLifetime, startLifetime;
    float size, angle, spin; // degrees, and degrees a second
    Color color;
    int id; // grows with each one that the system throws out
};

// Throws out small pictures that face whoever looks, in game time. They fly along the object's up axis,
// spread by an angle.
class ParticleSystem : public Drawable {
public:
    bool playsWhenShown = true;
    bool isLooping = false;
    float duration = 1; // of throwing, in seconds
    float rate = 0;     // a second
    int burst = 0;      // at the beginning
    int maxParticles = 100;
    FloatRange lifetime{1, 1}, speed{1, 1}, size{0.01f, 0.01f}, spin;
    float lifetimeMultiplier = 1; // of those to come
    Color startColor;
    Color endColor{1, 1, 1, 0}; // times the start colour, reached at the end of life
    float endSize = 1;          // likewise
    float spread = 180;         // how far from the up axis, in degrees
    float radius = 0;           // of the ball in which they begin
    float gravity = 0, drag = 0;
    std::shared_ptr<Material> material;
    FIELDS(ParticleSystem, Component, playsWhenShown, isLooping, duration, rate, burst, maxParticles,
           lifetime, speed, size, spin, lifetimeMultiplier, startColor, endColor, endSize, spread, radius,
           gravity, drag, material)

    // All of these reach the systems below, too.
    void Play();
    void Stop();          // throwing; what flies flies on
    void Clear();         // what flies
    bool IsAlive() const; // throwing or flying

    std::vector<Particle> particles; // the living ones; may be changed

    void Emit(int count);
    void Collect(const Camera& camera, std::vector<DrawCall>& calls) override;

protected:
    void OnCreated() override { particles.reserve(static_cast<size_t>(maxParticles)); }
    void OnEnabled() override;
    void OnDisabled() override;
    void OnFrame(float seconds) override;
    int StepOrder() const override { return -10; } // before whatever pulls the particles

private:
    void Throw(float seconds);
    void EmitAt(Vector3 place);

    float time = -1; // since Play; below 0 while stopped
    float due = 0;   // parts of a particle
    int lastId = 0;
    Vector3 thrownFrom; // in the last frame: what moves fast leaves no gaps
    Mesh mesh;
};
