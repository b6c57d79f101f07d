#include "records/models/AppRateDAO.h"

#include "records/RecordTable.h"

using namespace ProtoModels;

RECORD(AppRateDAO, FIELD(1, timestampWhenAskedForRate), FIELD(2, playerGamesSinceLastRate),
       FIELD(3, timesRateShown), FIELD(4, isUserEnjoying), FIELD(5, userRatedApp),
       FIELD(6, stagesPassedSinceLastRate), FIELD(7, multiplayerGamesSinceLastRate),
       FIELD(8, userDoesNotLikeApp));
