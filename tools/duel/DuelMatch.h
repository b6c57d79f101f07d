#pragma once

#include "remote/PoolMultiplayerMatchController.h"

#include <functional>

// What a duel wants to know of its match.
struct DuelTable {
    static inline PerGame<std::function<void(const DuelTable&)>> onReady; // after each turn
    // Before a strike of his own; false when he lets it be.
    static inline PerGame<std::function<bool(PoolMatch&, HitBallParams&)>> onStrike;
    std::optional<bool> isWon;
    std::optional<int> breaker; // his seat

    virtual ~DuelTable() = default;
    virtual uint64_t Hash() const = 0;
};

uint64_t HashOfTable(const PoolMatch& match);

// A match over the network with a computer at seat 0.
template<class Match> class DuelOf : public Match, public DuelTable {
public:
    void CreatePlayer1() override;
    void PlayerHit(PoolPlayerBase& player, const HitBallParams& hitParams) override;
    void SumbitNewState(std::shared_ptr<KoruISerializableObject> newState) override;
    using Match::OnContinueFromPoint;
    void OnContinueFromPoint(ContinueFromPointOption option, PositionBoundsType positionType) override;
    void ShowGameDoneAnim(bool isPlayerWinner, GameDoneParams& result) override;
    uint64_t Hash() const override { return HashOfTable(*this); }

private:
    int lastTurn = 0; // that was written
};

class DuelMatch : public DuelOf<MultiplayerMatch> {
public:
    FIELDS(DuelMatch, MultiplayerMatch)
};

// With an older game.
class DuelByMessages : public DuelOf<PoolMultiplayerMatchController> {
public:
    FIELDS(DuelByMessages, PoolMultiplayerMatchController)
};
