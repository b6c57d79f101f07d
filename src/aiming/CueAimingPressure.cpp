/*
 * Lets the aim swing to and fro as the power rises, and limits the lines by the pressure on the
 * player. Each call first moves the swing on by the real time passed, then builds the sight from
 * the swayed angle, so cue and lines all follow it. The swing lives in angleDisp and angleDir
 * between frames and goes on even when the aim hits nothing.
 */
#include "aiming/AimingPressureConfig.h"
#include "aiming/CueAimingSchemes.h"
#include "aiming/UICue.h"
#include "engine/core/GameClock.h"
#include "play/PoolMatchUI.h"
#include "play/PoolPlayerBase.h"
#include "ui/tools/UITools.h"

#include <numbers>

void CueAimingPressure::Sway(float shakeAmplitude, float minPowerShake, float power) {
    angleDisp += GameClock::Current().RealDelta() * angleDir;
    if (std::fabs(angleDisp) >= 1) {
        // Clamped to the end before turning round, so a long frame cannot carry it outside the
        // range. The sine below slows the swing towards both ends.
        angleDisp = std::copysign(1.0f, angleDisp);
        angleDir = -angleDisp;
    }
    // Nothing at minPowerShake, all of it at full power: with a minimum of 0.5, a power of 0.75
    // gives half the amplitude.
    const float amplitude = Lerp(0, shakeAmplitude, InverseLerp(minPowerShake, 1, power));
    playerAngleDisplace = std::sin(angleDisp * std::numbers::pi_v<float> / 2) * amplitude;
}

void CueAimingPressure::DisplayTouchPosition(const TouchPositionParams& p) {
    const AimingPressureParams limits = p.pressureConfig ? p.pressureConfig->ParamsForPressure(p.pressure)
                                                         : AimingPressureConfig::instance()->GetParams();
    Sway(limits.shakeAmplitude, limits.minPowerShake, p.power);
    const float angle = aimAngle() + playerAngleDisplace;
    const AimSight sight(*player, angle);
    if (!sight.isColliding()) return;

    const auto upTo = [&](float longest) {
        // The radius wins over a shorter limit, so the line is never shorter than that.
        return std::max(sight.radius, std::min(sight.distance, longest));
    };
    const float aimLine = upTo(limits.AimLineMaxLen * (p.isInTopView ? p.multForTopView : 1));
    const bool isShort = aimLine < sight.distance;
    PointCue(sight, p, sight.At(aimLine), p.power, angle, true);
    UICue* shown = cue();
    if (shown) {
        UITools::SetActive(shown->directionSprite2, true);
        if (isShort) UITools::SetActive(shown->ballAtTheEndOfDirection, false);
        if (shown->directionContainer && shown->directionSprite)
            UICue::Line(*shown->directionContainer, *shown->directionSprite, sight.origin,
                        sight.At(upTo(limits.CueVisualizationMaxLen)));
    }
    FinishCue(p);
    if (aimLine < limits.CueVisualizationMaxLen)
        ShowPath(sight, p);
    else
        HidePath();
    if (isShort || sight.target == AimSight::Target::None) {
        ShowNoTarget();
        return;
    }

    const Spread cueSpread = CueSpread(sight, 1), objectSpread = ObjectSpread(sight, 1);
    float longest = LineLengths(p, p.lengthDistance).object;
    if (p.isControllingLookSpin) longest *= 0.01f;
    // Multiplies with the cut for looking around: when both apply, 0.5 shrinks to 0.00005.
    if (limits.ForwardAimMaxLen <= aimLine) longest *= 0.01f; // long shots do not tell
    DisplayObjectRebound(sight, sight.ObjectLineLength(longest), objectSpread.spread);
    if (!p.isControllingLookSpin) DisplayBackArrow(sight, p);
    SetShearAndAlpha(params().canUseShear, cueSpread, objectSpread);
    ShowTarget(sight, p);
    if (!shown) return;
    UITools::SetActive(shown->reboundCue, false);
    if (!p.isControllingLookSpin) return;
    UITools::SetActive(shown->arrowSprite, false);
    UITools::SetActive(shown->ballAtTheEndOfDirection, hasBallAtTheEndWhenStandup);
}
