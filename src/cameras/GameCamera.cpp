#include "cameras/GameCamera.h"

#include "engine/render/Camera.h"

DESCRIBED(GameCamera)

void GameCamera::SetGrayscaleIntensiti(float intensity) {
    desiredIntensity = intensity;
    if (Camera* camera = Get<Camera>()) camera->view.grayscale = intensity > 0.04f ? intensity : 0;
}
