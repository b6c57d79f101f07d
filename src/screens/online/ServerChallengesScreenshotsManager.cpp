/*
 * Turns challenges into pictures by drawing the menu's own hall with a separate camera. AddRequest
 * queues a request that only the caller keeps alive, OnFrame serves the first one still held, and
 * Take hands the finished texture to its callback. Take borrows the hall that the menu itself
 * shows, so it has to note what was there, lay out the challenge, draw, and restore, all within
 * one call.
 */
#include "screens/online/ServerChallengesScreenshotsManager.h"

#include "engine/core/Scene.h"
#include "engine/render/Camera.h"
#include "engine/render/RenderTexture.h"
#include "engine/render/Renderer.h"
#include "play/PoolStarter.h"
#include "play/stages/PoolChallenges.h"
#include "table/ArenaCustomization.h"
#include "table/BallTable.h"
#include "table/MenuSceneController.h"

#include <algorithm>

DESCRIBED(ServerChallengesScreenshotsManager)

std::shared_ptr<ServerChallengesScreenshotsManager::ScreenShotRequest>
ServerChallengesScreenshotsManager::AddRequest(std::shared_ptr<const Challenge> challenge, int arenaIndex,
                                               OnScreenshotCaptured whenTaken) {
    auto request = std::make_shared<ScreenShotRequest>(
        ScreenShotRequest{std::move(challenge), arenaIndex, std::move(whenTaken)});
    requests.push_back(request);
    return request;
}

void ServerChallengesScreenshotsManager::OnFrame(float) {
    while (!requests.empty()) {
        const auto request = requests.front().lock();
        requests.pop_front();
        // A request that was let go costs no frame: the loop moves on until it finds one that is
        // still held.
        if (!request) continue;
        if (const auto picture = Take(*request)) request->onScreenshotCaptured(picture);
        return;
    }
}

void ServerChallengesScreenshotsManager::OnDestroyed() {
    if (sharedCamera) sharedCamera->Owner().Destroy();
}

Camera& ServerChallengesScreenshotsManager::SharedCamera() {
    if (!sharedCamera) sharedCamera = &GetScene().Make("ScreenshotCamera").Add<Camera>();
    sharedCamera->Owner().SetActive(false); // it draws when it is told to
    return *sharedCamera;
}

void ServerChallengesScreenshotsManager::LookAtTable(Camera& camera, const Challenge& challenge) const {
    PoolStarter& hall = *MenuSceneController::instance()->starter;
    // Scales the camera's distance with the table's length, keeping the angle. At 1.5 times the
    // first table the offset (0, 1.55, -1.78) becomes (0, 2.325, -2.67), which puts the camera at
    // (0, 10.125, -2.69).
    const float size = hall.GetTableConfig(challenge.tableConfigIndex).table->tableSize().x /
                       hall.GetTableConfig(0).table->tableSize().x;
    camera.GetTransform().SetPosition(cameraAim + (cameraPosition - cameraAim) * size);
    camera.GetTransform().LookAt(cameraAim);
    camera.view.fieldOfView = fieldOfView;
}

std::shared_ptr<Texture> ServerChallengesScreenshotsManager::Take(const ScreenShotRequest& request) {
    MenuSceneController* menu = MenuSceneController::instance();
    if (!menu) return nullptr;
    PoolStarter& hall = *menu->starter;
    // Noted before SetUpChallenge changes the hall, because afterwards the former table and arena
    // could no longer be told.
    const auto shown = std::ranges::find_if(
        hall.tables, [](const TableConfig& table) { return table.obj && table.obj->IsActiveSelf(); });
    const int arena = shown != hall.tables.end() && shown->arenaCustomization
                          ? shown->arenaCustomization->CurrentLook()
                          : 0;
    menu->SetUpChallenge(*request.challenge, request.arenaIndex);
    Camera& camera = SharedCamera();
    LookAtTable(camera, *request.challenge);
    const auto picture = std::make_shared<RenderTexture>(width, height, 4);
    camera.target = picture;
    Renderer::DrawOnce(camera);
    camera.target = nullptr;
    hall.DestroyCreatedObjects();
    if (shown != hall.tables.end()) {
        hall.ActivateTable(*shown);
        hall.SetArena(*shown, arena);
    }
    return picture;
}
