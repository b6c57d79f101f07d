#pragma once

#include "base/Vector.h"

#include <functional>
#include <memory>

class PocketDefinition;
class PoolBall;
class PoolMatch;
class ShotCameraBehaviour;
class ShotCameraController;
enum class SnookerCameraType;
struct HitInfo;

// Which camera watches a shot that is shown again from its recording. It is made from the book of the shot,
// and then moves the view in every frame. A shot that does not have what the plan is about leaves it empty.
class CameraPlan {
public:
    struct CameraPoint {
        std::shared_ptr<ShotCameraBehaviour> camera;
        float time = 0, duration = 0;                                 // seconds of the shot
        std::function<void(ShotCameraController&, float time)> setup; // before each start of the camera
    };

    // From behind the pocket of the first ball; of the one that it was meant for.
    void CreatePlanPotBall(const HitInfo& currentHit, PoolMatch& match);
    void CreatePlanMissedPotBall(PoolBall& attemptedBall, const PocketDefinition& attemptedPocket,
                                 const HitInfo& currentHit, PoolMatch& match);
    // Behind the struck ball, then after the first ball that it hits.
    void CreatePlanFollowBall(const HitInfo& currentHit, PoolMatch& match);
    void CreatePlanTop(PoolMatch& match);
    void Clear() { point = {}; }

    // From behind a pocket, at a ball that rolls or waits to be hit.
    struct AtPocket {
        PoolBall* trackedBall = nullptr;
        Vector3 hitPosition, pocket;
        float hitTime = 0, from = 0, until = 0; // seconds of the shot
    };
    void WatchPocket(const AtPocket& moment, PoolMatch& match);
    void WatchFromAbove(float from, float until, PoolMatch& match);

    // False when there is nothing planned for that moment: the view is the caller's.
    bool SetCameraTime(float time, ShotCameraController& controller);
    const CameraPoint* GetCameraPoint() const { return point.camera ? &point : nullptr; }

private:
    template<class Kind> std::shared_ptr<Kind> Begin(SnookerCameraType type, const PoolMatch& match);

    CameraPoint point;
};
