#pragma once

#include "table/MenuCamera.h"

class CameraBehavioursDB;
class MenuCameraBehaviour;

// Moves a camera between the places of the menus, and lets a finger turn it.
class MenuCameraController : public MenuCamera {
public:
    float yOffsetSpeed = 1; // for a way as high as the screen
    bool isActive = true;
    FIELDS(MenuCameraController, MenuCamera, yOffsetSpeed, isActive)

    std::shared_ptr<MenuCameraBehaviour> behaviour;
    bool canMove = true;       // by fingers
    float horizontalAngle = 0; // degrees that it was turned
    float yOffset = 0;         // -1 to 1

    void SetPos(MenuCameraPosition position, bool instant) override; // of the usual cameras
    void SetPos(MenuCameraPosition position, CameraBehavioursDB& cameras, bool instant);
    void SetBehaviour(const MenuCameraBehaviour* newBehaviour, bool instant);

protected:
    void OnFrame(float seconds) override;

private:
    void AdjustAim(float seconds);
    void Turn(Vector3 movement);

    bool isHeld = false;
    int touchId = 0;
    Vector3 lastTouch;
    float lastDirection = 1; // in which it goes on turning
};
