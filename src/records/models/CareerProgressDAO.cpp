#include "records/models/CareerProgressDAO.h"

#include "records/RecordType.h"

RECORD(ProtoModels::PlayerProgressScoreDAO, FIELD(1, playedGames), FIELD(2, wonGames), FIELD(3, maxBreak));
RECORD(ProtoModels::CareerProgressDAO::Stage, FIELD(1, subStages), FIELD(2, name), FIELD(3, playedGames),
       FIELD(4, wonGames), FIELD(5, lastPlayedTime), FIELD(6, maxWonGames));
RECORD(ProtoModels::CareerProgressDAO::SubStage::Score, FIELD(1, score1), FIELD(2, score2));
RECORD(ProtoModels::CareerProgressDAO::SubStage, FIELD(1, playerScore), FIELD(2, opponentScore),
       FIELD(3, p1Score));
RECORD(ProtoModels::CareerProgressDAO, FIELD(1, stageProgress));
