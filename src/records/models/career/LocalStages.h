/*
 * Bundles a challenge, a stage definition and a recording for each stage that the player has
 * built.
 */
#pragma once

#include "records/Record.h"
#include "records/models/career/Challenge.h"
#include "records/models/career/StageDefinition.h"
#include "records/models/match/RecMatch.h"

namespace ProtoModels::Snooker {

// Stages that the player has built. Kept in "LocalStages.bytes".
struct LocalStages {
    struct LocalScore {
        int32_t pottedBalls = 0;
        int32_t points = 0;
        float time = 0;
        Bytes unknownFields;

        static const RecordTable recordTable;
    };

    struct LocalStage {
        // This pointer, the two after it and maxScore start null, so a stage can be held before it
        // has a recording or a score; test each before use.
        std::shared_ptr<Challenge> challenge;
        std::shared_ptr<StageDefinition> stage;
        std::shared_ptr<RecMatch> highestScoreRecording;
        bool isUploadedToServer = false;
        // A flag of its own: nothing in the type ties it to isUploadedToServer, so code that
        // changes one has to decide about the other.
        bool isValidated = false;
        std::optional<std::string> stageId = "";
        int64_t stageCreationTimeTicks = 0;
        std::optional<std::string> stageName = "";
        std::optional<std::string> roomName = "";
        std::shared_ptr<LocalScore> maxScore;
        Bytes unknownFields;

        static const RecordTable recordTable;
    };

    RecordList<LocalStage> localStages = emptyList;
    Bytes unknownFields;

    static const RecordTable recordTable;
};

} // namespace ProtoModels::Snooker
