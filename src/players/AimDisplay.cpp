/*
 * Runs the aiming display of one seat, frame by frame. The frame first settles spin and cue
 * elevation in lastAngleSpinResult, and the aiming lines, the cue in the hands and the spin
 * preview then read them from there, so that step has to come first. How far the cue is pulled and
 * whether spin or looking around is being controlled decide which controls and which camera are
 * shown. The shear functions at the end answer separately how far the lines spread for the
 * controller in use.
 */
#include "players/PoolPlayerExtendedPos.h"

#include "aiming/AimingPressureConfig.h"
#include "aiming/CueAimingBase.h"
#include "aiming/PoolPlayerControllerSwipeOnTablePosition.h"
#include "aiming/SpinControl.h"
#include "aiming/SpinSelectButton.h"
#include "aiming/StrikeMotion.h"
#include "aiming/UICue.h"
#include "base/Vector3Ex.h"
#include "foundation/core/ConfigBase.h"
#include "foundation/switches/KoruTest.h"
#include "play/PoolGameType.h"
#include "play/PoolMatch.h"
#include "play/PoolMatchUI.h"
#include "play/PoolStarter.h"
#include "play/shots/HitInfo.h"
#include "players/CueAnimator.h"
#include "table/PoolBall.h"
#include "table/PoolBallEffects.h"

#include <algorithm>

// What a person sees while aiming, anew in every frame.

void PoolPlayerExtendedPos::DisplayTouchPositionSeparateClass() {
    // Nothing is redrawn while a stroke is under way or while this seat is not playing, so the
    // last picture stays.
    if (inDoHitBall || !isPlaying) return;
    RaiseCue();
    DrawAim();
    ShowCue();
    HoldCue();
    // While a ball is being nominated, the lines and the cue are still refreshed, but controls and
    // camera are left as they are.
    if (state == NominationState::IsNominating) return;
    ShowControlsForAim();
    // Setting spin forces the camera in any case; a pulled cue does so only where the top view
    // game is not allowed.
    ForceCamera(isControllingSpin() || (PulledPower() > 0 && !KoruTest::allowTopViewGame()));
}

// The mark of the spin shows where the tip can reach. What the person has chosen comes back once the way is
// free; not the height at which the table holds the mark, when he only moves it aside, or down in vain.
void PoolPlayerExtendedPos::RaiseCue() {
    // The table may hold the mark above the chosen height. Say 0 was chosen and 0.3 is shown: a
    // drag to x 0.2 and y 0.32 adds a rise of 0.02, below 0.05, so x is taken and the chosen
    // height stays 0. Only when the rises add up to 0.05 does the height count as chosen.
    constexpr float unsteady = 0.05f; // a finger that moves it aside
    // A spin that differs from the one left by the last frame was moved by the person, since this
    // function stores what it has set itself.
    if (const Vector3 set = GetSpin(); !(set == shownSpin)) {
        const bool isHeld = shownSpin.y > chosenSpin.y;
        // Summed over frames, as a slow drag moves the mark only a little in each. Downward moves
        // take away from the sum, but never below 0.
        spinRise = isHeld ? std::max(0.0f, spinRise + set.y - shownSpin.y) : 0;
        chosenSpin = {set.x, isHeld && spinRise < unsteady ? chosenSpin.y : set.y, set.z};
    } else if (!isControllingSpin()) {
        // Letting go ends the drag, so that small rises of separate touches do not add up.
        spinRise = 0;
    }
    // Starts from the chosen spin, not the shown one; otherwise a raised mark would become the new
    // choice and never come back down.
    lastAngleSpinResult = FindAngleSpin(*this, chosenSpin, maxAngleDeg, aimAngle);
    SpinSelectButton* button = ui().spinSelect.Get();
    if (button && button->cueHitControl) button->cueHitControl->SetSpin(lastAngleSpinResult.newSpin);
    // Read back after setting, so that the next frame compares like with like and does not take
    // our own change for the person's.
    shownSpin = GetSpin();
}

void PoolPlayerExtendedPos::DrawAim() {
    const PoolGameParams& params = game();
    const bool hasEffects = params.hasSpecialEffects;
    auto p = TouchPositionParams::Create(
        lastAngleSpinResult.newSpin, PulledPower(), &cue(), availableBalls, lastAngleSpinResult.angleDeg,
        canMoveCueBall, controller && controller->isInTopView(), ui().isControllingLookSpin());
    p.startTurnParams = &turnParams;
    p.nextAvailableBalls = nextAvailableBalls;
    const auto& pressures = AimingPressureConfig::instance()->configList;
    // Points into the list of the config itself; null when that list is empty.
    p.pressureConfig = pressures.empty() ? nullptr : &pressures.front();
    p.pressure = params.aimingPressure;
    p.forceShowBallMarks = state == NominationState::IsNominating;
    p.inMoveInAnimation = controller && controller->isInMoveInAnimation();
    p.canSetNumbersOnBalls = canSetNumbersOnBalls();
    // Where numbers can be put on the balls, desaturation is kept for a snookered player.
    p.canSetDesat = hasEffects && !turnParams.isFirstBreak &&
                    (!p.canSetNumbersOnBalls || match->gameType->currentHit->isSnookered);
    p.canHaveEffects = hasEffects && !params.hasSpecialEffectsLite;
    if (ConfigBase::instance()->isCollectingWithStarsEnabled())
        p.effectsFactor = InverseLerp(0, 8, static_cast<float>(cue().level));
    // A cue of level 4 gives 0.5.
    p.turnTime = turnTime;
    aimingBase->player = this;
    aimingBase->DisplayTouchPosition(p);

    if (!ui().isControllingLookSpin()) ui().ResetLookSpin();
}

// Turns the aimed ball on the spot as the chosen spin would, by an angle that grows with the
// seconds passed and so does not depend on the frame rate.
void PoolPlayerExtendedPos::PreviewSpin(float seconds) {
    const float power = PulledPower();
    if (!rotateBallWithSpin || !game().hasSpecialEffects || (power <= 0.01f && !isControllingSpin()))
        return aimingBall()->HideSpin();
    // With the cue at rest there is no power to derive a rotation from, so 0.2 stands in while the
    // spin is being set.
    const Vector3 turning = PoolPlayerBase::GetNewMotion(power > 0 ? power : 0.2f).angularVelocity;
    const float strength = rotRangeInverse.InverseLerp(lastAngleSpinResult.newSpin.Magnitude());
    const float angle = rotRange.Lerp(rotCurve(strength)) * seconds;
    if (PoolBallEffects* effects = aimingBall()->effects.Get()) effects->SetSpin(angle, turning);
    // Without an axis there is nothing to normalise or to turn about.
    if (Vector3Ex::IsZero(turning)) return;
    Quaternion& rotation = aimingBall()->body().currentTransform.rotation;
    rotation = Quaternion::AngleAxis(angle, turning.Normalized()) * rotation;
}

void PoolPlayerExtendedPos::ShowCue() {
    UICue* shown = ui().cue.Get();
    if (!shown) return;
    using Type = UICue::DisplayCueType;
    const PoolPlayerControllerSwipeOnTablePosition* view = swipeControlOnTablePosition.Get();
    if (state == NominationState::IsNominating) {
        shown->SetDisplayCueType(Type::Transparent);
        shown->HideLines();
    } else if (!view || view->canAim()) {
        // As soon as the cue begins to stand up, the drawn one fades, because HoldCue then shows
        // the one in the hands.
        shown->SetDisplayCueType(view && view->cueStandUp > 0 ? Type::Transparent : Type::Opague);
    } else {
        shown->SetDisplayCueType(Type::None);
        shown->HideLines();
    }
}

// While the person looks around, the cue is seen upright in their hands.
void PoolPlayerExtendedPos::HoldCue() {
    CueAnimator* held = ui().cueAnimator.Get();
    if (!held) return;
    const float standup = swipeControlOnTablePosition ? swipeControlOnTablePosition->cueStandUp : 0;
    // Shown only on the way up: at 0 the drawn cue suffices, and from 0.95 on it is gone.
    held->Owner().SetActive(0 < standup && standup < 0.95f);
    if (!held->IsActive()) return;
    const PoolStarter& starter = *match->starter;
    const CueAnimator::InnerTransform lying =
        CueAnimator::GetNormalPosition(*match, CueAnimator::DisplaceForPower(starter, PulledPower()),
                                       aimingBall()->GetTransform().Position(), aimAngle,
                                       lastAngleSpinResult.angleDeg, lastAngleSpinResult.newSpin);
    held->SetTransforms(lying, held->GetCueUprightPosition(starter, aimAngle, {}), standup);
}

// Power and spin make room for looking around, and the other way round.
void PoolPlayerExtendedPos::ShowControlsForAim() {
    PoolMatchUI& display = ui();
    const bool canLook = !game().disableLookSpin;
    if (display.isControllingLookSpin() != isWalking) ShowHintLine();
    if (PulledPower() > 0.01f && !hint.empty()) {
        hint.clear(); // he knows, and it lies over the cue
        ShowHintLine();
    }
    if (!canChangePowerAndSpinDisplay) return;
    if (isControllingSpin() || PulledPower() > 0.01f) {
        display.SetLookSpinActive(false);
        display.SetPowerAndSpinActive(true);
    } else if (display.isControllingLookSpin()) {
        display.SetLookSpinActive(canLook);
        display.SetPowerAndSpinActive(false);
    } else {
        display.SetLookSpinActive(canLook && !(controller && controller->isInTopView()));
        display.SetPowerAndSpinActive(true);
    }
    // Has to come last, as the branches above switch power and spin on together.
    if (game().disableSpin) display.SetSpinActive(false);
}

// -- How far the lines fan out

ControllerType PoolPlayerExtendedPos::ShownControllerType() const {
    return controller ? controller->definition.controllerType : activeCamera().controllerType;
}

bool PoolPlayerExtendedPos::HasShear() const {
    if (!game().canUseShear) return false;
    switch (ShownControllerType()) {
    case ControllerType::Touch:
        return spreadDef.useInTopView;
    case ControllerType::Swipe:
        return spreadDef.useInBottomView;
    default:
        return true;
    }
}

SpreadDefinition::SpreadSettings PoolPlayerExtendedPos::GetCueShear(float normDist, float dot) const {
    // Signs are dropped, so both sides spread alike: a distance of -0.4 and a dot of -0.8 are
    // looked up as 0.4 and 0.2.
    return HasShear() ? spreadDef.GetCueSpread(std::fabs(normDist), 1 - std::fabs(dot), ShownControllerType())
                      : SpreadDefinition::NoSpread();
}

SpreadDefinition::SpreadSettings PoolPlayerExtendedPos::GetObjectShear(float normDist, float dot) const {
    return HasShear()
               ? spreadDef.GetObjectSpread(std::fabs(normDist), 1 - std::fabs(dot), ShownControllerType())
               : SpreadDefinition::NoSpread();
}
