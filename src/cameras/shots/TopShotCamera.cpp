#include "cameras/shots/TopShotCamera.h"

#include "cameras/shots/ShotCameraController.h"
#include "engine/core/SceneObject.h"
#include "engine/render/Camera.h"
#include "table/BallTable.h"

void TopShotCamera::Init(ShotCameraController& forController, const BallTable& table, const PoolMatchUI& ui) {
    controller = &forController;
    const bool hasSpots = !table.ballPositions.empty();
    const float ballY = hasSpots ? table.ballPositions.front().positionTransform->transform.Position().y : 0;
    const TableFraming::Subject subject{table, ui, ballY, scale, screenPadding};
    switch (projectionType) {
    case ProjectionType::OrthoNew:
        settings = TableFraming::OrthoNew(subject, fov);
        break;
    case ProjectionType::Perspective:
        settings = TableFraming::Perspective(subject, fov);
        break;
    case ProjectionType::OrthoOld:
        settings = TableFraming::OrthoOld(subject, camera() ? camera()->view.orthographicSize : 0);
        break;
    }
}

void TopShotCamera::Update() {
    const float wider = useScaleRange ? scaleRange.Lerp(yOffsetRange.InverseLerp(0)) : 1;
    if (camera()) settings.ApplyTo(*camera(), wider);
}
