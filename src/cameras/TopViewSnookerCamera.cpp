/*
 * Shows the whole table from above, for a controller's player or one set directly. Start measures
 * table, boards and screen once, by the chosen projection, and keeps the result in settings.
 * Update only writes that result to the camera, so a change of screen or boards counts from the
 * next Start. The orthographic size alone can also follow yOffset.
 */
#include "cameras/TopViewSnookerCamera.h"

#include "aiming/PoolPlayerController.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "engine/widgets/Widget.h"
#include "play/PoolMatch.h"
#include "play/PoolMatchUI.h"
#include "play/PoolPlayerBase.h"
#include "play/PoolStarter.h"

namespace {

const Quaternion lookingDown = Quaternion::Euler(90, 0, 0);

float HalfFieldTangent(float fov) { return std::tan(fov * 0.5f * degreesToRadians); }

// The part of the screen's height that the boards along its upper edge take.
float HeaderHeight(const PoolMatchUI& ui) {
    if (!ui.header || !ui.uiCamera) return 0;
    const Box::Corners corners = ui.header->WorldCorners();
    return std::fabs(ui.uiCamera->WorldToViewport(corners[0]).y - ui.uiCamera->WorldToViewport(corners[1]).y);
}

const TableConfig& TableOf(const PoolPlayerBase& player) {
    return *player.match->starter->selectedTableConfig;
}

} // namespace

PoolPlayerBase* TopViewSnookerCamera::player() const {
    // A controller goes first; the player given to SetPlayer counts only without one.
    return playerController ? playerController->player.Get() : playerBase.Get();
}

void TopViewSnookerCamera::SetPlayer(PoolPlayerBase* player) { playerBase = player; }

TopViewSnookerCamera::Settings
TopViewSnookerCamera::GetCameraSizeSettingsForPerspective(PoolPlayerBase& player, float wantedFov) const {
    const TableConfig& table = TableOf(player);
    const PoolMatchUI& ui = *player.match->ui;
    const Rect view = ui.activeCameraRect;
    const float a = 2.3f * table.table->tableSize().x * scale, b = 2.3f * table.table->tableSize().z * scale;
    const float tangent = HalfFieldTangent(wantedFov);
    // With a view of 1, boards of 0.15 and padding of 0.025, 0.8 is left. A shorter side of 1.6 at
    // 60 degrees then needs 1.25 * 1.6 / 1.155, about 1.73 above the balls. Boards and padding
    // must leave some height, or the division fails.
    const float upright =
        view.height / (view.height - HeaderHeight(ui) - 2 * screenPadding) * std::min(a, b) / (2 * tangent);
    const float across = std::max(a, b) *
                         (view.width / (view.width - 2 * screenPadding) / Screen::Current().Aspect()) /
                         (2 * tangent);
    return {.rot = lookingDown,
            .pos = {0, table.ballY() + std::max(upright, across), 0},
            .usePerspective = true,
            .fov = wantedFov};
}

TopViewSnookerCamera::Settings
TopViewSnookerCamera::GetCameraSizeSettingsForOrthoNew(PoolPlayerBase& player) const {
    // Gives rotation and position as well; the orthographic view keeps this height and replaces
    // only the size.
    Settings found = GetCameraSizeSettingsForPerspective(player, fov);
    const TableConfig& table = TableOf(player);
    const PoolMatchUI& ui = *player.match->ui;
    const float a = 2.3f * table.table->tableSize().x * scale, b = 2.3f * table.table->tableSize().z * scale;
    const float seen = (found.pos.y - table.ballY()) * 2 * HalfFieldTangent(found.fov);
    const float margins = 2 * screenPadding;
    const float width = ui.activeCameraRect.width * static_cast<float>(Screen::Current().Width());
    const float height = ui.activeCameraRect.height * static_cast<float>(Screen::Current().Height());
    // Half the height seen, by whichever side needs more. The first term is reckoned across the
    // picture and brought to its height by height / width; the second adds the boards, which take
    // room only from the height.
    found.orthoSize =
        std::max(height * ((margins * (width * seen / height) * 0.5f + std::max(a, b)) * 0.5f) / width,
                 (seen * (HeaderHeight(ui) + margins) * 0.5f + std::min(a, b)) * 0.5f);
    found.usePerspective = false;
    return found;
}

TopViewSnookerCamera::Settings TopViewSnookerCamera::SettingsForOrthoOld(PoolPlayerBase& player) const {
    const Vector3 size = TableOf(player).table->tableSize();
    const PoolMatchUI& ui = *player.match->ui;
    float header = 0;
    if (ui.header) {
        const Box::Corners corners = ui.header->WorldCorners();
        header = std::fabs(corners[0].y - corners[1].y);
    }
    // The z shift uses the size the camera has now, before Update writes the new one. With boards
    // 0.2 high and a present size of 1.5 it is 0.15.
    return {.rot = lookingDown,
            .orthoSize =
                std::max(size.x * 2.2f / ui.activeCameraRect.width * 0.5f / Screen::Current().Aspect(),
                         (size.z * 2.2f + header) / ui.activeCameraRect.height * 0.5f),
            .pos = {0, 10, header * 0.5f * camera->view.orthographicSize}};
}

void TopViewSnookerCamera::Start(Camera& cam, PoolPlayerController* controller, bool instant) {
    // The base goes first, because player() and SettingsForOrthoOld read the controller and camera
    // from members, not from these arguments.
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
        settings = SettingsForOrthoOld(seat);
        break;
    }
    // Otherwise the new settings wait for the next Update.
    if (instant) Update();
}

void TopViewSnookerCamera::Update() {
    if (!camera) return;
    Camera::View& view = camera->view;
    if (settings.usePerspective) {
        view.fieldOfView = settings.fov;
    } else {
        // Where yOffset lies in its range picks the factor: 1 in a range of 0 to 2 is halfway, so
        // a scaleRange of 1 to 1.5 gives 1.25 and a size of 1.2 becomes 1.5.
        const float wider = useScaleRange ? scaleRange.Lerp(yOffsetRange.InverseLerp(yOffset)) : 1;
        view.orthographicSize = settings.orthoSize * wider;
    }
    camera->GetTransform().SetPose(settings.pos, settings.rot);
    view.isOrthographic = !settings.usePerspective;
}
