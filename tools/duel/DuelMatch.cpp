#include "duel/DuelMatch.h"

#include "TableHash.h"
#include "play/GameRecord.h"
#include "play/KoruISerializableObject.h"
#include "play/PoolStarter.h"
#include "table/PoolBall.h"

#include <utility>

DESCRIBED(DuelMatch)

// Computers only know the way to the second seat; it leads to the next free one.
void DuelMatch::CreatePlayer1() {
    PoolGameParams& params = *starter->gameParams;
    params.opponentType = GameRecord::Of(params).ComputerSeat();
    params.aiPlayerDefinitionName = params.careerPoolPlayerAINameId = "Pro";
    MatchController::CreatePlayer2();
}

// Where turns pass as written states; a strike is added to the one that it belongs to.
void DuelMatch::SumbitNewState(std::shared_ptr<KoruISerializableObject> newState) {
    const int turn = newState->TurnNumber();
    if (std::exchange(lastTurn, turn) != turn) (*onTableReady)(*this);
    MultiplayerMatch::SumbitNewState(std::move(newState));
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
    TableHash hash;
    for (const Ref<PoolBall>& ball : balls) {
        hash.Add(ball->inGame);
        if (!ball->inGame) continue;
        const auto& [place, rotation] = ball->body().currentTransform;
        if (ball == cueBall && place.y > 1) continue; // in a hand, which only its own device sees
        hash.AddBits(place.x, place.y, place.z, rotation.x, rotation.y, rotation.z, rotation.w);
    }
    return hash.value;
}
