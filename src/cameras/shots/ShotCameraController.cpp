/*
 * Chooses a shot camera, runs a clone of it and passes frames and collisions on to it. The start
 * methods note the game type first, because the table and the list of behaviours are reached
 * through it; after that, StartCamController probes and starts the clone. When Update finds it
 * ended, it calls End and, if switching is on, goes on with the first behaviour of the list.
 */
#include "cameras/shots/ShotCameraController.h"

#include "base/Random.h"
#include "cameras/CameraBehavioursDB.h"
#include "engine/render/Camera.h"
#include "play/PoolGameType.h"
#include "play/PoolMatch.h"
#include "play/PoolMatchUI.h"
#include "play/PoolStarter.h"

void ShotCameraController::Init(const PoolGameType& type) { camera = type.match->ui->perspectiveCamera; }

void ShotCameraController::Serve(PoolGameType& type) {
    Init(type);
    gameType = &type;
}

const TableConfig& ShotCameraController::table() const {
    return *gameType->match->starter->selectedTableConfig;
}

const std::vector<const ShotCameraBehaviour*>& ShotCameraController::Behaviours() const {
    return CameraBehavioursDB::GetInstance(table().cameraBehaviourDBName)->GetAllShotBehaviours();
}

void ShotCameraController::OnStart(PoolGameType& type) {
    gameType = &type;
    const std::vector<const ShotCameraBehaviour*>& all = Behaviours();
    if (all.empty()) return;
    StartWithBehaviour(type,
                       *all[static_cast<size_t>(Chance::Looks().Range(0, static_cast<int>(all.size())))]);
}

void ShotCameraController::StartWithBehaviour(PoolGameType& type, const ShotCameraBehaviour& behaviour) {
    switchToNewBehaviourWhenFinished = true;
    Serve(type);
    const std::vector<const ShotCameraBehaviour*>& all = Behaviours();
    if (all.empty()) return;
    StartCamController(&behaviour);
    // If the chosen one leaves no behaviour in place, the first of the list gets a try.
    if (!cameraBehaviour) StartCamController(all.front());
}

void ShotCameraController::StartSingleBehaviour(PoolGameType& type, const ShotCameraBehaviour* behaviour) {
    if (!behaviour) return End();
    // Nothing follows this one when it has ended.
    switchToNewBehaviourWhenFinished = false;
    Serve(type);
    StartCamController(behaviour);
}

void ShotCameraController::StartCamController(const ShotCameraBehaviour* behaviour) {
    cameraBehaviour = behaviour ? behaviour->Clone() : nullptr;
    if (!cameraBehaviour) return;
    // The probe comes before Start because a camera may fill in there what its Start needs, as
    // PocketShotCamera does with its state.
    if (cameraBehaviour->ProbeAppropriate(*this))
        cameraBehaviour->Start(*this);
    else
        End();
}

void ShotCameraController::OnCollision(const KoruPhysics::Collision& collision) {
    if (cameraBehaviour) cameraBehaviour->OnCollision(collision);
}

void ShotCameraController::Update() {
    if (!cameraBehaviour) return;
    cameraBehaviour->Update();
    if (!cameraBehaviour->isEnded) return;
    End();
    const std::vector<const ShotCameraBehaviour*>& all = Behaviours();
    if (switchToNewBehaviourWhenFinished && !all.empty()) StartCamController(all.front());
}
