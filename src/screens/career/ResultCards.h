#pragma once

#include "engine/core/Routine.h"
#include "play/stages/WinScreenParams.h"
#include "screens/career/ResultPart.h"
#include "screens/career/StageGoals.h"

class BrisaCoinController;
class CueShardsWonDialog;
class StageLeaderboardController;

// Whom the player has passed on a stage's list: the two change places. Else who leads it.
class LeadCard : public Component, public ResultPart {
public:
    Ref<StageLeaderboardController> lead;
    Ref<Label> title;
    FIELDS(LeadCard, Component, lead, title)

    void Show(const WinScreenParams& result) override;
    void Begin() override;

private:
    bool isOvertake = false;
};

// The goals that a match has reached, checked one after the other. Each prize flies to where it is kept.
class GoalsCard : public Component, public ResultPart {
public:
    Ref<AchievementsList> goals;
    std::vector<Ref<BrisaCoinController>> purse; // those that something came into are shown
    Ref<SceneObject> home;                       // the way to cards and boxes
    Ref<CueShardsWonDialog> cardsWon;
    Ref<Label> count;                        // of all goals, those that are reached
    float delay = 0.5f, delayBetween = 0.2f; // seconds; the card has to be there
    FIELDS(GoalsCard, Component, goals, purse, home, cardsWon, count, delay, delayBetween)

    void Show(const WinScreenParams& result) override;
    void Begin() override;

private:
    Routine DoShow();
    void ShowCount(int done);
    void SendPrize(const StageChallengeSetup& goal, const AchievementListItem& row);

    std::vector<StageChallengeSetup> reached;
    std::vector<WinScreenParams::CueCards> cueCards;
    int allGoals = 0, goalsDone = 0;
};
