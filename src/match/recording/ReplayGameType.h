#pragma once

#include "aiming/PerspectiveLookAroundController.h"
#include "engine/data/Fields.h"
#include "match/actions/ReplayedStroke.h"
#include "match/recording/RecordedShots.h"
#include "rules/framework/TurnGameType.h"

// Shows a recorded match again, shot after shot, and from the first one when all were seen. Its balls are
// struck anew: they roll as they did. In between the cue walks to the next shot, or makes way for that of the
// other player. The viewer may choose a shot, hold it, and walk around it.
class ReplayGameType : public TurnGameType {
public:
    FIELDS(ReplayGameType, Component)

    size_t currentTurn() const { return current; }

    void StartGame() override;
    void OnPlayerHitBall(PoolPlayerBase&, const HitBallParams&) override {} // nobody plays
    void OnShotComplete() override {}
    void OnLeave() override;

protected:
    using Turn = KoruMatchRec::RecPlayerTurn;

    void OnFrame(float seconds) override;
    void SetTable(const Turn& turn);
    static HitBallParams StrikeOf(const Turn& turn);

private:
    void LayBalls() override;
    void SetUpDisplay() override;
    void Strike(const Turn& turn);
    void ShowTurn(size_t index) { ShowTurn(index, {}); }
    // The cue comes from where it stands, if it is there.
    void ShowTurn(size_t index, std::optional<ReplayedStroke::Place> from);
    void ShowNext(std::optional<ReplayedStroke::Place> from) { ShowTurn((current + 1) % turns.size(), from); }
    Routine ShowFirst();
    Routine ComeToShot(std::optional<ReplayedStroke::Place> from);
    void TakeCue(int seat);
    void ShowList();
    void ShowDetails(bool isLooking);
    Routine LookAround();
    std::string NameOf(int seat, const char* unnamed) const;
    void Clear();

    std::vector<KoruMatchRec::RecordedShot> turns;
    size_t current = 0;
    int shownSeat = -1; // whose cue it is
    RoutineHandle next;
    PerspectiveLookAroundController perspectiveController;
    ReplayedStroke stroke;
};
