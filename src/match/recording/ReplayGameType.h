#pragma once

#include "aiming/PerspectiveLookAroundController.h"
#include "engine/data/Fields.h"
#include "match/actions/ReplayedStroke.h"
#include "match/recording/RecordedShots.h"
#include "rules/framework/TurnGameType.h"

// Shows a recorded match again, shot after shot, and from the first one when all were seen. Its balls are
// struck anew: they roll as they did. The viewer may choose a shot, hold it, and walk around it.
class ReplayGameType : public TurnGameType {
public:
    FIELDS(ReplayGameType, Component)

    size_t currentTurn() const { return current; }

    void StartGame() override;
    void OnPlayerHitBall(PoolPlayerBase&, const HitBallParams&) override {} // nobody plays
    void OnShotComplete() override {}
    void OnLeave() override;

private:
    using Turn = KoruMatchRec::RecPlayerTurn;

    void LayBalls() override;
    void SetUpDisplay() override;
    void SetTable(const Turn& turn);
    void Strike(const Turn& turn);
    void ShowTurn(size_t index);
    void ShowNext() { ShowTurn((current + 1) % turns.size()); }
    Routine ShowFirst();
    Routine ShowNextSoon();
    void ShowList();
    void ShowDetails(bool isLooking);
    Routine LookAround();
    static HitBallParams StrikeOf(const Turn& turn);
    std::string NameOf(int seat) const;
    void Clear();

    std::vector<KoruMatchRec::RecordedShot> turns;
    size_t current = 0;
    RoutineHandle next;
    PerspectiveLookAroundController perspectiveController;
    ReplayedStroke stroke;
};
