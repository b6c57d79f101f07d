#pragma once

#include "records/Record.h"
#include "records/models/career/CareerScoreDAO.h"

namespace ProtoModels {

struct PlayerTrainingStats {
    // One training challenge, by its name.
    struct TrainingStage {
        // What a completed goal adds to a cue property. It wears off between two numbers of games.
        struct TrainingStatBonus {
            int32_t statId = 0;
            float additionalStats = 0;
            int32_t numGamesPlayed = 0; // since it was won
            int32_t gamesPlayedRangeMin = 0;
            int32_t gamesPlayedRangeMax = 0;

            static const RecordTable recordTable;
        };

        struct TrainingTask {
            std::optional<std::string> taskId;
            bool isComplete = false;
            RecordList<TrainingStatBonus> bonuses;
            int32_t gamesRemaining = 0;

            static const RecordTable recordTable;
        };

        std::optional<std::string> trainingId;
        RecordList<CareerScoreDAO::StageChallenge> challenges;
        int32_t maxStars = 0;
        bool isSeen = false;

        static const RecordTable recordTable;
    };

    RecordList<TrainingStage> trainings; // since the last new challenge
    RecordList<TrainingStage::TrainingStatBonus> bonuses;
    int32_t maxTrainingIndex = 0;     // the furthest challenge given so far
    int32_t currentTrainingIndex = 0; // the one on offer
    std::optional<std::string> currentTrainingId;
    int32_t numGamesPlayedSinceLastGaveTraining = 0;
    int32_t openedCurrentChallengeTimes = 0;
    int32_t playedCurrentChallengeTimes = 0;

    static const RecordTable recordTable;
};

} // namespace ProtoModels
