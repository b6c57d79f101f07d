/*
 * Draws a second view of the table into a texture and shows it in a widget. Show copies the first
 * top view of the table's content, starts it on the top camera and turns the owner on. From then
 * on RenderToTexture runs in every frame and keeps texture and frame in step with the screen.
 * Hiding or disabling switches the camera off again.
 */
#include "cameras/TopViewCameraRender.h"

#include "cameras/CameraBehavioursDB.h"
#include "engine/render/Camera.h"
#include "engine/render/RenderTexture.h"
#include "engine/render/Screen.h"
#include "play/PoolMatch.h"
#include "play/PoolMatchUI.h"
#include "play/PoolPlayerBase.h"
#include "play/PoolStarter.h"
#include "table/TableConfig.h"
#include "ui/widgets/UITexture.h"

#include <cmath>

DESCRIBED(TopViewCameraRender)

void TopViewCameraRender::Show(PoolPlayerBase& player) {
    const PoolMatch& match = *player.match;
    const auto& views =
        CameraBehavioursDB::GetInstance(match.starter->selectedTableConfig->cameraBehaviourDBName)
            ->topViewCameras;
    rect = match.ui->activeCameraRect;
    cameraToUse = match.ui->topCamera;
    if (!cameraToUse || views.empty()) return;
    view = views.front();
    // Comes before Start, which gets no controller here and needs the player to measure the table.
    view.SetPlayer(&player);
    view.Start(*cameraToUse, nullptr, true);
    SetAlphaScale(1, {1, 1, 1});
    Owner().SetActive(true);
    RenderToTexture();
}

void TopViewCameraRender::SetAlphaScale(float alpha, Vector3 scale) {
    if (!container) return;
    container->SetAlpha(alpha);
    if (covered) covered->SetAlpha(1 - alpha);
    container->GetTransform().SetLocalScale(scale);
}

void TopViewCameraRender::OnDisabled() {
    SetCameraActive(false);
    // SetAlphaScale may have left it faded out.
    if (covered) covered->SetAlpha(1);
}

void TopViewCameraRender::Hide() {
    SetCameraActive(false);
    Owner().SetActive(false);
}

void TopViewCameraRender::RenderToTexture() {
    if (!cameraToUse) return;
    const auto pixels = [](float part, int whole) {
        // At least one pixel, as a texture needs a size and the height is divided by below.
        return std::max(1, static_cast<int>(std::lround(part * static_cast<float>(whole))));
    };
    const int width = pixels(rect.width * detail, Screen::Current().Width());
    const int height = pixels(rect.height * detail, Screen::Current().Height());
    // The height stays and the width follows: 480 by 540 pixels in a container 270 high make it
    // 240 wide.
    if (container)
        container->SetWidth(
            pixels(static_cast<float>(width) / static_cast<float>(height), container->Height()));
    // Made anew only when the size changes, since this runs in every frame.
    if (!activeRenderTexture || activeRenderTexture->Width() != width ||
        activeRenderTexture->Height() != height)
        activeRenderTexture = std::make_shared<RenderTexture>(width, height);
    cameraToUse->target = activeRenderTexture;
    if (uiTexture) uiTexture->SetMainTexture(activeRenderTexture);
    SetCameraActive(true);
}

void TopViewCameraRender::DestroyActiveRenderTexture() {
    if (!activeRenderTexture) return;
    // Camera and widget let go of the texture before it is dropped, so neither goes on using it.
    if (cameraToUse) cameraToUse->target = nullptr;
    if (uiTexture) uiTexture->SetMainTexture(nullptr);
    activeRenderTexture = nullptr;
    SetCameraActive(false);
}

void TopViewCameraRender::SetCameraActive(bool active) {
    if (cameraToUse) cameraToUse->Owner().SetActive(active);
}
