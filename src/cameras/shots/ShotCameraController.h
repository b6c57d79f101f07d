#pragma once

#include "engine/core/Ref.h"

#include <memory>
#include <vector>

class Camera;
class PoolGameType;
class ShotCameraBehaviour;
struct TableConfig;

namespace KoruPhysics {
struct Collision;
}

// Drives the match's camera while balls roll, by one behaviour at a time. Whoever runs a shot starts it,
// calls Update in every frame and tells it of every collision.
class ShotCameraController {
public:
    Ref<Camera> camera;
    std::shared_ptr<ShotCameraBehaviour> cameraBehaviour; // that runs
    Ref<PoolGameType> gameType;
    bool switchToNewBehaviourWhenFinished = true;

    bool isControllingCamera() const { return cameraBehaviour != nullptr; }

    void Init(const PoolGameType& type); // the camera of its match

    // Any of the table's cameras.
    void OnStart(PoolGameType& type);
    // This one; the table's first if it cannot show the shot, and again when it has ended.
    void StartWithBehaviour(PoolGameType& type, const ShotCameraBehaviour& behaviour);
    // This one and then none. Without one, or if it cannot show the shot, the camera is let go.
    void StartSingleBehaviour(PoolGameType& type, const ShotCameraBehaviour* behaviour);
    void StartCamController(const ShotCameraBehaviour* behaviour);
    void End() { cameraBehaviour = nullptr; }

    void OnCollision(const KoruPhysics::Collision& collision);
    void Update();

    const TableConfig& table() const;

private:
    void Serve(PoolGameType& type);
    const std::vector<const ShotCameraBehaviour*>& Behaviours() const;
};
