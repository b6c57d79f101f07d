/*
 * Draws the aim with an arrow back from the struck ball and almost no lines ahead. It takes the
 * steps of the base scheme, but hides the path played ahead and lets the cue show its own parts.
 */
#include "aiming/CueAimingSchemes.h"
#include "aiming/UICue.h"
#include "play/PoolPlayerBase.h"

void CueAimingBack::DisplayTouchPosition(const TouchPositionParams& p) {
    const AimSight sight(*player, aimAngle());
    if (!sight.isColliding()) return;
    PointCue(sight, p, sight.ghost, p.power, aimAngle(), true);
    FinishCue(p);
    HidePath();
    if (sight.target == AimSight::Target::None) {
        ShowNoTarget();
        return;
    }
    const float normDist = NormalDistance(sight);
    const Spread cueSpread = CueSpread(sight, normDist), objectSpread = ObjectSpread(sight, normDist);
    Lengths lengths = LineLengths(p, normDist);
    // Only an escape off a cushion keeps its lines, with the cue ball's scaled for it. Otherwise a
    // hundredth is left, mostly less than the ball's radius, where WayOf lets start and end meet.
    if (isEscape(sight, p))
        lengths.cue *= params().ballLineLengthMultInSnooker;
    else
        lengths = {lengths.cue * 0.01f, lengths.object * 0.01f};
    if (p.isControllingLookSpin) lengths = {lengths.cue * 0.01f, lengths.object * 0.01f};
    DisplayCueRebound(sight, sight.CueLineLength(lengths.cue), cueSpread.spread);
    DisplayObjectRebound(sight, sight.ObjectLineLength(lengths.object), objectSpread.spread);
    DisplayBackArrow(sight, p);
    SetShearAndAlpha(params().canUseShear, cueSpread, objectSpread);
    ShowTarget(sight, p);
}
