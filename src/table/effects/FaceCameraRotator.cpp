/*
 * Copies the camera's rotation each frame instead of aiming at its position; without a camera
 * nothing turns.
 */
#include "table/effects/FaceCameraRotator.h"

#include "engine/render/Camera.h"

DESCRIBED(FaceCameraRotator)

void FaceCameraRotator::OnFrame(float) {
    if (cameraToLookAt) GetTransform().SetRotation(cameraToLookAt->GetTransform().Rotation());
}
