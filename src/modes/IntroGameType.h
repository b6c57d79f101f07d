#pragma once

#include "engine/data/Fields.h"
#include "play/DisplayPart.h"
#include "play/EndOfTurnResult.h"
#include "play/PoolGameType.h"
#include "play/display/TrainerPanel.h"

class ActionManager;

// Before a challenge is played: the trainer shows how, with the strikes that were recorded for it, over and
// over until the player has seen enough. Then the challenge begins, as it does by itself after a while.
class IntroGameType : public PoolGameType {
public:
    FIELDS(IntroGameType, Component)

    void Init(PoolMatch& poolMatch, std::shared_ptr<Challenge> toShow) override;
    void SetUpGame(int startingPlayer) override;
    void StartGame() override { PlayGame(); }

    void PlayGame();
    void StopAnimationAndSetLastState(); // and play

protected:
    void OnFrame(float seconds) override;

private:
    std::vector<EndOfTurnResult> RecordedStrikes();
    void ShowWords();

    std::shared_ptr<Challenge> challenge;
    Ref<ActionManager> actionManager;
    DisplayPart<MatchDisplay::TrainerPanel> trainer;
    float secondsShown = 0;
};
