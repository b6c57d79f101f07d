#pragma once

#include "engine/data/Fields.h"
#include "play/PoolPlayerBase.h"

struct TableState;

// Shows how a challenge is done: in its n-th turn it plays the n-th strike that was recorded for it, at once.
class PoolChallengeBotPlayer : public PoolPlayerBase {
public:
    FIELDS(PoolChallengeBotPlayer, PoolPlayerBase)

    static HitBallParams StrikeOf(const TableState& recorded, const PoolBall& ball);

    void StartTurn(PoolBall& cueBall, const StartTurnParams& params) override;
    const PoolCueDefinition* GetUsedCue() const override; // the player's own
};
