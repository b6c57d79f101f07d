#include "players/PoolPlayer.h"

#include "aiming/AimSight.h"
#include "aiming/AimingPressureConfig.h"
#include "aiming/CueAimingSchemes.h"
#include "aiming/PoolPlayerControllerSwipe.h"
#include "aiming/StrikeMotion.h"
#include "aiming/UICue.h"
#include "base/Vector3Ex.h"
#include "cameras/aiming/LookAroundCamera.h"
#include "play/PoolMatch.h"
#include "play/PoolMatchUI.h"
#include "play/PoolStarter.h"
#include "play/shots/AimedWay.h"
#include "players/CueAnimator.h"
#include "players/InitialAim.h"
#include "table/PoolBall.h"

DESCRIBED(PoolPlayer)
DESCRIBED(PoolPlayerExtended)

PoolPlayerController* PoolPlayer::ControllerFor(const CameraDefinition& camera) const {
    const bool isSwipe = camera.controllerType == ControllerType::Swipe ||
                         camera.controllerType == ControllerType::SwipeOnTable;
    return isSwipe ? swipeControl.Get() : PoolPlayerExtendedPos::ControllerFor(camera);
}

// No cue breaks harder than it strikes.
KoruPhysics::MotionParams PoolPlayer::GetNewMotion(float normPower, float angle) const {
    return ::GetNewMotion(aimingBall()->body(), AimDirection(angle),
                          cue().speedRange().Lerp(powerCurve(normPower)), GetSpin());
}

float PoolPlayer::GetMaxLineLength() const {
    if (dynamic_cast<const CueAimingDot*>(usedAimingBase())) return 0;
    if (!dynamic_cast<const CueAimingPressure*>(usedAimingBase())) return 1000;
    const float pressure = match->starter->gameParams->aimingPressure;
    return AimingPressureConfig::instance()->GetParamsForPressure(pressure).AimLineMaxLen;
}

void PoolPlayer::PlaceCueBall(Vector3 desiredPosition) {
    const AimSight before(*this, aimAngle);
    PoolPlayerExtendedPos::PlaceCueBall(desiredPosition);
    const Vector3 way = Vector3Ex::OnGround(before.ghost - aimingBall()->body().currentTransform.position);
    if (!before.isColliding() || Vector3Ex::IsZero(way)) return;
    aimAngle = AngleForAim(way);
    if (controller) controller->SetAimAngle(aimAngle);
}

// Whoever has stood up holds the cue beside him, and it comes along.
void PoolPlayer::HoldCue() {
    CueAnimator* held = match->ui->cueAnimator.Get();
    const bool isBehindCue = controller && controller == swipeControl;
    const auto* view =
        dynamic_cast<const LookAroundCamera*>(isBehindCue ? swipeControl->ShownCamera() : nullptr);
    if (!held || !view || !view->camera) return PoolPlayerExtendedPos::HoldCue();
    const LookAroundCamera::HeldCue place = view->CueInHand();
    held->Owner().SetActive(place.standup > 0);
    if (!held->IsActive()) return;
    if (UICue* onTable = match->ui->cue.Get()) onTable->SetDisplayCueType(UICue::DisplayCueType::None);
    const auto lying =
        CueAnimator::GetNormalPosition(*match, 0, aimingBall()->GetTransform().Position(), aimAngle,
                                       lastAngleSpinResult.angleDeg, lastAngleSpinResult.newSpin);
    held->SetTransforms(lying, {.position = place.position, .lookAtPosition = place.lookAtPosition},
                        place.standup);
}

void PoolPlayerExtended::Init(PoolMatch& poolMatch, int seat) {
    PoolPlayer::Init(poolMatch, seat);
    aimDirectionSelect = std::make_unique<SelectInitialAimDirectionLine>();
}
