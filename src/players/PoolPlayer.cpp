#include "players/PoolPlayer.h"

#include "aiming/PoolPlayerControllerSwipe.h"
#include "aiming/StrikeMotion.h"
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

void PoolPlayerExtended::Init(PoolMatch& poolMatch, int seat) {
    PoolPlayer::Init(poolMatch, seat);
    aimDirectionSelect = std::make_unique<SelectInitialAimDirectionLine>();
}
