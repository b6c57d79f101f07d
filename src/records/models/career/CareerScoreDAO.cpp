/*
 * Maps the career scores and the side quests to field numbers. CareerScoreDAO is the root, and the
 * side quests hang from it as field 6. Their stages in turn reuse the challenge and statistics
 * records of the career, so a change to either of those touches both branches.
 */
#include "records/models/career/CareerScoreDAO.h"

#include "records/RecordTable.h"

using namespace ProtoModels;

// Holds challenges and stats, whose records are set up further down: the statements are not sorted
// by which record contains which.
RECORD(CareerScoreDAO::StageScore, FIELD(1, name), FIELD(2, score), FIELD(3, stars), FIELD(4, timestamp),
       FIELD(5, points), FIELD(6, secondsPlayed), FIELD(7, bestPosition), FIELD(8, isBestPositionSet),
       FIELD(9, challenges), FIELD(10, stats), FIELD(11, stars2), FIELD(12, boxesWon));
RECORD(CareerScoreDAO::StageChallenge, FIELD(1, id), FIELD(2, isCompleted), FIELD(3, progressInt));
RECORD(CareerScoreDAO::StageStats, FIELD(1, timesPlayed), FIELD(2, timesPlayedSinceScoreIncrease),
       FIELD(3, totalCashSpent));
RECORD(CareerScoreDAO::SectionData, FIELD(1, idString), FIELD(2, idInt), FIELD(3, sectionRooms));
RECORD(CareerScoreDAO::SectionRoomData, FIELD(1, idString), FIELD(2, idInt), FIELD(3, stageData));
RECORD(CareerScoreDAO::StageData, FIELD(1, idString), FIELD(2, idInt), FIELD(3, isPassed));
RECORD(CareerScoreDAO::ProgressForName, FIELD(1, name), FIELD(2, stageScores));
// Numbers 1 to 3 match those of StageOption; 4 exists only here.
RECORD(CareerScoreDAO::VariantStages::Stage, FIELD(1, chosenVariant), FIELD(2, index),
       FIELD(3, isVariantChosen), FIELD(4, options));
RECORD(CareerScoreDAO::VariantStages::StageOption, FIELD(1, chosenVariant), FIELD(2, index),
       FIELD(3, isVariantChosen));
RECORD(CareerScoreDAO::VariantStages, FIELD(1, maxStageReached), FIELD(2, stages));
RECORD(CareerScoreDAO, FIELD(1, stageScores), FIELD(2, maxStageReached), FIELD(3, sections),
       FIELD(4, stageScoresForName), FIELD(5, variantStages), FIELD(6, sideQuestsDAO));
RECORD(SideQuestsDAO::SideQuestData, FIELD(1, sideQuestId), FIELD(2, stages));
// Resembles StageScore but is numbered differently: stars is 2 here and 3 there, stats 6 here and
// 10 there. The stored form of one cannot stand in for the other.
RECORD(SideQuestsDAO::StageData, FIELD(1, stageId), FIELD(2, stars), FIELD(3, firstPlayedTimestamp),
       FIELD(4, points), FIELD(5, secondsPlayed), FIELD(6, stats), FIELD(7, lastPlayedTimestamp),
       FIELD(8, isBoxOpened), FIELD(9, challenges));
RECORD(SideQuestsDAO, FIELD(1, sideQuests));
