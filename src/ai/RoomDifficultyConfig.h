#pragma once

#include "base/Range.h"
#include "foundation/core/AssetSingleton.h"
#include "foundation/core/KoruNotificationCenter.h"
#include "play/MatchStats.h"
#include "records/models/rooms/MultiplayerRoomsData.h"

#include <memory>
#include <string>
#include <vector>

struct MultiplayerGameComplete;

// How strong the guests play whom a player meets in a room of the lobby, where the configuration lets them
// adapt: each match moves it a step, so that he comes to win as many as he should.
class RoomDifficultyConfig : public AssetSingleton<RoomDifficultyConfig> {
public:
    using RoomRecord = ProtoModels::MultiplayerRoomsData::MultiplayerRoomData;
    enum class ChangeType { ServedDifficulty, DistanceKept, Both };
    friend ENUM_NAMES(ChangeType, ServedDifficulty, DistanceKept, Both);

    struct RoomDifficulty {
        std::string roomName;
        float desiredWinRatio = 0.6f, changeStep = 0.2f;
        FloatRange servedDifficultyBounds, turnsPerGameBounds; // that the last matches should keep
        bool avoidGameplayStatsData = true;                    // don't look at them
        ChangeType winChangePriority = ChangeType::Both, loseChangePriority = ChangeType::Both;
        FIELDS(RoomDifficulty, NoBase, roomName, desiredWinRatio, changeStep, servedDifficultyBounds,
               turnsPerGameBounds, avoidGameplayStatsData, winChangePriority, loseChangePriority)

        std::vector<MatchStats> gameStats; // of this evening, the oldest first
        std::shared_ptr<MatchParameters> parameters = std::make_shared<MatchParameters>();

        void ChangeTowardsWinning(size_t maxNumGamesIntoAccount) { Change(maxNumGamesIntoAccount, true); }
        void ChangeTowardsLosing(size_t numGamesIntoAccount) { Change(numGamesIntoAccount, false); }

    private:
        void Change(size_t games, bool shallWin);
    };

    std::vector<RoomDifficulty> roomDifficulties; // rooms that are not here get the values above
    FIELDS(RoomDifficultyConfig, DataAsset, roomDifficulties)

    void AddStats(const std::string& roomName, const MatchStats& stats);
    // For the next match there. None while a room that looks at its matches has seen none.
    std::shared_ptr<MatchParameters> GetOutcomeForRoom(const std::string& roomName, const RoomRecord& played);

private:
    void OnLoaded() override;
    void OnMatchPlayed(const MultiplayerGameComplete& played);
    RoomDifficulty& Find(const std::string& roomName);

    KoruNotificationCenter::EventDispatcher events;
};
