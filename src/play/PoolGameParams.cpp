#include "play/PoolGameParams.h"

void PoolGameParams::SetEliteMode() {
    canUseTopView = false;
    isEliteMode = true;
    controlsIndex = 1;
    aimingLineType = AimingType::Back;
}

std::shared_ptr<PoolGameParams> PoolGameParams::SnookerGameParams() {
    auto params = std::make_shared<PoolGameParams>();
    params->player1Name = "Player1";
    params->player2Name = "Player2";
    params->matchType = MatchType::SinglePlayer;
    params->matchRules = GameRules::Snooker;
    return params;
}
