#pragma once

#include "foundation/core/AssetSingleton.h"
#include "records/models/MultiplayerRoomsData.h"

// How many of their matches against the computer players shall win in a room of the lobby.
class SinglePlayerWinRates : public AssetSingleton<SinglePlayerWinRates> {
public:
    using RoomRecord = ProtoModels::MultiplayerRoomsData::MultiplayerRoomData;

    struct WinningRateRange {
        float winRate = 0; // 0 to 1
        int numOfGames = 0;
        FIELDS(WinningRateRange, NoBase, winRate, numOfGames)
    };
    float defaultRate = 0.4f;
    std::vector<WinningRateRange> rates; // of their first matches there, in order
    FIELDS(SinglePlayerWinRates, DataAsset, defaultRate, rates)

    float GetWinRate(const RoomRecord& room) const;
    bool shouldWin(const RoomRecord& room) const; // the next match
};
