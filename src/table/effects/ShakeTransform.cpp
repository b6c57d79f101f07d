/*
 * Walks each axis through noise at its own speed and writes the result as the local position of
 * all the objects. That position is replaced, not added to, so their place of rest is the local
 * zero.
 */
#include "table/effects/ShakeTransform.h"

#include "engine/core/Noise.h"

#include <algorithm>

DESCRIBED(ShakeTransform)

namespace {
// Spreads 0 to 1 over -1 to 1, so that 0.5 means no offset.
float Tremble(float time) { return 2 * PerlinNoise(time, 0) - 1; }
} // namespace

void ShakeTransform::OnFrame(float seconds) {
    time += Vector3{shakeSpeed.x * seconds, shakeSpeed.y * seconds, shakeSpeed.z * seconds};
    // A strength of 0 skips the curve and so stays 0, whatever the curve begins with.
    const float strength = shakeMult > 0 && useCurve ? curve(shakeMult) : shakeMult;
    const Vector3 at = time + perlinStart;
    Place(Vector3{shakeComponents.x * Tremble(at.x), shakeComponents.y * Tremble(at.y),
                  shakeComponents.z * Tremble(at.z)} *
          strength);
}

void ShakeTransform::SetToZero() { Place({}); }

void ShakeTransform::Place(Vector3 offset) {
    // Without the main object the others aren't moved either.
    if (!transformToShake) return;
    transformToShake->transform.SetLocalPosition(offset);
    for (const Ref<SceneObject>& other : otherTransformsToShake)
        if (other) other->transform.SetLocalPosition(offset);
}

void ShakeTransform::ReplaceTransforms(const Ref<SceneObject>& orig, const Ref<SceneObject>& replacement) {
    if (!replacement) return;
    if (transformToShake == orig) transformToShake = replacement;
    std::ranges::replace(otherTransformsToShake, orig, replacement);
}
