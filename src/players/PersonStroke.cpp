/*
 * Turns the power a person lets go into a strike and winds up the display around it. HitBall fixes
 * the angle and the motion at the moment of release; then either DoHitBall swings the cue first or
 * FinalHitBall follows at once. FinalHitBall gathers the values of the hit, clears the person's
 * controls through FinishShot and passes the hit to the match. inDoHitBall is true during the
 * swing and keeps a second release out. The last methods pose the cue and move the view while the
 * shot is shown.
 */
#include "players/PoolPlayerExtendedPos.h"

#include "aiming/CueAimingBase.h"
#include "aiming/MoveControl.h"
#include "aiming/PoolPlayerControllerSwipeOnTablePosition.h"
#include "aiming/SpinControl.h"
#include "aiming/SpinSelectButton.h"
#include "aiming/StrikeMotion.h"
#include "aiming/UIAimPowerVisualisation.h"
#include "aiming/UICue.h"
#include "aiming/UICueStrength.h"
#include "engine/core/GameClock.h"
#include "play/PoolGameType.h"
#include "play/PoolMatch.h"
#include "play/PoolMatchUI.h"
#include "play/display/SnookerScoreBoard.h"
#include "players/CueAnimator.h"
#include "players/FirstSteps.h"
#include "table/BallMarkersOptimal.h"
#include "table/PoolBall.h"

#include <algorithm>

// From the power that is let go to the ball that rolls.

using KoruPhysics::MotionParams;

void PoolPlayerExtendedPos::OnStrengthDragComplete(float power) {
    // Written as a negation so that a power that is not a number is turned away along with zero
    // and below.
    if (!(power > 0) || !isPlaying || inDoHitBall || state == NominationState::IsNominating) return;
    controller = nullptr; // no finger turns the aim any more
    if (ui().moveControl) ui().moveControl->Hide();
    HitBall(power);
}

void PoolPlayerExtendedPos::HitBall(float normalizedPower) {
    const float angle = aimAngle + aimingBase->playerAngleDisplace;
    // Worked out before the swing, so a change of aim or spin during it does not alter the speed
    // or turning the ball gets.
    const MotionParams motion = GetNewMotion(normalizedPower, angle);
    if (animateHitBall)
        Start(stroke, DoHitBall(normalizedPower, angle, GetSpin(), motion));
    else
        FinalHitBall(motion, normalizedPower, angle, GetSpin());
}

// -- What the strike gives the ball

MotionParams PoolPlayerExtendedPos::GetNewMotion(float normPower, float angle) const {
    // The power goes through the curve first, and the cue turns the result into a speed that may
    // differ for the first break.
    const float speed = cue().GetSpeedForPower(powerCurve(normPower), turnParams.isFirstBreak);
    return GetNewNewMotion(aimingBall()->body(), AimDirection(angle), speed, GetSpin());
}

MotionParams PoolPlayerExtendedPos::GetNewNewMotion(const KoruPhysics::PhysicsBody& body,
                                                    Vector3 pointingDirection, float speed,
                                                    Vector3 spinSetting) const {
    const KoruPhysics::Shape& shape = *body.shape;
    const Vector3 forward = pointingDirection.Normalized(), side = Cross(-forward, Axis::up).Normalized();
    // Points from the ball's centre to where the tip touches: straight behind the ball without
    // spin, moved sideways by x and up by y.
    const Vector3 tip = (side * spinSetting.x + Axis::up * spinSetting.y - forward).Normalized();

    const float energy = 0.5f * shape.mass * speed * speed;
    // The strike's energy is shared between rolling on and turning. Mass 0.2 and speed 2 give 0.4;
    // spin (0.3, 0.4) has length 0.5, and with a cue spin of 0.5 turning takes 0.1 and 0.3 is left
    // for moving.
    const float turning = energy * Vector2{spinSetting.x, spinSetting.y}.Magnitude() * cue().spin();
    // If turning claims more than there is, the ball gets no speed; a negative rest would make the
    // square root below not a number.
    const float moving = std::max(0.0f, energy - turning);
    // Solves the energy formulas for speed: 0.3 at mass 0.2 gives the root of 3, about 1.73. The
    // height is dropped from the direction, so the ball starts level even under a tilted aim.
    return {Vector3{forward.x, 0, forward.z}.Normalized() * std::sqrt(2 * moving / shape.mass),
            Cross(tip * shape.GetDistanceToSurface(), forward).Normalized() *
                std::sqrt(2 * turning / shape.MomentOfInertia())};
}

Vector3 PoolPlayerExtendedPos::GetSpin() const {
    return ui().spinSelect ? ui().spinSelect->relativeRadiusVector : Vector3{};
}

AngleSpinResult PoolPlayerExtendedPos::GetAngleSpinResult() const {
    return FindAngleSpin(*this, GetSpin(), maxAngleDeg, aimAngle);
}

// -- The stroke that is seen

// The cue swings back and through the ball; the ball leaves when the tip reaches it. Whatever takes the turn
// away meanwhile ends the routine, and the ball stays.
Routine PoolPlayerExtendedPos::DoHitBall(float normalizedPower, float totalAimAngle, Vector3 spin,
                                         MotionParams newMotion) {
    inDoHitBall = true;
    const AngleSpinResult raised = FindAngleSpin(*this, spin, maxAngleDeg, aimAngle);
    auto p = TouchPositionParams::Create(raised.newSpin, normalizedPower, &cue(), availableBalls,
                                         raised.angleDeg, false, false, false);

    // The cue is drawn back beyond where the chosen power holds it, up to full power. With a
    // factor of 1 and 0.2 added, 0.5 would go back to 0.7 and 0.9 to 1.
    const float backPower = Clamp01(normalizedPower * multWithNormTime + addToNormTime);
    const FloatRange displace = ui().cue ? ui().cue->cueDisplaceWithPower : FloatRange{};
    const float here = displace.Lerp(normalizedPower), back = displace.Lerp(backPower);
    const float speed = newMotion.velocity.Magnitude() * velocityMult;
    // A soft strike would take for ever, and one that is all spin even longer.
    const float wanted = 2 * back - here,
                duration = std::min(wanted / std::max(speed, 1e-3f), maxStrokeDuration);
    // A path of zero gives zero seconds, and both swings then end without waiting a frame.
    const float share = wanted > 0 ? duration / wanted : 0; // seconds for each metre
    co_await SwingCue(p, normalizedPower, backPower, (back - here) * share);
    co_await SwingCue(p, backPower, 0, back * share);

    // Cleared before the strike, so that whatever the match calls in turn finds the swing over.
    inDoHitBall = false;
    FinalHitBall(newMotion, normalizedPower, totalAimAngle, raised.newSpin);
}

// Holds p by reference across frames. That works because p lives in DoHitBall, which stays
// suspended until this routine ends.
Routine PoolPlayerExtendedPos::SwingCue(TouchPositionParams& p, float fromPower, float toPower,
                                        float duration) {
    for (float time = 0; time < duration;) {
        const float seconds = GameClock::Current().Delta();
        p.cue = &cue(); // it may have been changed
        // The shown power follows the ramp with a lag, and the forward swing goes on from wherever
        // the backward one left p.power, so the cue does not jump between them.
        p.power = Lerp(p.power, Lerp(fromPower, toPower, time / duration), seconds * cueLerpSpeed);
        aimingBase->player = this;
        aimingBase->DisplayTouchPosition(p);
        if (ui().powerVisualisation) ui().powerVisualisation->Hide();
        time += seconds;
        co_await NextFrame{};
    }
}

void PoolPlayerExtendedPos::EndStroke() {
    stroke.Stop();
    // A stopped routine never reaches its own line that clears the flag; left set, it would make
    // OnStrengthDragComplete refuse later releases.
    inDoHitBall = false;
}

// -- The strike

void PoolPlayerExtendedPos::FinalHitBall(const MotionParams& newMotion, float normPower, float angle,
                                         Vector3 spin) {
    PoolBall& ball = *aimingBall();
    HitBallParams hit;
    // Read at the strike and not at the release, so with an animated stroke this is where the ball
    // lies after the swing.
    hit.cueBallPosition = ball.body().currentTransform.position;
    hit.cueBallRotation = ball.body().currentTransform.rotation;
    hit.newVelocity = newMotion.velocity;
    hit.newAngularVelocity = newMotion.angularVelocity;
    hit.angle = angle;
    hit.normPower = normPower;
    hit.spin = spin;
    hit.verticalAngle = FindAngleSpin(*this, spin, maxAngleDeg, angle).angleDeg;
    const std::optional<int> index = match->getBallIndex(&ball);
    // Stays unset when the match does not know the ball, so no negative index is passed on.
    if (index && *index >= 0) hit.aimingBall = index;
    hit.useIntegrateSym = useIntegrateDeltaTime;
    hit.symDeltaTime = symDeltaTime;
    hit.integrateDeltaTime = integrateDt;
    FirstSteps::OnStrike();
    // Comes after hit is filled and before the match gets it. FinishShot resets the chosen spin,
    // but hit already carries its own copy.
    FinishShot();
    MatchHitBall(hit);
}

void PoolPlayerExtendedPos::FinishShot() {
    canMoveCueBall = false;
    // From here OnStrengthDragComplete turns releases away until isPlaying is set again.
    isPlaying = false;
    PoolMatchUI& display = ui();
    display.HideAllPlayerItems();
    display.ResetLookSpin();
    if (display.cueStrength) display.cueStrength->SetEnableDrag(false);
    if (display.cue) {
        display.cue->Owner().SetActive(true); // a pocket may not have been called in time
        display.cue->HideLines();
    }
    if (display.powerVisualisation) display.powerVisualisation->Hide();
    ResetSpin();
    if (display.ballMarkers) display.ballMarkers->HideMarkers();
    match->SetEffectsIntensity(0, true);
    match->HideBallsSpin();
    GiveColoursBack();
    display.snookerScoreBoard->TopViewDisable(false);
    if (swipeControlOnTablePosition) swipeControlOnTablePosition->forceLookSpin = false;
}

// Those that could not be hit were grey.
void PoolPlayerExtendedPos::GiveColoursBack() const {
    for (const Ref<PoolBall>& ball : match->balls)
        ball->SetDesat(0);
}

void PoolPlayerExtendedPos::ResetSpin() {
    if (SpinSelectButton* button = ui().spinSelect.Get()) {
        button->Close();
        button->ResetSpin();
    }
    // Cleared even when there is no spin button, so the next shot does not inherit this one's
    // spin.
    chosenSpin = shownSpin = {};
}

// -- While the shot is shown

void PoolPlayerExtendedPos::ControlCueDuringShot(CueAnimator& cueAnimator, const HitBallParams& hitParams,
                                                 float time, float) {
    PoseCueDuringShot(cueAnimator, *this, hitParams, time);
}

void PoolPlayerExtendedPos::OnPlayerHitProgress(const PlayerHitProgressParams& progress) {
    // Hides the cue once standing up is nearly done: shown at 0.9, gone from 0.95.
    if (ui().cueAnimator) ui().cueAnimator->Owner().SetActive(progress.standupiness < 0.95f);
    PoolPlayerControllerSwipeOnTablePosition* view = swipeControlOnTablePosition.Get();
    if (!view) return;
    using Mode = PoolPlayerControllerSwipeOnTablePosition::Mode;
    // Two ways in: the view already spectates, or the player has fully stood up and the aim may
    // change after a hit. The second also switches the mode, so later calls come in by the first.
    if (view->mode() == Mode::Spectate || (changeAimAngleAfterHit && progress.standupiness >= 1)) {
        aimAngle = SpectatorAim();
        if (view->mode() != Mode::Spectate) view->SetModeToSpectate();
    }
    // Where the game type moves the camera itself, the gradual change of view and the update of
    // the controls below are skipped.
    if (match->gameType->isControllingCamera()) return view->SetModeToSpectate();
    view->SwitchFromPlayToSpectate(progress);
    view->UpdateControls();
}
