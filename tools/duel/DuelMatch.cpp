#include "duel/DuelMatch.h"

#include "TableHash.h"
#include "play/GameRecord.h"
#include "play/KoruISerializableObject.h"
#include "play/PoolPlayerBase.h"
#include "play/PoolStarter.h"
#include "table/PoolBall.h"

#include <utility>

DESCRIBED(DuelMatch)
DESCRIBED(DuelByMessages)

// Computers only know the way to the second seat; it leads to the next free one.
template<class Match> void DuelOf<Match>::CreatePlayer1() {
    PoolGameParams& params = *this->starter->gameParams;
    params.opponentType = GameRecord::Of(params).ComputerSeat();
    params.aiPlayerDefinitionName = params.careerPoolPlayerAINameId = "Pro";
    MatchController::CreatePlayer2();
}

template<class Match> void DuelOf<Match>::PlayerHit(PoolPlayerBase& player, const HitBallParams& hitParams) {
    HitBallParams hit = hitParams;
    if (player.playerTag == 0 && *onStrike && !(*onStrike)(*this, hit)) return;
    if (player.turnParams.isFirstBreak) breaker = player.playerTag;
    Match::PlayerHit(player, hit);
}

// Where turns pass as written states; a strike is added to the one that it belongs to.
template<class Match> void DuelOf<Match>::SumbitNewState(std::shared_ptr<KoruISerializableObject> newState) {
    const int turn = newState->TurnNumber();
    if (std::exchange(lastTurn, turn) != turn) (*onReady)(*this);
    Match::SumbitNewState(std::move(newState));
}

template<class Match>
void DuelOf<Match>::OnContinueFromPoint(ContinueFromPointOption option, PositionBoundsType positionType) {
    (*onReady)(*this);
    Match::OnContinueFromPoint(option, positionType);
}

template<class Match> void DuelOf<Match>::ShowGameDoneAnim(bool isPlayerWinner, GameDoneParams& result) {
    isWon = isPlayerWinner;
    Match::ShowGameDoneAnim(isPlayerWinner, result);
}

template class DuelOf<MultiplayerMatch>;
template class DuelOf<PoolMultiplayerMatchController>;

uint64_t HashOfTable(const PoolMatch& match) {
    TableHash hash;
    for (const Ref<PoolBall>& ball : match.balls) {
        hash.Add(ball->inGame);
        if (!ball->inGame) continue;
        const auto& [place, rotation] = ball->body().currentTransform;
        if (ball == match.cueBall && place.y > 1) continue; // in a hand, which only its own device sees
        hash.AddBits(place.x, place.y, place.z, rotation.x, rotation.y, rotation.z, rotation.w);
    }
    return hash.value;
}
