#pragma once

#include "records/Record.h"

namespace ProtoModels {

// When the player was asked to rate the game, and the answer.
struct AppRateDAO {
    int64_t timestampWhenAskedForRate = 0;
    int32_t playerGamesSinceLastRate = 0;
    int32_t timesRateShown = 0;
    bool isUserEnjoying = false;
    bool userRatedApp = false;
    int32_t stagesPassedSinceLastRate = 0;
    int32_t multiplayerGamesSinceLastRate = 0;
    bool userDoesNotLikeApp = false;

    static const RecordTable recordTable;
};

} // namespace ProtoModels
