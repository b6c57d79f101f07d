#include "engine/widgets/TextColors.h"

#include <algorithm>

DESCRIBED(TextColors)

Color TextColors::ShownFor(Color marked) {
    const TextColors* own = Assets::Find<TextColors>();
    if (!own) return marked;
    const auto found = std::ranges::find(own->colors, marked, &Replacement::from);
    return found == own->colors.end() ? marked : found->to;
}
