#pragma once

#include "ai/AimingDefinition.h"
#include "ai/CareerPoolAIPlayer.h"
#include "ai/PlayerAnimationSetting.h"
#include "ai/PlayerPositioningInfo.h"
#include "engine/data/DataAsset.h"
#include "records/models/rooms/MultiplayerRoomsData.h"

// Who the computer opponents are and how they play.
class PoolAIPlayers : public DataAsset {
public:
    // Whom a room sends where guests adapt: one who lets the player win, one who does not.
    struct CareerAIPlayersOnWinninRates {
        enum class Type { Win, Lose };
        friend ENUM_NAMES(Type, Win, Lose);

        std::string nameID;
        Type type = Type::Win;
        FIELDS(CareerAIPlayersOnWinninRates, NoBase, nameID, type)
    };

    bool usePlayerCommentators = false;                // bosses comment on shots
    std::vector<PlayerDefinition> players;             // at snooker
    std::vector<CareerPoolAIPlayer> careerPoolPlayers; // at pool

    std::vector<CareerAIPlayersOnWinninRates> careerPoolPlayersOnWinningRates;

    // Of an opponent that follows the player's results in a room.
    KeepXDistanceThinkingParameters keepXDistanceParams;
    SearchPlayerParameters keepXDistancePlayerParameters;

    std::vector<AimingDefinition> aimingDefinitions; // the first one also rates shots
    Curve cuePlaceAngleScoreCurve;                   // of a cue ball in hand, by how straight the pot is
    PlayerPositioningInfo playerPosInfo;
    std::vector<PlayerAnimationSetting> playerAnimationSettings; // the first one counts

    FIELDS(PoolAIPlayers, DataAsset, usePlayerCommentators, players, careerPoolPlayers,
           careerPoolPlayersOnWinningRates, keepXDistanceParams, keepXDistancePlayerParameters,
           aimingDefinitions, cuePlaceAngleScoreCurve, playerPosInfo, playerAnimationSettings)

    static PoolAIPlayers* instance();
    // The file that an experiment names, or else the one of the class.
    static std::string GetPath();

    const CareerPoolAIPlayer*
    GetCareerPoolAIPlayer(const std::string& nameId) const;           // none when there is none
    const PlayerDefinition* GetPlayer(const std::string& name) const; // else the first
    // By the player's record there; none when content names none.
    const CareerPoolAIPlayer*
    GetPlayerForRoom(const ProtoModels::MultiplayerRoomsData::MultiplayerRoomData& played) const;
};
