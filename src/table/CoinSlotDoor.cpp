/*
 * Animates a chip going into its slot and the camera's move to face it. Both are routines that
 * advance once per frame by the game clock and end by themselves; neither starts the other, so the
 * caller sets the order.
 */
#include "table/CoinSlotDoor.h"

#include "engine/core/Application.h"
#include "engine/core/Easing.h"
#include "engine/core/GameClock.h"
#include "engine/render/Camera.h"

DESCRIBED(CoinSlot)
DESCRIBED(CoinSlotDoor)

void CoinSlot::HideAnimations() { coin->SetActive(false); }

// It lies in front of the slot for a moment, then a finger pushes it in.
Routine CoinSlot::DoRunCoinInAnimation() {
    constexpr float depth = 0.06f;
    const Vector3 from = markerForCoinPosition->transform.LocalPosition();
    coin->SetActive(true);
    for (float time = 0; time < coinInDuration; co_await NextFrame{}) {
        // The chip rests for the first 0.3 / 1.3 of the time, about 23%; at half time the clamp
        // gets 0.35.
        const float way = Ease(Easing::QuadIn, 0, 1, Clamp01(1.3f * time / coinInDuration - 0.3f));
        coin->transform.SetLocalPosition(from + Axis::forward * (depth * way));
        time += GameClock::Current().Delta();
    }
    HideAnimations();
}

CoinSlotDoor* CoinSlotDoor::instance() {
    for (CoinSlotDoor* door : Application::Current().scene.FindAll<CoinSlotDoor>())
        if (door->Owner().IsActive()) return door;
    return nullptr;
}

Routine CoinSlotDoor::DoAnimateCameraFromCurrentPositionToFaceDoor(Ref<Camera> camera, bool hasCoin) {
    if (!camera) co_return;
    const Vector3 position = camera->GetTransform().Position();
    const Quaternion rotation = camera->GetTransform().Rotation();
    const float fieldOfView = camera->view.fieldOfView;
    const bool isBehind = position.z > GetTransform().Position().z;
    // Turned first, since markers that hang below the door move with it.
    GetTransform().SetLocalRotation(Quaternion::AngleAxis(isBehind ? 180 : 0, Axis::up));
    const Transform& to = (hasCoin ? markerForCameraPosition : markerForCameraPositionNoCoin)->transform;
    // The camera may be gone after a wait, so it is checked on each round.
    for (float time = 0; camera; co_await NextFrame{}) {
        time += GameClock::Current().Delta();
        const float way = Ease(Easing::CubicInOut, 0, 1, Clamp01(time / cameraTransitionDuration));
        camera->GetTransform().SetPose(Lerp(position, to.Position(), way),
                                       Lerp(rotation, to.Rotation(), way));
        camera->view.fieldOfView = Lerp(fieldOfView, cameraFieldOfView, way);
        // Leaves only after the pose for the full time is set, so the camera ends on the marker.
        if (time >= cameraTransitionDuration) break;
    }
}
