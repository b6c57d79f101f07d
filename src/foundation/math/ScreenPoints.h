#pragma once

#include "base/Vector.h"

namespace Vector3Ex {
// Where something of the interface must stand to cover a point of the main scene; its z stays.
Vector3 MainCameraWorldToUICameraWorld(Vector3 mainCameraPosition, Vector3 uiTransformPos);
} // namespace Vector3Ex
