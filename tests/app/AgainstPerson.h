#pragma once

#include "cues/PoolCueConfig.h"
#include "multiplayer/KoruNetworkLocal.h"
#include "multiplayer/MIntro.h"
#include "multiplayer/MultiplayerRooms.h"

// A match in a room against somebody at the other end of a line. He came a moment earlier, so seat 0 begins.
inline std::shared_ptr<PoolGameParams> AgainstPerson(RoomInfo& room, KoruNetwork& network, int introVersion,
                                                     int gameVersion = MIntro::currentVersion) {
    const auto mine = MIntro::Create(12.34f, room, "here"), his = MIntro::Create(12.3f, room, "there");
    his->roomIntro->version = introVersion;
    his->version = gameVersion;
    his->remoteCueId = PoolCueConfig::instance()->GetDefaultCue()->cueName;
    auto params = MIntro::CreateGameParams(MIntro::CreateMultiplayerParams(his, mine, room.Shared(), "room"));
    params->multiplayerParams.network = &network;
    params->mockMultiplayer = true;
    return params;
}
