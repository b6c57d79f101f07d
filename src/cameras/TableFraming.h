#pragma once

#include "base/EnumNames.h"
#include "base/Quaternion.h"

class BallTable;
class Camera;
class PoolMatchUI;

// A view from straight above that shows the whole table between the edges of the picture and the boards at
// its top.
struct TableFraming {
    enum class ProjectionType { OrthoOld, Perspective, OrthoNew };
    friend ENUM_NAMES(ProjectionType, OrthoOld, Perspective, OrthoNew);

    Quaternion rot;
    float orthoSize = 0;
    Vector3 pos;
    bool usePerspective = false;
    float fov = 0;

    // What is to be seen, and how much room is to be left around it.
    struct Subject {
        const BallTable& table;
        const PoolMatchUI& ui;
        float ballY = 0; // height at which it fits
        float scale = 1;
        float padding = 0; // fraction of the screen
    };
    static TableFraming Perspective(const Subject& subject, float fov);
    static TableFraming OrthoNew(const Subject& subject, float fov);
    // `size` is the camera's present one.
    static TableFraming OrthoOld(const Subject& subject, float size);

    // From further away, where the control of the power would otherwise lie on the wood.
    void KeepClearOfControls(const Subject& subject);

    void ApplyTo(Camera& camera, float wider = 1) const;
};
