#pragma once

#include "engine/data/Fields.h"
#include "match/actions/ReplayedStroke.h"
#include "play/DisplayPart.h"
#include "play/EndOfTurnResult.h"
#include "play/PoolGameType.h"
#include "play/display/TrainerPanel.h"

// Before a challenge is played: the trainer says what it takes and shows how, with the strikes that were
// recorded for it. Then the challenge begins.
class IntroGameType : public PoolGameType {
public:
    FIELDS(IntroGameType, Component)

    void Init(PoolMatch& poolMatch, std::shared_ptr<Challenge> toShow) override;
    void SetUpGame(int startingPlayer) override;
    void StartGame() override { PlayGame(); }
    void OnCollision(KoruPhysics::Collision& collision) override;

    void PlayGame();
    void StopAnimationAndSetLastState(); // and play

private:
    std::vector<EndOfTurnResult> RecordedStrikes();
    void ShowWords();
    Routine DoPlayGame();

    std::shared_ptr<Challenge> challenge;
    DisplayPart<MatchDisplay::TrainerPanel> trainer;
    bool isRead = false; // what the trainer says
    ReplayedStroke stroke;
};
