/*
 * Gives the steering schemes their common way to the player, the match and its camera, with some
 * calculations they share. EnterControl has to come first, because the accessors go from the
 * player to the match and on to display and table without checks. Setting the aim is the exception
 * and does nothing while there is no player.
 */
#include "aiming/PoolPlayerController.h"

#include "aiming/MoveControl.h"
#include "aiming/SpinControl.h"
#include "aiming/SpinSelectButton.h"
#include "aiming/StrikeMotion.h"
#include "cameras/CameraBehavioursDB.h"
#include "engine/render/Camera.h"
#include "play/PoolGameType.h"
#include "play/PoolMatch.h"
#include "play/PoolMatchUI.h"
#include "play/PoolPlayerBase.h"
#include "play/PoolStarter.h"
#include "table/PoolBall.h"

#include <cmath>

DESCRIBED(PoolPlayerController)

PoolBall& PoolPlayerController::aimingBall() const { return *player->aimingBall(); }
bool PoolPlayerController::canMoveBall() const { return player->canMoveCueBall; }
PoolMatch& PoolPlayerController::match() const { return *player->match; }
PoolMatchUI& PoolPlayerController::ui() const { return *match().ui; }
const TableConfig& PoolPlayerController::table() const { return *match().starter->selectedTableConfig; }
Camera* PoolPlayerController::perspectiveCamera() const { return ui().perspectiveCamera.Get(); }

void PoolPlayerController::SetAimAngle(float angle) {
    if (player) player->aimAngle = angle;
}

bool PoolPlayerController::isControllingLookSpin() const { return ui().isControllingLookSpin(); }

void PoolPlayerController::EnterControl(PoolPlayerBase& newPlayer, const CameraDefinition& view, bool) {
    player = &newPlayer;
    definition = view;
}

CameraBehavioursDB& PoolPlayerController::cameras() const {
    // The table's configuration must name a database that exists, since the result is used as a
    // reference.
    return *CameraBehavioursDB::GetInstance(table().cameraBehaviourDBName);
}

void PoolPlayerController::TakeCamera(CameraGroupType group, SnookerCameraType type) {
    const SnookerCameraBehaviour* entry = cameras().GetSnookerCamera(group, type);
    // Each scheme works on its own clone, because it writes offsets into it. When the group has no
    // such camera the field is emptied, so no earlier view's behaviour remains.
    cameraBeh = entry ? entry->Clone() : nullptr;
}

InputControl::InputControlData& PoolPlayerController::touchInput() const {
    const Ref<InputControl>& widget = ui().inputControlWidget;
    return widget ? widget->myControlData : InputControl::controlData();
}

float PoolPlayerController::SmoothSpeed(float old, float now, float influence, float seconds) {
    // The exponent makes the result independent of the frame rate: with an influence of 0.5, half
    // of the old speed is left after a sixtieth of a second and a quarter after a thirtieth.
    return Lerp(now, old, std::pow(influence, 60 * seconds));
}

bool PoolPlayerController::isMovingCueBall() const {
    return ui().moveControl && ui().moveControl->isMoving();
}

bool PoolPlayerController::isControllingSpin() const {
    const Ref<SpinSelectButton>& button = ui().spinSelect;
    return button && button->cueHitControl && button->cueHitControl->isControllingSpin();
}

bool PoolPlayerController::AimTouchesAvailableBall() const {
    const KoruPhysics::Collision hit = SphereCastCueBall(*player);
    // The tag has to be tested before the user data is read as a ball, since the cue ball may meet
    // other bodies first.
    if (!hit.isColliding || hit.collidingBody2()->tag != PoolGameType::PoolBallTag) return false;
    return std::ranges::count(player->availableBalls, hit.collidingBody2()->GetUserData<PoolBall>()) > 0;
}

Vector3 PoolPlayerController::ToWorldPosition(const Camera& camera, Vector3 screenPoint) {
    const Ray ray = camera.ScreenToRay({screenPoint.x, screenPoint.y});
    const std::optional<float> distance = ray.HitPlane(movePlanePoint, Axis::up);
    // A miss gives the zero vector, at height 0 and not at the plane's.
    return distance ? ray.At(*distance) : Vector3{};
}
