#include "duel/DuelMatch.h"

#include "play/PoolStarter.h"
#include "table/PoolBall.h"

#include <bit>

DESCRIBED(DuelMatch)

// Computers only know the way to the second seat; it leads to the next free one.
void DuelMatch::CreatePlayer1() {
    PoolGameParams& params = *starter->gameParams;
    const bool isSnooker = params.matchRules == PoolGameParams::GameRules::Snooker;
    params.opponentType =
        isSnooker ? PoolGameParams::Opponent::AIPlayer : PoolGameParams::Opponent::PoolAIPlayer;
    params.aiPlayerDefinitionName = params.careerPoolPlayerAINameId = "Pro";
    MatchController::CreatePlayer2();
}

void DuelMatch::OnContinueFromPoint(ContinueFromPointOption option, PositionBoundsType positionType) {
    (*onTableReady)(*this);
    MultiplayerMatch::OnContinueFromPoint(option, positionType);
}

void DuelMatch::ShowGameDoneAnim(bool isPlayerWinner, GameDoneParams& result) {
    isWon = isPlayerWinner;
    MultiplayerMatch::ShowGameDoneAnim(isPlayerWinner, result);
}

uint64_t DuelMatch::HashOfTable() const {
    uint64_t hash = 14695981039346656037ull;
    const auto add = [&](uint32_t word) { hash = (hash ^ word) * 1099511628211ull; };
    for (const Ref<PoolBall>& ball : balls) {
        add(ball->inGame);
        if (!ball->inGame) continue;
        const auto& [place, rotation] = ball->body().currentTransform;
        if (ball == cueBall && place.y > 1) continue; // in a hand, which only its own device sees
        for (const float value : {place.x, place.y, place.z, rotation.x, rotation.y, rotation.z, rotation.w})
            add(std::bit_cast<uint32_t>(value));
    }
    return hash;
}
