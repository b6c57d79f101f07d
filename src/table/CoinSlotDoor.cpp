#include "table/CoinSlotDoor.h"

#include "engine/core/Application.h"
#include "engine/core/Easing.h"
#include "engine/core/GameClock.h"
#include "engine/render/BuiltMesh.h"
#include "engine/render/Camera.h"
#include "engine/render/Shapes.h"

DESCRIBED(CoinSlotDoor)

namespace {

// A brass plate with a slot, seen from -z.
std::shared_ptr<Mesh> MakeCoinSlot() {
    auto mesh = std::make_shared<Mesh>();
    Shapes::AddBox(*mesh, {-0.062f, -0.031f, -0.003f}, {0.062f, 0.031f, 0.01f});
    Shapes::NextSlot(*mesh);
    Shapes::AddBox(*mesh, {-0.055f, -0.025f, -0.006f}, {0.055f, 0.025f, 0});
    Shapes::NextSlot(*mesh);
    Shapes::AddBox(*mesh, {-0.03f, -0.003f, -0.0065f}, {0.03f, 0.003f, 0});
    return mesh;
}

const BuiltMesh coinSlot("CoinSlot", &MakeCoinSlot);

} // namespace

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
    GetTransform().SetLocalRotation(Quaternion::AngleAxis(isBehind ? 180 : 0, Axis::up));
    const Transform& to = (hasCoin ? markerForCameraPosition : markerForCameraPositionNoCoin)->transform;
    for (float time = 0; camera; co_await NextFrame{}) {
        time += GameClock::Current().Delta();
        const float way = Ease(Easing::CubicInOut, 0, 1, Clamp01(time / cameraTransitionDuration));
        camera->GetTransform().SetPose(Lerp(position, to.Position(), way),
                                       Lerp(rotation, to.Rotation(), way));
        camera->view.fieldOfView = Lerp(fieldOfView, cameraFieldOfView, way);
        if (time >= cameraTransitionDuration) break;
    }
}
