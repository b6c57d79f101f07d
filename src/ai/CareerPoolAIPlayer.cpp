#include "ai/CareerPoolAIPlayer.h"

#include "ai/pool/DifficultyBasedThinking.h"
#include "ai/pool/DoTrickshotsThinking.h"
#include "ai/pool/KeepXDistanceThinking.h"
#include "ai/pool/PlayXTurnsThinking.h"
#include "ai/pool/PotXInARowThinking.h"
#include "cues/PoolCueConfig.h"

const PoolCueDefinition* CareerPoolAIPlayer::cue() const {
    const PoolCueConfig& cues = *PoolCueConfig::instance();
    return useCueName ? cues.GetCueForNameOrDefault(cueName) : &cues.GetCue(playerCue);
}

std::unique_ptr<AIPlayerThinkingBase> CareerPoolAIPlayer::CreateThinking() const {
    std::unique_ptr<AIPlayerThinkingBase> thinking;
    switch (thinkingType) {
    case ThinkingType::KeepXDistanceThinking:
        thinking = std::make_unique<KeepXDistanceThinking>(xDistanceParams, playerParameters);
        break;
    case ThinkingType::PlayXTurnsThinking:
        thinking = std::make_unique<PlayXTurnsThinking>(xTurnsParams, playerParameters);
        break;
    case ThinkingType::DifficultyBasedThinking:
        thinking = std::make_unique<DifficultyBasedThinking>(difficultyBasedParams, playerParameters);
        break;
    case ThinkingType::PotXInARowThinking:
        thinking = std::make_unique<PotXInARowThinking>(xInARowParams, playerParameters);
        break;
    case ThinkingType::DoTrickshotsThinking:
        thinking = std::make_unique<DoTrickshotsThinking>(playerParameters);
        break;
    }
    thinking->Init();
    return thinking;
}
