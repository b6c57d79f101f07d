#pragma once

#include <cstdint>

// The layer of an object decides which cameras draw it. Bit n of a mask stands for layer n.
using LayerMask = uint32_t;

namespace Layers {
inline constexpr int standard = 0;
inline constexpr int ui = 5;
inline constexpr LayerMask all = ~0u;
constexpr LayerMask Only(int layer) { return 1u << layer; }
} // namespace Layers
