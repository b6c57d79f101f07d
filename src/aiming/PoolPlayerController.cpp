#include "aiming/PoolPlayerController.h"

#include "engine/render/Camera.h"
#include "play/PoolMatch.h"
#include "play/PoolMatchUI.h"
#include "play/PoolPlayerBase.h"
#include "play/PoolStarter.h"
#include "table/PoolBall.h"

DESCRIBED(PoolPlayerController)

PoolBall& PoolPlayerController::aimingBall() const { return *player->aimingBall(); }
bool PoolPlayerController::canMoveBall() const { return player->canMoveCueBall; }
PoolMatch& PoolPlayerController::match() const { return *player->match; }
PoolMatchUI& PoolPlayerController::ui() const { return *match().ui; }
const TableConfig& PoolPlayerController::table() const { return *match().starter->selectedTableConfig; }
Camera* PoolPlayerController::perspectiveCamera() const { return ui().perspectiveCamera.Get(); }

float PoolPlayerController::aimAngle() const { return player->aimAngle; }

void PoolPlayerController::SetAimAngle(float angle) {
    if (player) player->aimAngle = angle;
}

bool PoolPlayerController::isControllingLookSpin() const { return ui().isControllingLookSpin(); }

void PoolPlayerController::EnterControl(PoolPlayerBase& newPlayer, const CameraDefinition& view, bool) {
    player = &newPlayer;
    definition = view;
}

Vector3 PoolPlayerController::ToWorldPosition(const Camera& camera, Vector3 screenPoint) {
    const Ray ray = camera.ScreenToRay({screenPoint.x, screenPoint.y});
    const std::optional<float> distance = ray.HitPlane(movePlanePoint, Axis::up);
    return distance ? ray.At(*distance) : Vector3{};
}
