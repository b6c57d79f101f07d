/*
 * Runs one endless routine that waits for a partly random time, then takes the brightness up and
 * down again, writing it to the materials of both lists. Enabling the component starts it.
 */
#include "table/effects/Flashes.h"

#include "base/Random.h"
#include "engine/core/GameClock.h"
#include "engine/render/MeshRenderer.h"

DESCRIBED(Flashes)

namespace {

template<class T> void SetAll(const std::vector<Ref<SceneObject>>& objects, const char* property, T value) {
    for (const Ref<SceneObject>& object : objects)
        if (auto* renderer = object ? object->Get<MeshRenderer>() : nullptr)
            if (Material* material = renderer->GetMaterial()) material->Set(property, value);
}

} // namespace

void Flashes::SetIntensity(float intensity) {
    SetAll(transparentObjects, "_Alpha", intensity);
    SetAll(cutoutObjects, "_Color", Color{intensity, intensity, intensity, 1});
}

void Flashes::StartFlashing() {
    // Without this a second start would leave two routines writing to the same materials.
    flashing.Stop();
    Start(flashing, Flash());
}

Routine Flashes::Flash() {
    for (;;) {
        SetIntensity(minAlpha);
        co_await Seconds{timeTillFlash + Chance::Looks().Range(0.0f, randomTimeTillFlash)};
        for (float t = 0; t < 1;) {
            co_await NextFrame{};
            t += GameClock::Current().RealDelta() / flashDuration;
            // Rises, then falls: t of 0.25 and 0.75 both give half, 0.5 gives maxAlpha. The last
            // step may pass 1, but the next round sets minAlpha first.
            SetIntensity(Lerp(minAlpha, maxAlpha, t < 0.5f ? 2 * t : 2 - 2 * t));
        }
    }
}
