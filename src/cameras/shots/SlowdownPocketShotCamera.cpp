#include "cameras/shots/SlowdownPocketShotCamera.h"

#include "base/Vector3Ex.h"
#include "cameras/shots/SlowMotionFacts.h"
#include "table/PocketDefinition.h"

void SlowdownPocketShotCamera::Init(const Settings& used, const CollisionEvent& pot) {
    settings = &used;
    pocketPos = pot.pot->currentTransform.position;
    startTime = pot.time - settings->timeBeforePocket;
    endTime = pot.time + settings->timeAfterPocket;
}

void SlowdownPocketShotCamera::Start(DramaticShotCameraManager& startedBy, const UpdateParams& up) {
    DramaticShotCameraBase::Start(startedBy, up);
    fwdDirectionOfCamera = up.currentCameraSettings.rotation * Axis::forward;
}

DramaticShotCameraBase::CameraSettings SlowdownPocketShotCamera::Update(const UpdateParams&) {
    const TableConfig& table = *manager->tableConfig;
    const Vector3 pocket = Vector3Ex::OnGround(pocketPos, table.ballY());
    const Vector3 intoTable = table.table->GetClosestPocket(pocket)->GetTransform().Forward();
    const float side = settings->useRightDirection +
                       settings->useFwdDirection * MathEx::SignZeroPositive(fwdDirectionOfCamera.x);
    const Vector3 position = pocket + intoTable * settings->distanceFromPocket +
                             Axis::up * settings->heightAbovePocket + Axis::right * side;
    return SlowMotionFacts::View(position,
                                 pocket + Vector3Ex::RotateBasedOnFwd(intoTable, settings->ballViewOffset),
                                 settings->fov, 0);
}
