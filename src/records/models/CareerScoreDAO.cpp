#include "records/models/CareerScoreDAO.h"

#include "records/RecordType.h"

RECORD(ProtoModels::CareerScoreDAO::StageScore, FIELD(1, name), FIELD(2, score), FIELD(3, stars),
       FIELD(4, timestamp), FIELD(5, points), FIELD(6, secondsPlayed), FIELD(7, bestPosition),
       FIELD(8, isBestPositionSet), FIELD(9, challenges), FIELD(10, stats), FIELD(11, stars2),
       FIELD(12, boxesWon));
RECORD(ProtoModels::CareerScoreDAO::StageChallenge, FIELD(1, id), FIELD(2, isCompleted),
       FIELD(3, progressInt));
RECORD(ProtoModels::CareerScoreDAO::StageStats, FIELD(1, timesPlayed),
       FIELD(2, timesPlayedSinceScoreIncrease), FIELD(3, totalCashSpent));
RECORD(ProtoModels::CareerScoreDAO::SectionData, FIELD(1, idString), FIELD(2, idInt), FIELD(3, sectionRooms));
RECORD(ProtoModels::CareerScoreDAO::SectionRoomData, FIELD(1, idString), FIELD(2, idInt),
       FIELD(3, stageData));
RECORD(ProtoModels::CareerScoreDAO::StageData, FIELD(1, idString), FIELD(2, idInt), FIELD(3, isPassed));
RECORD(ProtoModels::CareerScoreDAO::ProgressForName, FIELD(1, name), FIELD(2, stageScores));
RECORD(ProtoModels::CareerScoreDAO::VariantStages::Stage, FIELD(1, chosenVariant), FIELD(2, index),
       FIELD(3, isVariantChosen), FIELD(4, options));
RECORD(ProtoModels::CareerScoreDAO::VariantStages::StageOption, FIELD(1, chosenVariant), FIELD(2, index),
       FIELD(3, isVariantChosen));
RECORD(ProtoModels::CareerScoreDAO::VariantStages, FIELD(1, maxStageReached), FIELD(2, stages));
RECORD(ProtoModels::CareerScoreDAO, FIELD(1, stageScores), FIELD(2, maxStageReached), FIELD(3, sections),
       FIELD(4, stageScoresForName), FIELD(5, variantStages), FIELD(6, sideQuestsDAO));
RECORD(ProtoModels::SideQuestsDAO::SideQuestData, FIELD(1, sideQuestId), FIELD(2, stages));
RECORD(ProtoModels::SideQuestsDAO::StageData, FIELD(1, stageId), FIELD(2, stars),
       FIELD(3, firstPlayedTimestamp), FIELD(4, points), FIELD(5, secondsPlayed), FIELD(6, stats),
       FIELD(7, lastPlayedTimestamp), FIELD(8, isBoxOpened), FIELD(9, challenges));
RECORD(ProtoModels::SideQuestsDAO, FIELD(1, sideQuests));
