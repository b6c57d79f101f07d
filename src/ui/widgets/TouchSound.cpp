/*
 * Plays the click sound, or "locked" while the lock is active.
 */
#include "ui/widgets/TouchSound.h"

#include "engine/core/SceneObject.h"
#include "ui/tools/UISounds.h"

DESCRIBED(TouchSound)

void TouchSound::OnClick() { UISounds::Play(lock && lock->IsActive() ? "locked" : sound, volume); }
