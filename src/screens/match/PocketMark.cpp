/*
 * Keeps a mark over a point of the world. Show stores the point and the camera, and Place projects
 * them again on each late frame, so the mark follows the camera until Hide. The mark is either an
 * option or a selection, and a click on it goes to the manager.
 */
#include "screens/match/PocketMark.h"

#include "engine/render/Camera.h"
#include "engine/widgets/InterfaceRoot.h"
#include "engine/widgets/WidgetCollider.h"
#include "players/OverPocketNominationManager.h"

DESCRIBED(PocketMark)

void PocketMark::SetToOption(bool isInteractive) {
    option->SetActive(true);
    selection->SetActive(false);
    Get<WidgetCollider>()->SetOn(isInteractive);
}

void PocketMark::SetToSelection() {
    option->SetActive(false);
    selection->SetActive(true);
    Get<WidgetCollider>()->SetOn(false);
}

void PocketMark::Show(Vector3 worldPosition, Camera* camera, const std::string&, const std::string&, bool,
                      bool) {
    trackedWorldPosition = worldPosition;
    mainCamera = camera;
    Owner().SetActive(true);
    Place();
}

void PocketMark::Hide() { Owner().SetActive(false); }

void PocketMark::OnClick() { manager->NotifyPocketNominationEvent(*this); }

void PocketMark::Place() {
    if (!mainCamera) return;
    const InterfaceRoot& root = *InterfaceRoot::Current();
    Vector3 pixel = mainCamera->WorldToScreen(trackedWorldPosition);
    // A negative z means the point lies behind the camera, where the projection is mirrored: x is
    // flipped back, and y is put so low that the clamp leaves the mark at the lower margin.
    const bool isBehind = pixel.z < 0;
    pixel = pixel + systemScreenOffset;
    Vector3 place = root.ScreenToWorld({pixel.x, pixel.y});
    if (isBehind) place = {-place.x, -InterfaceRoot::height, 0};
    // The interface has its origin in the middle, so the limits are half its size less the margin:
    // a width of 1000 allows x from -380 to 380.
    const float x = root.Width() / 2 - margin.x, y = InterfaceRoot::height / 2 - margin.y;
    GetTransform().SetPosition({Clamp(place.x, -x, x), Clamp(place.y, -y, y), 0});
}
