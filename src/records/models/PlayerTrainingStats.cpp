/*
 * Ties the members of the training records to field numbers, which let a player's training
 * progress be stored and read back.
 */
#include "records/models/PlayerTrainingStats.h"

#include "records/RecordTable.h"

using namespace ProtoModels;

RECORD(PlayerTrainingStats::TrainingStage::TrainingStatBonus, FIELD(1, statId), FIELD(2, additionalStats),
       FIELD(3, numGamesPlayed), FIELD(4, gamesPlayedRangeMin), FIELD(5, gamesPlayedRangeMax));
RECORD(PlayerTrainingStats::TrainingStage::TrainingTask, FIELD(1, taskId), FIELD(2, isComplete),
       FIELD(3, bonuses), FIELD(4, gamesRemaining));
// The numbering goes from 1 to 3. A new member must not shift the numbers of the others, or stages
// already stored would be read into the wrong members.
RECORD(PlayerTrainingStats::TrainingStage, FIELD(1, trainingId), FIELD(3, challenges), FIELD(4, maxStars),
       FIELD(5, isSeen));
RECORD(PlayerTrainingStats, FIELD(1, trainings), FIELD(2, bonuses), FIELD(3, maxTrainingIndex),
       FIELD(4, currentTrainingIndex), FIELD(5, currentTrainingId),
       FIELD(6, numGamesPlayedSinceLastGaveTraining), FIELD(7, openedCurrentChallengeTimes),
       FIELD(8, playedCurrentChallengeTimes));
