#include "ai/CareerPoolAIPlayer.h"

#include "cues/PoolCueConfig.h"

const PoolCueDefinition* CareerPoolAIPlayer::cue() const {
    const PoolCueConfig& cues = *PoolCueConfig::instance();
    return useCueName ? cues.GetCueForNameOrDefault(cueName) : &cues.GetCue(playerCue);
}
