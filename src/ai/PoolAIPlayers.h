#pragma once

#include "ai/AimingDefinition.h"
#include "ai/CareerPoolAIPlayer.h"
#include "ai/PlayerAnimationSetting.h"
#include "ai/PlayerPositioningInfo.h"
#include "engine/data/DataAsset.h"
#include "records/models/MultiplayerRoomsData.h"

// Whom a player meets in a room of the lobby: somebody to win against, or to lose.
struct CareerAIPlayersOnWinninRates {
    enum class Type { Win, Lose };
    friend ENUM_NAMES(Type, Win, Lose);

    std::string nameID; // of the opponent
    Type type = Type::Win;
    FIELDS(CareerAIPlayersOnWinninRates, NoBase, nameID, type)
};

// Who the computer opponents are and how they play.
class PoolAIPlayers : public DataAsset {
public:
    std::vector<PlayerDefinition> players;             // at snooker
    std::vector<CareerPoolAIPlayer> careerPoolPlayers; // at pool

    std::vector<CareerAIPlayersOnWinninRates> careerPoolPlayersOnWinningRates; // one of each type
    // Of an opponent that follows the player's results in a room.
    KeepXDistanceThinkingParameters keepXDistanceParams;
    SearchPlayerParameters keepXDistancePlayerParameters;

    std::vector<AimingDefinition> aimingDefinitions; // the first one also rates shots
    Curve cuePlaceAngleScoreCurve;                   // of a cue ball in hand, by how straight the pot is
    PlayerPositioningInfo playerPosInfo;
    std::vector<PlayerAnimationSetting> playerAnimationSettings; // the first one counts

    FIELDS(PoolAIPlayers, DataAsset, players, careerPoolPlayers, careerPoolPlayersOnWinningRates,
           keepXDistanceParams, keepXDistancePlayerParameters, aimingDefinitions, cuePlaceAngleScoreCurve,
           playerPosInfo, playerAnimationSettings)

    using RoomRecord = ProtoModels::MultiplayerRoomsData::MultiplayerRoomData;

    static PoolAIPlayers* instance();
    // The file that an experiment names, or else the one of the class.
    static std::string GetPath();
    static void RefreshInstance(); // reads it again at the next use

    const CareerPoolAIPlayer*
    GetCareerPoolAIPlayer(const std::string& nameId) const; // none when there is none
    // By how the player has done there so far.
    const CareerPoolAIPlayer& GetPlayerForRoom(const RoomRecord& room) const;
    const PlayerDefinition* GetPlayer(const std::string& name) const; // else the first
};
