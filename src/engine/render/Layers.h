#pragma once

#include "base/EnumNames.h"

class FieldType;

// The layer of an object decides which cameras draw it.
namespace Layers {
inline constexpr int standard = 0;
inline constexpr int ui = 5;
} // namespace Layers

enum class LayerName { standard = Layers::standard, ui = Layers::ui };
ENUM_NAMES(LayerName, standard, ui)

// Some of the layers. Content lists their names.
struct LayerMask {
    uint32_t bits = 0; // bit n stands for layer n

    constexpr bool Has(int layer) const { return bits >> layer & 1; }
    friend constexpr LayerMask operator~(LayerMask mask) { return {~mask.bits}; }
    friend constexpr LayerMask operator|(LayerMask a, LayerMask b) { return {a.bits | b.bits}; }
    friend constexpr bool operator==(LayerMask, LayerMask) = default;
};
const FieldType& FieldTypeOf(LayerMask*);

namespace Layers {
constexpr LayerMask Only(int layer) { return {1u << layer}; }
inline constexpr LayerMask all{~0u};
inline constexpr LayerMask world = ~Only(ui);
} // namespace Layers
