/*
 * Holds a stage as a name, a version number and a nested block of game parameters.
 */
#pragma once

#include "records/Record.h"

namespace ProtoModels::Snooker {

struct StageDefinition {
    struct AIPlayerRef {
        std::optional<std::string> name = "";
        Bytes unknownFields;

        static const RecordTable recordTable;
    };

    struct GameParameters {
        int32_t stageType = 0;
        int32_t energyRequired = 0;
        int32_t rewindCost = 0;
        int32_t playerStarsCount = 0;
        // Null when no AI player is set; otherwise it carries a name, not the player's settings.
        std::shared_ptr<AIPlayerRef> aiPlayer;
        int32_t arenaIndex = 0;
        bool usePlayerExtendedPos = false;
        bool isElite = false;
        int32_t numShotsBeforeSuperelite = 0;
        bool isSuperElite = false;
        Bytes unknownFields;

        static const RecordTable recordTable;
    };

    std::optional<std::string> name = "";
    // Starts null, so test it first and then aiPlayer inside it, which can be null as well.
    std::shared_ptr<GameParameters> gameParameters;
    int32_t creationVersion = 0;
    Bytes unknownFields;

    static const RecordTable recordTable;
};

} // namespace ProtoModels::Snooker
