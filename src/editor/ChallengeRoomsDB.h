#pragma once

#include "foundation/core/AssetSingleton.h"
#include "foundation/localisation/L10NString.h"

#include <string>
#include <vector>

// How hard players find each other's stages, in words.
class ChallengeRoomsDB : public AssetSingleton<ChallengeRoomsDB> {
public:
    struct DifficultyDescriptor {
        std::string name, displayName, styleName;
        int rating = 0;
        FIELDS(DifficultyDescriptor, NoBase, name, displayName, styleName, rating)
    };
    std::vector<DifficultyDescriptor> difficultyDescriptors;
    FIELDS(ChallengeRoomsDB, DataAsset, difficultyDescriptors)

    // The last one for a rating that has none of its own; none without any.
    const DifficultyDescriptor* GetDifficultyForRating(int rating) const;
};
