#include "play/GameDoneParams.h"

#include "multiplayer/RoomInfo.h"
#include "play/PoolGameParams.h"

#include <cmath>

void GameDoneParams::SetPoolGameParams(std::shared_ptr<PoolGameParams> params) {
    gameParams = std::move(params);
    if (gameParams && !roomInfo) roomInfo = gameParams->multiplayerParams.roomInfo;
}

bool GameDoneParams::hasTrophies() const { return gameParams && roomInfo && roomInfo->mt > 0; }

bool GameDoneParams::isNextLevelReached() const { return std::floor(currentLevel) > std::floor(prevLevel); }
