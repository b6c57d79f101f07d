#pragma once

#include "base/Vector.h"

class Camera;

namespace Vector3Ex {
// Pixels from the bottom left, with the depth as z.
Vector3 WorldToScreenPoint(const Camera& camera, Vector3 pos);

// Where something of the interface must stand to cover a point of the main scene; its z stays.
Vector3 MainCameraWorldToUICameraWorld(Vector3 mainCameraPosition, Vector3 uiTransformPos);
} // namespace Vector3Ex
