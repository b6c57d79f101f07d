#include "players/PoolChallengeBotPlayer.h"

#include "base/Log.h"
#include "cues/PoolCueConfig.h"
#include "play/PoolGameType.h"
#include "play/PoolMatch.h"
#include "play/PoolStarter.h"
#include "play/shots/AimedWay.h"
#include "play/stages/PoolChallenges.h"
#include "table/PoolBall.h"

DESCRIBED(PoolChallengeBotPlayer)

HitBallParams PoolChallengeBotPlayer::StrikeOf(const TableState& recorded, const PoolBall& ball) {
    return {.cueBallPosition = ball.body().currentTransform.position,
            .cueBallRotation = ball.body().currentTransform.rotation,
            .newVelocity = recorded.velocity,
            .newAngularVelocity = recorded.angleVelocity,
            .useIntegrateSym = true,
            .symDeltaTime = 0.5f,
            .integrateDeltaTime = 1.0f / 60,
            .angle = AngleForAim(recorded.velocity),
            .normPower = recorded.power,
            .spin = {recorded.spin.x, recorded.spin.y, 0},
            .verticalAngle = 4}; // over the rail
}

void PoolChallengeBotPlayer::StartTurn(PoolBall& cueBall, const StartTurnParams& params) {
    turnParams = params;
    const auto turn = static_cast<size_t>(match->gameType->currentHit->turnNumber);
    Log::Info("Turn Number " + std::to_string(turn));
    const auto& recorded = match->starter->gameParams->internalChallenge->tableStates;
    if (turn >= recorded.size()) return;
    MatchHitBall(StrikeOf(recorded[turn], cueBall));
}

const PoolCueDefinition* PoolChallengeBotPlayer::GetUsedCue() const {
    return PoolCueConfig::instance()->GetUsedCue();
}
