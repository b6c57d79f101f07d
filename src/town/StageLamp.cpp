/*
 * Grows a light from nothing to full size over `duration` seconds once lit, or shows it at full
 * size at once if asked.
 */
#include "town/StageLamp.h"

#include "engine/core/SceneObject.h"

DESCRIBED(StageLamp)

void StageLamp::SetLit(bool lit, bool isInstant) {
    isLit = lit;
    if (isInstant) brightness = lit ? 1 : 0;
    light->SetActive(brightness > 0);
    light->transform.SetLocalScale({1, 1, 1});
}

void StageLamp::OnFrame(float seconds) {
    if (!isLit || brightness == 1) return;
    brightness = std::min(1.0f, brightness + seconds / duration);
    light->SetActive(true);
    // Fast at first, then slower: a brightness of 0.5 gives 0.5 * 1.5 = 0.75 of the size.
    light->transform.SetLocalScale(Vector3{1, 1, 1} * (brightness * (2 - brightness)));
}
