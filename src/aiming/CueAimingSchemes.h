#pragma once

#include "aiming/CueAimingBase.h"

// The schemes that a match can choose besides the base.

// Almost no lines: an arrow through the ghost ball tells where the hit ball goes.
class CueAimingBack : public CueAimingBase {
public:
    void DisplayTouchPosition(const TouchPositionParams& p) override;
};

// The cue decides how far the player sees. Its line ends where its accuracy does.
class CueAimingCueParamsControl : public CueAimingBase {
public:
    void DisplayTouchPosition(const TouchPositionParams& p) override;

private:
    float MaxDistance(const AimSight& sight, const TouchPositionParams& p);
    void ShowLines(const AimSight& sight, const TouchPositionParams& p);
};

// Lines of the cue's own lengths for each of the two views, whatever ball it is on.
class CueAimingCueParamsAdvanced : public CueAimingBase {
public:
    void DisplayTouchPosition(const TouchPositionParams& p) override;

protected:
    virtual float MaxDistance(const AimSight&, const TouchPositionParams&) { return INFINITY; }

private:
    void ShowAim(const AimSight& sight, const TouchPositionParams& p);
    Lengths SeparateLengths(const AimSight& sight, const TouchPositionParams& p) const;
};

// The same, with the end of the cue's accuracy.
class CueAimingCueParamsAdvancedMaxDistance : public CueAimingCueParamsAdvanced {
protected:
    float MaxDistance(const AimSight& sight, const TouchPositionParams& p) override;
};

// The player's nerves: the aim sways with the power, and the strike with it.
class CueAimingPressure : public CueAimingBase {
public:
    bool hasBallAtTheEndWhenStandup = false; // also while looking around

    void DisplayTouchPosition(const TouchPositionParams& p) override;

private:
    void Sway(float shakeAmplitude, float minPowerShake, float power);

    float angleDisp = 0, angleDir = 1; // to and fro between -1 and 1
};

// Nothing but a dot where the ghost ball would lie.
class CueAimingDot : public CueAimingBase {
public:
    void DisplayTouchPosition(const TouchPositionParams& p) override;
};
