#pragma once

#include "aiming/TouchPositionParams.h"
#include "play/PoolGameParams.h"

#include <memory>

class PoolPlayerBase;

// Draws what a player sees of the aim, anew in every frame: cue and aim line, the ghost ball at its end, and
// where both balls go from there. The match chooses the scheme. This one draws all lines.
class CueAimingBase {
public:
    static std::unique_ptr<CueAimingBase> Create(PoolGameParams::AimingType aimingType);
    virtual ~CueAimingBase() = default;

    Ref<PoolPlayerBase> player;       // written before each call
    float playerAngleDisplace = 0;    // degrees by which the strike misses the aim
    Vector3 currentCollisionPosition; // of the ghost ball, on the ground
    Ref<PoolBall> currentCollisionBall;

    virtual float aimAngle() const;
    virtual void DisplayTouchPosition(const TouchPositionParams& p);
};
