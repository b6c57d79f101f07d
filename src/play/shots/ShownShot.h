#pragma once

#include "play/CameraType.h"
#include "play/PoolPlayerBase.h"
#include "play/shots/HitBallParams.h"

#include <functional>

// A strike that a game type hands to its match, to be played through and shown as one action of its queue.
struct ShownShot {
    Ref<PoolPlayerBase> player;
    HitBallParams hit;
    CameraType camera = CameraType::SportTVAdvanced;
    float startSoundIntensity = 0;    // of the sound of a good pot
    bool canPlayEscapeSounds = true;  // the guests are sorry when a ball comes out of the jaws
    std::function<void()> onComplete; // after the match has heard of it
};
