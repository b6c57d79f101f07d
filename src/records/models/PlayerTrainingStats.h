#pragma once

#include "records/Record.h"
#include "records/models/CareerScoreDAO.h"

namespace ProtoModels {

struct PlayerTrainingStats {
    struct TrainingStage {
        struct TrainingStatBonus {
            int32_t statId = 0;
            float additionalStats = 0;
            int32_t numGamesPlayed = 0;
            int32_t gamesPlayedRangeMin = 0;
            int32_t gamesPlayedRangeMax = 0;

            static const RecordType recordType;
        };

        struct TrainingTask {
            std::optional<std::string> taskId;
            bool isComplete = false;
            RecordList<TrainingStatBonus> bonuses;
            int32_t gamesRemaining = 0;

            static const RecordType recordType;
        };

        std::optional<std::string> trainingId;
        RecordList<CareerScoreDAO::StageChallenge> challenges;
        int32_t maxStars = 0;
        bool isSeen = false;

        static const RecordType recordType;
    };

    RecordList<TrainingStage> trainings;
    RecordList<TrainingStage::TrainingStatBonus> bonuses;
    int32_t maxTrainingIndex = 0;
    int32_t currentTrainingIndex = 0;
    std::optional<std::string> currentTrainingId;
    int32_t numGamesPlayedSinceLastGaveTraining = 0;
    int32_t openedCurrentChallengeTimes = 0;
    int32_t playedCurrentChallengeTimes = 0;

    static const RecordType recordType;
};

} // namespace ProtoModels
