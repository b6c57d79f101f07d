/*
 * Advances the time of a recorded shot and lets the queued cameras slow it and set the view. In
 * each frame they are visited in order, each getting the view left by the one before and the frame
 * time still unused; finished ones are removed. The result is blended into the main camera, and
 * the new shot time is returned for the caller to pass in again.
 */
#include "cameras/shots/DramaticShotCameraManager.h"

#include "engine/core/GameClock.h"
#include "engine/render/Camera.h"

#include <algorithm>
#include <utility>

using RunningState = DramaticShotCameraBase::RunningState;
using DramaticSettings = DramaticShotCameraBase::CameraSettings;

DramaticSettings DramaticSettings::Of(const Camera& camera) {
    const Transform& pose = camera.GetTransform();
    return {pose.Position(), pose.Rotation(), camera.view.fieldOfView};
}

void DramaticSettings::ApplyToCamera(Camera& camera) const {
    camera.GetTransform().SetPose(position, rotation);
    camera.view.fieldOfView = fov;
    camera.view.isOrthographic = false;
}

void DramaticSettings::ApplyToCamera(Camera& camera, float deltaTime) const {
    // A speed of 5 in a frame of 0.02 s goes 0.1 of the way.
    const auto part = [=](float speed) { return speed > 0 ? speed * deltaTime : 1; };
    Transform& pose = camera.GetTransform();
    pose.SetPose(Lerp(pose.Position(), position, part(positionSpeed)),
                 Lerp(pose.Rotation(), rotation, part(rotationSpeed)));
    camera.view.fieldOfView = fov;
}

void DramaticShotCameraManager::Init(Camera* camera, BallPositions positions,
                                     std::shared_ptr<const TableConfig> table) {
    mainCamera = camera;
    positionAt = std::move(positions);
    tableConfig = std::move(table);
}

// Cameras that still wait for their start time do not count.
bool DramaticShotCameraManager::isControllingCamera() const {
    return std::ranges::any_of(
        shotCameras, [](const auto& camera) { return camera->runningState == RunningState::Running; });
}

float DramaticShotCameraManager::Update(float symTime, float deltaTime) {
    if (shotCameras.empty()) return symTime + deltaTime;
    DramaticSettings settings = mainCamera ? DramaticSettings::Of(*mainCamera) : DramaticSettings{};
    float left = deltaTime; // of the frame
    bool isWaiting = false; // for the time of the next camera
    // The predicate runs while the list is being compacted, so Start and Update of a camera must
    // not add to or clear shotCameras.
    std::erase_if(shotCameras, [&](const std::shared_ptr<DramaticShotCameraBase>& camera) {
        const bool isNew = camera->runningState == RunningState::NotStarted;
        if (isWaiting || (isNew && symTime < camera->startTime)) {
            // The rest of the frame passes at normal speed. Setting left to 0 keeps it from being
            // added again for the cameras behind.
            symTime += std::exchange(left, 0);
            isWaiting = true;
            return false;
        }
        DramaticShotCameraBase::UpdateParams now{symTime, left, settings};
        if (isNew) camera->Start(*this, now);
        camera->runningState = RunningState::Running;

        // What goes beyond its end is given back as time of the frame.
        const float scale = camera->GetDesiredTimeScale(symTime);
        const float reached = symTime + left * scale, beyond = reached - camera->endTime;
        // From 1.9 s with a frame of 0.1 s, scale 0.5 and an end at 1.92 s, 0.03 s of the shot lie
        // beyond, which gives back 0.06 s. The lower bound avoids dividing by a scale of 0.
        left = beyond > 0 ? std::min(beyond / std::max(0.0001f, scale), deltaTime) : 0;
        now.symTime = symTime = std::min(reached, camera->endTime);
        settings = camera->Update(now);
        // The first frame of a camera is a cut; later ones move at its speeds.
        if (isNew && mainCamera) settings.ApplyToCamera(*mainCamera);
        return symTime >= camera->endTime;
    });
    // Uses real time, so slow motion does not slow the movement of the camera.
    if (mainCamera) settings.ApplyToCamera(*mainCamera, GameClock::Current().RealDelta());
    return symTime + left;
}
