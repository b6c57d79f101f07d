#pragma once

#include "remote/MultiplayerMatch.h"

#include <functional>

// The match over the network with a computer at seat 0.
class DuelMatch : public MultiplayerMatch {
public:
    FIELDS(DuelMatch, MultiplayerMatch)

    static inline PerGame<std::function<void(const DuelMatch&)>> onTableReady; // after each turn
    std::optional<bool> isWon;

    void CreatePlayer1() override;
    void SumbitNewState(std::shared_ptr<KoruISerializableObject> newState) override;
    using MultiplayerMatch::OnContinueFromPoint;
    void OnContinueFromPoint(ContinueFromPointOption option, PositionBoundsType positionType) override;
    void ShowGameDoneAnim(bool isPlayerWinner, GameDoneParams& result) override;

    uint64_t HashOfTable() const;

private:
    int lastTurn = 0; // that was written
};
