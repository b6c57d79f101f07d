#pragma once

#include "engine/core/Component.h"
#include "engine/data/Fields.h"
#include "physics/PhysicsBody.h"
#include "play/display/SnookerSounds.h"

// For a body that does not sound as its tag says. With an Animator beside it, it also plays "hit" at each
// touch.
class SoundingBody : public Component, public KoruPhysics::PhysicsUserData {
public:
    using HitObject = MatchDisplay::SnookerSounds::HitObject;
    HitObject soundsLike = HitObject::Unknown;
    FIELDS(SoundingBody, Component, soundsLike)

    void OnHit();
};
