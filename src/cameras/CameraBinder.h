#pragma once

#include "engine/render/Camera.h"

#include <optional>

// Lets one camera show what another would see, which is not drawn itself.
class CameraBinder {
public:
    static std::optional<CameraBinder> Create(Camera* bindFrom, Camera* bindTo); // none unless there are both

    // Once per frame, after all that moves. Below 1 the view is still on its way from where it was.
    void Sync(float arrived = 1) const;

    static void CopyView(const Camera& from, Camera& to);

private:
    Ref<Camera> bindFrom, bindTo;
    Vector3 startPosition;
    Quaternion startRotation;
    float startFieldOfView = 0;
};
