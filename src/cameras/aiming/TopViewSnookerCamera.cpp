/*
 * Frames the table in two steps: Start works out a TableFraming for the chosen projection and
 * keeps it in settings, and each Update applies a copy of it to the camera. The table, the match
 * UI and the ball height come from the player's match, so a player must be known before Start.
 */
#include "cameras/aiming/TopViewSnookerCamera.h"

#include "cameras/aiming/AimedView.h"
#include "engine/render/Camera.h"
#include "play/PoolMatch.h"
#include "play/PoolMatchUI.h"
#include "play/PoolPlayerBase.h"
#include "play/PoolStarter.h"

PoolPlayerBase* TopViewSnookerCamera::player() const {
    return playerController ? playerController->player.Get() : playerBase.Get();
}

void TopViewSnookerCamera::SetPlayer(PoolPlayerBase* player) { playerBase = player; }

TableFraming::Subject TopViewSnookerCamera::SubjectFor(const PoolPlayerBase& player) const {
    const TableConfig& config = *player.match->starter->selectedTableConfig;
    return {*config.table, *player.match->ui, config.ballY(), scale, screenPadding};
}

TableFraming TopViewSnookerCamera::GetCameraSizeSettingsForPerspective(PoolPlayerBase& player,
                                                                       float wantedFov) const {
    return TableFraming::Perspective(SubjectFor(player), wantedFov);
}

TableFraming TopViewSnookerCamera::GetCameraSizeSettingsForOrthoNew(PoolPlayerBase& player) const {
    return TableFraming::OrthoNew(SubjectFor(player), fov);
}

void TopViewSnookerCamera::Start(Camera& cam, AimedView* controller, bool instant) {
    SnookerCameraBehaviour::Start(cam, controller, instant);
    PoolPlayerBase& seat = *player();
    switch (projectionType) {
    case ProjectionType::OrthoNew:
        settings = GetCameraSizeSettingsForOrthoNew(seat);
        break;
    case ProjectionType::Perspective:
        settings = GetCameraSizeSettingsForPerspective(seat, fov);
        break;
    case ProjectionType::OrthoOld:
        // Unlike the other two cases this one depends on the camera, whose orthographic size at
        // the moment of the start goes into the framing.
        settings = TableFraming::OrthoOld(SubjectFor(seat), cam.view.orthographicSize);
        break;
    }
    if (instant) Update();
}

void TopViewSnookerCamera::Update() {
    if (!camera) return;
    // A copy, so that settings stays as Start made it and the adjustment for the controls begins
    // afresh each frame.
    TableFraming shown = settings;
    if (PoolPlayerBase* seat = player()) shown.KeepClearOfControls(SubjectFor(*seat));
    // With yOffsetRange 0 to 1 and scaleRange 1 to 1.4, a yOffset of 0.5 gives 1.2.
    shown.ApplyTo(*camera, useScaleRange ? scaleRange.Lerp(yOffsetRange.InverseLerp(yOffset)) : 1);
}
