#pragma once

#include "base/Quaternion.h"
#include "base/Range.h"
#include "cameras/aiming/LookAroundSettings.h"
#include "engine/core/Ref.h"

class Camera;
class PoolMatchUI;
struct TableConfig;

// Walks the camera around the table while a shot is shown again: a finger turns and raises it, two bring it
// nearer. With the look control on, it stays where it is and looks aside.
class PerspectiveLookAroundController {
public:
    using SwipeOnTableSettings = LookAroundSettings;
    struct CameraParams {
        Vector3 position;
        Quaternion rotation;
        float fov = 0;
        static CameraParams Lerp(const CameraParams& a, const CameraParams& b, float t);
    };

    float currentAngle = 0; // degrees about the upright axis
    float yOffset = 0;      // height: 0 at the rail, 2 high above
    float currentZoom = 0;  // 0 to 1
    FloatRange yOffsetRange{0, 2};
    float yOffsetSpeed = 3; // over the height of the screen

    void Init(const TableConfig& tableConfig, PoolMatchUI& ui);
    void SetInitial(float angle, float height);
    void UpdateControls(); // one frame

private:
    void AdjustAim(float seconds);
    bool Zoom();
    void Drag(Vector3 movement, float seconds);
    void SetCameraTransform(float seconds);
    CameraParams GetCameraParams(const LookAroundSettings::ShootCameraSettings& s) const;

    const TableConfig* tableConfig = nullptr;
    const LookAroundSettings* settings = nullptr; // none: the camera stays
    Ref<PoolMatchUI> ui;

    int touchId = -1;
    bool isHeld = false;
    Vector3 lastTouch;
    float fingerDistance = 0; // of two
    float fingerSpeed = 0;    // pixels a second, in the mean
    Vector3 aside;            // where the eye looks from its place, -1 to 1, while the switch for that is on
    Vector3 lookOffset;       // on its way there
    float smoothAngle = 0, smoothYOffset = 0;
};
