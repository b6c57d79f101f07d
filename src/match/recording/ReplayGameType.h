#pragma once

#include "engine/data/Fields.h"
#include "match/recording/RecMatch.h"
#include "rules/framework/TurnGameType.h"

// Shows a recorded match again, shot after shot, and from the first one when all were seen. Its balls are
// struck anew: they roll as they did.
class ReplayGameType : public TurnGameType {
public:
    FIELDS(ReplayGameType, Component)

    size_t currentTurn() const { return current; }

    void StartGame() override;
    void OnPlayerHitBall(PoolPlayerBase&, const HitBallParams&) override {} // nobody plays
    void OnShotComplete() override {}
    void OnLeave() override { next.Stop(); }

private:
    using Turn = KoruMatchRec::RecPlayerTurn;

    void LayBalls() override;
    void SetUpDisplay() override;
    void SetTable(const Turn& turn);
    void Strike(const Turn& turn);
    void ShowTurn(size_t index);
    void ShowNext() { ShowTurn((current + 1) % turns.size()); }
    Routine ShowNextSoon();

    struct Struck {
        std::shared_ptr<Turn> turn;
        int seat = 0;
    };
    std::vector<Struck> turns; // those with a strike
    size_t current = 0;
    RoutineHandle next;
};
