// The schemes in which the cue decides how much the player sees.

#include "aiming/CueAimingSchemes.h"
#include "aiming/UICue.h"
#include "cues/PoolCueConfig.h"
#include "cues/PoolCueProperties.h"
#include "play/PoolMatch.h"
#include "play/PoolMatchUI.h"
#include "play/PoolPlayerBase.h"
#include "play/PoolStarter.h"
#include "play/display/OverBallsNumberOverlay.h"
#include "table/PoolBall.h"
#include "ui/tools/UITools.h"

namespace {

// At least the ball's radius, however short the cue sees.
float LineLength(const AimSight& sight, float maxDistance) {
    // A hit nearer than one radius still gets a line one radius long, whatever the cue sees.
    // Otherwise the shorter of the two counts: a hit at 1.2 with a limit of 0.8 gives 0.8.
    if (sight.distance < sight.radius) return sight.radius;
    return std::min(sight.distance, maxDistance);
}

// A better cue has a broader line, up to nine tenths of the ghost ball's mark.
void SetLineWidth(const UICue& cue, const PoolCueProperties& properties) {
    // The width of one sprite is worked out from the other, so both have to be there.
    if (!cue.directionSprite2 || !cue.ballAtTheEndOfDirection) return;
    const float widest = 0.9f * static_cast<float>(cue.ballAtTheEndOfDirection->Width());
    // With a mark 40 wide the broadest line is 36, so a quality of 0.5 gives 20. A quality of 0
    // gives 4.
    cue.directionSprite2->SetWidth(
        MathEx::RoundToInt(Lerp(4, widest, properties.normalizedMaxAimDistanceQuality())));
}

} // namespace

// -- CueControlled

float CueAimingCueParamsControl::MaxDistance(const AimSight& sight, const TouchPositionParams& p) {
    // Needs a cue; the caller tests for it. In an elite match this also puts up the centre mark,
    // so it is more than a query, and the multiplier of the turn is then passed over.
    const float distance = p.cue->maxAimDistance();
    if (params().isEliteMode) {
        ShowCentreMark(sight);
        return distance * params().eliteModeMult;
    }
    const StartTurnParams* turn = p.startTurnParams;
    return turn && turn->useAimLineDistanceMult ? distance * turn->aimLineDistanceMult : distance;
}

// Clears both collision fields first, so a frame without a hit or a cue leaves nothing stale. The
// position is set for any hit, but the ball only at the end of ShowLines, once the target is
// really shown.
void CueAimingCueParamsControl::DisplayTouchPosition(const TouchPositionParams& p) {
    if (cue()) cue()->Owner().SetActive(p.isVisible);
    currentCollisionBall = nullptr;
    currentCollisionPosition = {};
    const AimSight sight(*player, aimAngle());
    if (sight.isColliding() && p.cue) {
        currentCollisionPosition = sight.ghost;
        ShowLines(sight, p);
    }
    // Done before the way out for the move-in, so the greying of the balls is up to date in that
    // animation too, while glow and markers wait until it is over.
    SetDesat(p);
    if (p.inMoveInAnimation) return;
    SetGlow(p, *player->aimingBall());
    if (p.forceShowBallMarks) player->SetBallMarkersActive(true);
}

void CueAimingCueParamsControl::ShowLines(const AimSight& sight, const TouchPositionParams& p) {
    const float maxDistance = MaxDistance(sight, p), length = LineLength(sight, maxDistance);
    // LineLength gives back the distance itself when the cue sees far enough, so equality counts
    // as seen. A hit at 1.2 with a length of 0.8 is not seen. In an elite match nothing is,
    // however near.
    const bool isSeen = sight.distance <= length && !params().isEliteMode;
    const Vector3 end = sight.At(length);
    UICue* shown = cue();
    if (shown) {
        if (shown->ballAtTheEndOfDirection)
            UICue::SetScaleToFitRadius(*shown->ballAtTheEndOfDirection,
                                       player->match->starter->selectedTableConfig->ballRadius());
        SetLineWidth(*shown, *p.cue);
        if (p.isVisible) PointCue(sight, p, end, VisualPower(p), aimAngle(), false);
        DrawCueBack(p);
        // Leaves before any rebound is drawn and before currentCollisionBall is set, so that stays
        // null during the animation.
        if (p.inMoveInAnimation) {
            HideForMoveIn();
            return;
        }
        UITools::SetActive(shown->innerCue, true);
        UITools::SetActive(shown->cue, true);
        UITools::SetActive(shown->directionContainer, true);
        UITools::SetActive(shown->directionSprite2, true);
        UITools::SetActive(shown->ballAtTheEndOfDirection, isSeen);
        UITools::SetActive(shown->directionSprite, false);
        FinishCue(p);
    }
    // This scheme never plays the shot ahead, so a path left on the table has to go.
    HidePath();
    if (!isSeen || sight.target == AimSight::Target::None) {
        ShowNoTarget();
        return;
    }

    const bool isLooking = p.isControllingLookSpin;
    const PoolCueConfig& config = *PoolCueConfig::instance();
    float longest = p.isInTopView && config.useSeparateAimFor2D
                        ? p.cue->aimLineLengthSeparate2D() * params().topAimLengthMult
                        : p.cue->aimLineLength();
    // Looking around for the spin shrinks the lines to a hundredth, 0.6 to 0.006, rather than
    // switching them off.
    if (isLooking) longest *= 0.01f;
    const Spread spread = p.cue->GetSpreadSettings(1, Dot(sight.direction, sight.cueDirection),
                                                   ControllerType::SwipeOnTablePosition);
    // In the linear case a full hit gets the whole length and a cut of 90 degrees none. A cut of
    // 30 with a longest line of 0.6 gives two thirds of it, 0.4.
    DisplayObjectRebound(sight,
                         config.useLinearAimDecrease ? Lerp(0, longest, InverseLerp(90, 0, sight.CutAngle()))
                                                     : sight.ObjectLineLength(longest),
                         spread.spread);
    if (shown && shown->showsCueBallPath)
        DisplayCueRebound(sight, sight.CueLineLength(longest), spread.spread);
    if (!isLooking)
        DisplayBackArrow(sight, p);
    else if (shown)
        UITools::SetActive(shown->arrowSprite, false);
    // One spread serves both balls here, unlike in the advanced schemes, which work out one for
    // each.
    SetShearAndAlpha(p.cue->canUseShear(), spread, spread);
    ShowTarget(sight, p);
    // A target need not be a ball; without one the field keeps the null from the start of the
    // frame.
    if (sight.ball) currentCollisionBall = sight.ball;
}

// -- The advanced ones

float CueAimingCueParamsAdvancedMaxDistance::MaxDistance(const AimSight& sight,
                                                         const TouchPositionParams& p) {
    // ShowAim does not test for a cue, so it is done here. A limit of 0 is below the ball's radius
    // and makes ShowAim treat the hit as out of sight.
    if (!p.cue) return 0;
    if (!params().isEliteMode) return p.cue->maxAimDistance();
    ShowCentreMark(sight);
    return p.cue->maxAimDistance() * params().eliteModeMult;
}

// An invisible aim skips only the drawing of cue and lines; greying, glow and markers go on as
// usual.
void CueAimingCueParamsAdvanced::DisplayTouchPosition(const TouchPositionParams& p) {
    const AimSight sight(*player, aimAngle());
    if (sight.isColliding() && p.isVisible) ShowAim(sight, p);
    SetDesat(p);
    if (p.inMoveInAnimation) return;
    SetGlow(p, *player->aimingBall());
    if (p.forceShowBallMarks) player->SetBallMarkersActive(true);
}

void CueAimingCueParamsAdvanced::ShowAim(const AimSight& sight, const TouchPositionParams& p) {
    const float maxDistance = MaxDistance(sight, p), length = LineLength(sight, maxDistance);
    // The second test is for very near hits. At a distance of 0.01, a radius of 0.03 and a limit
    // of 0, the length becomes 0.03 and the first test alone would call the hit seen. With the
    // infinite limit of the plain scheme both tests fail and the line reaches the ghost ball.
    const bool isBeyond = length < sight.distance || maxDistance < sight.radius;
    PointCue(sight, p, sight.At(length), p.power, aimAngle(), false);
    DrawCueBack(p);
    FinishCue(p);
    if (p.inMoveInAnimation) {
        HideForMoveIn();
        ui().ballsNumberOverlay->SetActive(false);
        return;
    }
    UICue* shown = cue();
    if (shown) {
        UITools::SetActive(shown->innerCue, true);
        UITools::SetActive(shown->cue, true);
        UITools::SetActive(shown->directionContainer, true);
        // One of the two direction sprites is on at a time: the second for a line that stops
        // short, the first for one that arrives.
        UITools::SetActive(shown->directionSprite2, isBeyond);
        UITools::SetActive(shown->directionSprite, !isBeyond);
    }
    if (isBeyond) HidePath();
    // The shot is played ahead only when its hit is within sight, else the path would tell what
    // the cue must not show.
    const bool hasPath = !isBeyond && ShowPath(sight, p);
    if (p.canSetNumbersOnBalls) ui().ballsNumberOverlay->Show();
    if (sight.target == AimSight::Target::None) {
        ShowNoTarget();
        return;
    }

    const float normDist = NormalDistance(sight);
    const Spread cueSpread = CueSpread(sight, normDist), objectSpread = ObjectSpread(sight, normDist);
    const Lengths lengths = SeparateLengths(sight, p);
    DisplayCueRebound(sight, sight.CueLineLength(lengths.cue), cueSpread.spread);
    DisplayObjectRebound(sight, Lerp(0, lengths.object, InverseLerp(90, 0, sight.CutAngle())),
                         objectSpread.spread);
    SetShearAndAlpha(params().canUseShear, cueSpread, objectSpread);
    if (!shown) return;
    // A path that brought the line of the cue ball replaces the rebound line, which would
    // otherwise be drawn twice. Beyond the cue's sight both rebounds go.
    if (isBeyond || hasPath) UITools::SetActive(shown->reboundCue, false);
    if (isBeyond) UITools::SetActive(shown->reboundObject, false);
    UITools::SetActive(shown->arrowSprite, false);
    UITools::SetActive(shown->ballAtTheEndOfDirection, !isBeyond);
    // Sets the default colour and no illegal mark for whatever ball is hit, where ShowTarget would
    // tell them apart.
    shown->SetObjectColor({});
    shown->SetIllegal(false);
}

CueAimingBase::Lengths CueAimingCueParamsAdvanced::SeparateLengths(const AimSight& sight,
                                                                   const TouchPositionParams& p) const {
    const PoolGameParams& game = params();
    const float more = p.isInTopView ? game.addAimLineLengthTop : game.addAimLineLength;
    const float own = !p.cue          ? 0
                      : p.isInTopView ? p.cue->aimLineLengthSeparate2D()
                                      : p.cue->aimLineLengthSeparate3D();
    // The view's multiplier acts on the cue's own length only, not on the addition. With 0.5 of
    // its own, 0.1 more and a multiplier of 1.5, the cue ball gets 0.6 and the object ball 0.85.
    // Without a cue both get just the addition.
    Lengths lengths{own + more, own * (p.isInTopView ? game.topAimLengthMult : game.aimLengthMult) + more};
    if (isEscape(sight, p)) lengths.cue *= game.ballLineLengthMultInSnooker;
    if (p.isControllingLookSpin) lengths = {lengths.cue * 0.01f, lengths.object * 0.01f};
    return lengths;
}
