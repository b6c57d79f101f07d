#pragma once

#include "base/Color.h"
#include "engine/data/DataAsset.h"

#include <vector>

// Texts mark words with plain colours, "[FFFF00]". The game shows its own in their place.
class TextColors : public DataAsset {
public:
    struct Replacement {
        Color from, to;
        FIELDS(Replacement, NoBase, from, to)
    };
    std::vector<Replacement> colors;
    FIELDS(TextColors, DataAsset, colors)

    static Color ShownFor(Color marked);
};
