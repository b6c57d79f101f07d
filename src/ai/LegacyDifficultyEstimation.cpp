#include "ai/LegacyDifficultyEstimation.h"

#include "ai/PoolAIPlayers.h"
#include "aiming/AimingPressureConfig.h"

#include <cmath>

float LegacyDifficultyEstimation::ExpectedMiss(const BallPocketState& state,
                                               const AimingPressureParams& pressure) {
    const auto& definitions = PoolAIPlayers::instance()->aimingDefinitions;
    if (definitions.empty()) return 0;
    return definitions.front().GetHeight(state.cueToBallDistance, pressure,
                                         std::fabs(state.dotWithBallDirection), state.ballToPocketDistance);
}

float LegacyDifficultyEstimation::GetDifficulty(DifficultyEstimationParameters& parms) {
    const float miss = ExpectedMiss(parms.state(), AimingPressureConfig::instance()->GetParams());
    const FloatRange opening = parms.PocketOpening();
    const float width = MathEx::Max(opening.max - opening.min, 0.0f);
    return 1 - Clamp(width / MathEx::Max(2 * miss, 0.00001f), 0.0f, 2.0f);
}
