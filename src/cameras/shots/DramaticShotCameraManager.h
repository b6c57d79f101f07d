#pragma once

#include "base/Quaternion.h"
#include "engine/core/Ref.h"

#include <functional>
#include <memory>
#include <vector>

class Camera;
class DramaticShotCameraManager;
class PoolBall;
struct TableConfig;

// Shows a stretch of a shot slowly and from close by. The shot is known to its end before it is shown, so the
// camera knows when and where to stand.
class DramaticShotCameraBase {
public:
    struct CameraSettings {
        Vector3 position;
        Quaternion rotation;
        float fov = 0;
        float positionSpeed = 0, rotationSpeed = 0; // parts of the way, a second; 0 jumps

        static CameraSettings Of(const Camera& camera);
        void ApplyToCamera(Camera& camera) const; // at once
        void ApplyToCamera(Camera& camera, float deltaTime) const;
    };
    struct UpdateParams {
        float symTime = 0, deltaTime = 0;
        CameraSettings currentCameraSettings; // of the camera before it, else of the match's
    };
    enum class RunningState { NotStarted, Running };

    virtual ~DramaticShotCameraBase() = default;

    float startTime = 0, endTime = 0; // seconds since the strike
    RunningState runningState = RunningState::NotStarted;
    DramaticShotCameraManager* manager = nullptr; // once it has started

    // Seconds of the shot in a second of the game.
    virtual float GetDesiredTimeScale(float symTime) const { return 1; }
    virtual void Start(DramaticShotCameraManager& startedBy, const UpdateParams&) { manager = &startedBy; }
    virtual CameraSettings Update(const UpdateParams& up) { return up.currentCameraSettings; }
};

// Turns the clock by which a recorded shot is shown, and hands the match's camera from one slow-motion camera
// to the next. They take turns in the order in which they were added.
class DramaticShotCameraManager {
public:
    // Where a ball was on the table at a moment of the shot.
    using BallPositions = std::function<Vector3(const PoolBall*, float symTime)>;

    std::vector<std::shared_ptr<DramaticShotCameraBase>> shotCameras;
    Ref<Camera> mainCamera;
    BallPositions positionAt;
    std::shared_ptr<const TableConfig> tableConfig;

    void Init(Camera* camera, BallPositions positions, std::shared_ptr<const TableConfig> table);
    void Clear() { shotCameras.clear(); }
    void Add(std::shared_ptr<DramaticShotCameraBase> camera) { shotCameras.push_back(std::move(camera)); }
    int cameraCount() const { return static_cast<int>(shotCameras.size()); }
    DramaticShotCameraBase* lastShotCamera() const {
        return shotCameras.empty() ? nullptr : shotCameras.back().get();
    }
    bool isControllingCamera() const;

    // One frame: the moment of the shot that is to be shown now.
    float Update(float symTime, float deltaTime);
};
