#pragma once

#include "play/DisplayPart.h"
#include "play/display/TrainerPanel.h"
#include "rules/eightball/ActionEightBallGameType.h"

#include <functional>

class PoolGameParams;

// The short frame that ends the first lesson: TutorialSteps::frame. Whoever loses it plays it again.
class TutorialFrameGameType : public ActionEightBallGameType {
public:
    FIELDS(TutorialFrameGameType, ActionEightBallGameType)

    static void FillParams(PoolGameParams& params); // of the lesson, which it follows
    void OnGameWon(bool isPlayerWinner) override;

protected:
    void SetUpDisplay() override;
    void Break(const StartTurnParams& turn) override;

private:
    void Say(const std::string& text, std::function<void()> onTap);
    void Begin(size_t line, const StartTurnParams& turn);

    DisplayPart<MatchDisplay::TrainerPanel> trainer;
};
