#include "ai/LegacyDifficultyEstimation.h"

#include "ai/PoolAIPlayers.h"
#include "aiming/AimingPressureConfig.h"

#include <cmath>

float LegacyDifficultyEstimation::GetDifficulty(DifficultyEstimationParameters& parms) {
    const BallPocketState& state = parms.state();
    const auto& definitions = PoolAIPlayers::instance()->aimingDefinitions;
    const float height = definitions.empty()
                             ? 0
                             : definitions.front().GetHeight(
                                   state.cueToBallDistance, AimingPressureConfig::instance()->GetParams(),
                                   std::fabs(state.dotWithBallDirection), state.ballToPocketDistance);
    const FloatRange opening = parms.PocketOpening();
    const float width = MathEx::Max(opening.max - opening.min, 0.0f);
    return 1 - Clamp(width / MathEx::Max(2 * height, 0.00001f), 0.0f, 2.0f);
}
