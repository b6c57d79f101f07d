#pragma once

#include "engine/core/Component.h"
#include "engine/data/Fields.h"

class Camera;

// Keeps its object turned as the camera is, so that what lies flat on it faces the player.
class FaceCameraRotator : public Component {
public:
    Ref<Camera> cameraToLookAt;
    FIELDS(FaceCameraRotator, Component, cameraToLookAt)

protected:
    void OnFrame(float seconds) override;
};
