#pragma once

#include "aiming/AimSight.h"
#include "aiming/TouchPositionParams.h"
#include "play/PoolGameParams.h"

#include <memory>

class PoolMatchUI;
class PoolPlayerBase;
class SceneObject;
class UICue;
struct Color;

// Draws what a player sees of the aim, anew in every frame: cue and aim line, the ghost ball at its end, and
// where both balls go from there. The match chooses the scheme. This one draws all lines; the others derive
// from it and draw less.
class CueAimingBase {
public:
    using Spread = SpreadDefinition::SpreadSettings;

    static std::unique_ptr<CueAimingBase> Create(PoolGameParams::AimingType aimingType);
    virtual ~CueAimingBase() = default;

    Ref<PoolPlayerBase> player;       // written before each call
    float playerAngleDisplace = 0;    // degrees by which the strike misses the aim
    Vector3 currentCollisionPosition; // of the ghost ball, on the ground
    Ref<PoolBall> currentCollisionBall;

    float aimAngle() const;
    // Without a display only the two above are worked out, and the markers over the balls.
    virtual void DisplayTouchPosition(const TouchPositionParams& p);

protected:
    PoolMatchUI& ui() const;
    UICue* cue() const;
    const PoolGameParams& params() const;

    // The cue, drawn back for the power and raised; its line leads to the given point.
    void PointCue(const AimSight& sight, const TouchPositionParams& p, Vector3 end, float power, float angle,
                  bool changesVisibility);
    void DrawCueBack(const TouchPositionParams& p);
    void FinishCue(const TouchPositionParams& p);
    static float VisualPower(const TouchPositionParams& p);

    // The shot played ahead on the table. True when the line of the cue ball came with it.
    bool ShowPath(const AimSight& sight, const TouchPositionParams& p);
    void HidePath();

    struct Lengths {
        float cue = 0, object = 0;
    };
    Lengths LineLengths(const TouchPositionParams& p, float normDist) const;
    bool isEscape(const AimSight& sight, const TouchPositionParams& p) const; // off a cushion
    float NormalDistance(const AimSight& sight) const;
    Spread CueSpread(const AimSight& sight, float normDist) const;
    Spread ObjectSpread(const AimSight& sight, float normDist) const;
    void DisplayCueRebound(const AimSight& sight, float length, float shear);
    void DisplayObjectRebound(const AimSight& sight, float length, float shear);
    void DisplayBackArrow(const AimSight& sight, const TouchPositionParams& p);
    void SetShearAndAlpha(bool canUseShear, const Spread& cueSpread, const Spread& objectSpread);

    static bool IsLegal(const AimSight& sight, const TouchPositionParams& p);
    void ShowTarget(const AimSight& sight, const TouchPositionParams& p); // in its colours
    void ShowNoTarget();
    void HideForMoveIn();
    void PlaceOverGhost(SceneObject& mark, const AimSight& sight) const; // a widget
    void ShowCentreMark(const AimSight& sight);  // all that is seen of the aim in an elite match
    void SetDesat(const TouchPositionParams& p); // balls that may not be hit turn grey
    static void SetGlow(const TouchPositionParams& p, PoolBall& ball); // the more, the harder the strike

private:
    struct Way {
        Vector3 rim, end;
    };
    Way WayOf(Vector3 ball, Vector3 direction, float length, float radius) const;
};
