#pragma once

#include "ai/AimingDefinition.h"
#include "ai/CareerPoolAIPlayer.h"
#include "ai/PlayerAnimationSetting.h"
#include "ai/PlayerPositioningInfo.h"
#include "engine/data/DataAsset.h"

// Who the computer opponents are and how they play.
class PoolAIPlayers : public DataAsset {
public:
    bool usePlayerCommentators = false;                // bosses comment on shots
    std::vector<PlayerDefinition> players;             // at snooker
    std::vector<CareerPoolAIPlayer> careerPoolPlayers; // at pool

    // Of an opponent that follows the player's results in a room.
    KeepXDistanceThinkingParameters keepXDistanceParams;
    SearchPlayerParameters keepXDistancePlayerParameters;

    std::vector<AimingDefinition> aimingDefinitions; // the first one also rates shots
    Curve cuePlaceAngleScoreCurve;                   // of a cue ball in hand, by how straight the pot is
    PlayerPositioningInfo playerPosInfo;
    std::vector<PlayerAnimationSetting> playerAnimationSettings; // the first one counts

    FIELDS(PoolAIPlayers, DataAsset, usePlayerCommentators, players, careerPoolPlayers, keepXDistanceParams,
           keepXDistancePlayerParameters, aimingDefinitions, cuePlaceAngleScoreCurve, playerPosInfo,
           playerAnimationSettings)

    static PoolAIPlayers* instance();
    // The file that an experiment names, or else the one of the class.
    static std::string GetPath();

    const CareerPoolAIPlayer*
    GetCareerPoolAIPlayer(const std::string& nameId) const;           // none when there is none
    const PlayerDefinition* GetPlayer(const std::string& name) const; // else the first
};
