#pragma once

#include "ai/PlayerDefinition.h"
#include "ai/ThinkingParameters.h"
#include "foundation/core/GameConstants.h"

#include <memory>

class AIPlayerThinkingBase;
class PoolCueDefinition;

// An opponent at pool.
struct CareerPoolAIPlayer {
    enum class ThinkingType {
        KeepXDistanceThinking,
        PlayXTurnsThinking,
        DifficultyBasedThinking,
        PotXInARowThinking,
        DoTrickshotsThinking
    };
    friend ENUM_NAMES(ThinkingType, KeepXDistanceThinking, PlayXTurnsThinking, DifficultyBasedThinking,
                      PotXInARowThinking, DoTrickshotsThinking);

    std::string nameId; // by which matches ask for it
    std::string playerName;
    GameConstants::Flags flag{};
    std::string avatarSprite;
    bool usePlayerOnly = false; // his card has this face and his name, and no cue
    std::string spriteAvatarName;
    bool useCueName = false;
    std::string cueName;
    int playerCue = 0; // without a name
    int cueLevel = 0;

    ThinkingType thinkingType = ThinkingType::KeepXDistanceThinking;
    PlayXTurnsThinkingParameters xTurnsParams;
    KeepXDistanceThinkingParameters xDistanceParams;
    DifficultyBasedThinkingParameters difficultyBasedParams;
    PotXInARowThinkingParameters xInARowParams;
    SearchPlayerParameters playerParameters;
    std::vector<BreakShotDefinition> breakShots;
    std::vector<ShotFilteringOptions> shotFilterOptions;

    FIELDS(CareerPoolAIPlayer, NoBase, nameId, playerName, flag, avatarSprite, usePlayerOnly, spriteAvatarName,
           useCueName, cueName, playerCue, cueLevel, thinkingType, xTurnsParams,
           xDistanceParams, difficultyBasedParams, xInARowParams, playerParameters, breakShots,
           shotFilterOptions)

    const PoolCueDefinition* cue() const;
    // Its way to think, for one match.
    std::unique_ptr<AIPlayerThinkingBase> CreateThinking() const;
};
