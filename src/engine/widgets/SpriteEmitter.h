#pragma once

#include "engine/widgets/Atlas.h"
#include "engine/widgets/Widget.h"

// Lets copies of a sprite fly from here to another place: coins to their counter. On real time.
class SpriteEmitter : public Widget {
public:
    Ref<Atlas> atlas;
    std::string sprite;
    float duration = 1;      // of the spawning
    float spawnRate = 0.05f; // seconds from one to the next
    int maxParticles = 20;
    float maxLife = 0.8f; // of each, in seconds; none lives less than half of it
    float spread = 60;    // how far apart they begin

    void Play(Vector3 worldTarget);
    void Stop(); // those that fly vanish
    bool IsPlaying() const { return isPlaying; }

    std::shared_ptr<Material> GetMaterial() const override;

    FIELDS(SpriteEmitter, Widget, atlas, sprite, duration, spawnRate, maxParticles, maxLife, spread)

protected:
    void OnFill(Geometry& geometry) override;
    void OnDisabled() override;

private:
    struct Particle {
        Vector2 start;
        float age = 0, life = 1;
    };
    void OnFrame(float seconds) override;

    std::vector<Particle> particles;
    Vector3 target;
    float time = 0;
    int spawned = 0;
    bool isPlaying = false;
};
