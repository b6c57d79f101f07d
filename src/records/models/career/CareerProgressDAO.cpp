/*
 * Sets the field numbers under which career progress is stored: stages with their substages,
 * undecided boss matches, and how much of the story has been told.
 */
#include "records/models/career/CareerProgressDAO.h"

#include "records/RecordTable.h"

using namespace ProtoModels;

RECORD(PlayerProgressScoreDAO, FIELD(1, playedGames), FIELD(2, wonGames), FIELD(3, maxBreak));
RECORD(CareerProgressDAO::Stage, FIELD(1, subStages), FIELD(2, name), FIELD(3, playedGames),
       FIELD(4, wonGames), FIELD(5, lastPlayedTime), FIELD(6, maxWonGames));
RECORD(CareerProgressDAO::SubStage::Score, FIELD(1, score1), FIELD(2, score2));
RECORD(CareerProgressDAO::SubStage, FIELD(1, playerScore), FIELD(2, opponentScore), FIELD(3, p1Score));
RECORD(CareerProgressDAO::BossMatch, FIELD(1, id), FIELD(2, framesWon), FIELD(3, framesLost),
       FIELD(4, isBoxOwed));
// Stages and boss matches are records with numbers of their own, so 1 is the list of stages here
// but subStages within a Stage.
RECORD(CareerProgressDAO, FIELD(1, stageProgress), FIELD(2, isMapFlat), FIELD(3, bossMatches),
       FIELD(4, citiesTold), FIELD(5, isEndTold));
