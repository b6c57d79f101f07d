#pragma once

#include "foundation/core/AssetSingleton.h"
#include "records/models/rooms/MultiplayerRoomsData.h"

#include <vector>

// How many of his matches in a room a player should win, by how often he has played there. Where guests adapt
// to the player, it decides who comes.
class SinglePlayerWinRates : public AssetSingleton<SinglePlayerWinRates> {
public:
    using RoomRecord = ProtoModels::MultiplayerRoomsData::MultiplayerRoomData;

    struct WinningRateRange {
        float winRate = 0;
        int numOfGames = 0;
        FIELDS(WinningRateRange, NoBase, winRate, numOfGames)
    };
    std::vector<WinningRateRange> rates; // from the first match on
    float defaultRate = 0.4f;            // after these
    FIELDS(SinglePlayerWinRates, DataAsset, rates, defaultRate)

    float GetWinRate(const RoomRecord& played) const;
    bool shouldWin(const RoomRecord& played) const; // the next one there
};
