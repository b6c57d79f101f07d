#pragma once

#include "engine/render/Camera.h"
#include "engine/widgets/InterfaceRoot.h"

// Where the interface lies over a point of the table, as the player sees it now.
inline Vector3 TablePointOnScreen(Vector3 place) {
    const Camera* eye = Camera::Main();
    if (!eye) return {};
    const Vector3 pixel = eye->WorldToScreen(place);
    return InterfaceRoot::Current()->ScreenToWorld({pixel.x, pixel.y});
}
