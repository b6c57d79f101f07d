#pragma once

#include "engine/core/Ref.h"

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
    ShotCameraBehaviour* cameraBehaviour = nullptr; // that runs; an entry of the content
    Ref<PoolGameType> gameType;
    bool switchToNewBehaviourWhenFinished = true;

    bool isControllingCamera() const { return cameraBehaviour; }

    void Init(const PoolGameType& type); // the camera of its match

    // Any of the table's cameras.
    void OnStart(PoolGameType& type);
    // This one; the table's first if it cannot show the shot, and again when it has ended.
    void StartWithBehaviour(PoolGameType& type, ShotCameraBehaviour& behaviour);
    // This one and then none. Without one, or if it cannot show the shot, the camera is let go.
    void StartSingleBehaviour(PoolGameType& type, ShotCameraBehaviour* behaviour);
    void StartCamController(ShotCameraBehaviour* behaviour);
    void End() { cameraBehaviour = nullptr; }

    void OnCollision(const KoruPhysics::Collision& collision);
    void Update();

    const TableConfig& table() const;

private:
    void Serve(PoolGameType& type);
    const std::vector<ShotCameraBehaviour*>& Behaviours() const;
};
