#include "ai/snooker/PotDifficulty.h"

#include "base/MathEx.h"
#include "cues/PoolCueDefinition.h"
#include "play/PoolMatch.h"
#include "play/PoolPlayerBase.h"
#include "play/PoolStarter.h"
#include "table/BallTable.h"
#include "table/PoolBall.h"

#include <algorithm>
#include <cmath>

float PotDifficulty::Of(const BallPocketState& state) const {
    const Vector3 size = player->match->starter->selectedTableConfig->table->tableSize();
    const float toBall = state.cueToBallDistance, normDistance = toBall / std::max(size.x, size.z);
    const auto shear = player->GetCueShear(normDistance, state.dotWithBallDirection);
    const float aimLine = cue->GetAimLineLength(normDistance) * state.dotWithBallDirection *
                          (shear.alphaTop * 0.5f + 0.5f) * std::max(0.0f, 1 - shear.spread / 50);
    const float blindWay = std::max(0.0f, state.ballToPocketDistance - aimLine);
    const float angle = std::acos(Clamp01(std::fabs(1 - state.blindShotDifficulty)));
    const float blindness = (1 - aimLine) * (1 - aimLine);
    return baseDiff + blindWay * angle * angleDiff +
           blindWay * blindness * blindness * (toBall + 1) * distDiff;
}

float PotDifficulty::ColorTerm(const PoolBall* ball) {
    if (!ball) return 0;
    return static_cast<float>(static_cast<int>(ball->myType) - static_cast<int>(PoolBallType::RedBall)) / -7;
}
