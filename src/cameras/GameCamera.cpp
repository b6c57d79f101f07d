/*
 * Sets how grey the camera's picture is and tells whether it looks down.
 */
#include "cameras/GameCamera.h"

#include "engine/core/SceneObject.h"
#include "engine/render/Camera.h"

DESCRIBED(GameCamera)

void GameCamera::SetGrayscaleIntensiti(float intensity) {
    desiredIntensity = intensity;
    if (Camera* camera = Get<Camera>()) camera->view.grayscale = intensity > 0.04f ? intensity : 0;
}

// Within about 18 degrees of straight down, for a forward of length 1.
bool GameCamera::IsAbove() const { return GetTransform().Forward().y < -0.95f; }
