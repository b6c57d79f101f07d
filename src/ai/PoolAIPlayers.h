#pragma once

#include "ai/AimingDefinition.h"
#include "engine/data/DataAsset.h"

// Who the computer opponents are and how they play.
class PoolAIPlayers : public DataAsset {
public:
    std::vector<AimingDefinition> aimingDefinitions; // the first one also rates shots
    FIELDS(PoolAIPlayers, DataAsset, aimingDefinitions)

    static PoolAIPlayers* instance();
    // The file that an experiment names, or else the one of the class.
    static std::string GetPath();
    static void RefreshInstance(); // reads it again at the next use
};
