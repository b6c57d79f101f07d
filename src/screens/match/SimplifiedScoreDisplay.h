#pragma once

#include "play/MatchDisplay.h"
#include "screens/match/SnookerBallContainer.h"

class SnookerGameType;

// How a frame of snooker stands: the lead and what is left, or how few pots decide it; and for each player
// the balls that make him safe.
class SimplifiedScoreDisplay : public Component, public MatchDisplay::SimplifiedScoreDisplay {
public:
    using BallSettings = std::vector<SnookerBallDisplay::BallSetting>;
    struct Display {
        Ref<UISprite> fillSprite;
        Ref<Label> label, bigLabel;
        Ref<SnookerBallContainer> ballContainer;
        Ref<Widget> container;
        FIELDS(Display, NoBase, fillSprite, label, bigLabel, ballContainer, container)
    };

    std::vector<Display> displays; // one for each seat
    Ref<SnookerBallContainer> centerContainer;
    Ref<Label> bigLabel, label;
    Ref<UISprite> fillSprite;
    Ref<Label> topHeaderLabel;
    bool shouldShowCenterContainer = false;
    FIELDS(SimplifiedScoreDisplay, Component, displays, centerContainer, bigLabel, label, fillSprite,
           topHeaderLabel, shouldShowCenterContainer)

    void SetActive(bool active) override { Owner().SetActive(active); }
    void SetScores(PoolGameType& game) override; // of snooker
    void SetFill(float fill) override;
    void SetActivePlayer(int player) const;

    // The fewest balls after which score1 cannot be reached any more from score2, with so much at stake.
    static BallSettings GetBallSettingsForScore(const SnookerGameType& game, int score1, int score2,
                                                int totalScore);

private:
    void ShowBars(int score0, int score1, int left) const;
    void ShowHeader(int lead, int left, int pots) const;
};
