#pragma once

#include "engine/core/Transform.h"

#include <array>

// Column after column, as OpenGL reads it.
using Matrix = std::array<float, 16>;

constexpr Matrix ToMatrix(const Transform::Pose& pose) {
    const auto& [x, y, z, o, rotation] = pose;
    return {x.x, x.y, x.z, 0, y.x, y.y, y.z, 0, z.x, z.y, z.z, 0, o.x, o.y, o.z, 1};
}
