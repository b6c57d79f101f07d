#pragma once

#include "display/balls/SnookerBallContainer.h"
#include "play/display/SimplifiedScoreDisplay.h"
#include "rules/snooker/TableScoreList.h"

class AvatarDisplay;

// How a frame of snooker stands: the lead, the ball on and what is left, or how few pots decide it; and for
// each player the way to a sure win and the balls that he still needs for it.
class SimplifiedScoreDisplay : public Component, public MatchDisplay::SimplifiedScoreDisplay {
public:
    struct Display {
        Ref<UISprite> fillSprite;
        Ref<Label> label;
        Ref<SnookerBallContainer> ballContainer;
        Ref<Widget> container;
        FIELDS(Display, NoBase, fillSprite, label, ballContainer, container)
    };

    std::vector<Display> displays; // one for each seat
    Ref<SnookerBallContainer> centerContainer;
    Ref<Label> label;
    Ref<UISprite> fillSprite;
    Ref<Label> topHeaderLabel, verdictLabel; // one or the other
    bool shouldShowCenterContainer = false;
    Ref<AvatarDisplay> avatar; // of the player at the table, like the flag
    Ref<UISprite> flagSprite;
    Ref<UISprite> ballOn;
    FIELDS(SimplifiedScoreDisplay, Component, displays, centerContainer, label, fillSprite, topHeaderLabel,
           verdictLabel, shouldShowCenterContainer, avatar, flagSprite, ballOn)

    void SetActive(bool active) override { Owner().SetActive(active); }
    void SetScores(PoolGameType& game) override; // of snooker
    void SetFill(float fill) override;
    void SetActivePlayer(int player) const;

private:
    void ShowNeededBalls(const PoolGameType& game, int left) const;
    void ShowBars(const PoolGameType& game, int left) const;
    void ShowPlayer(const PoolGameType& game) const;
    void ShowStanding(const PoolGameType& game, int left, const std::string& verdict) const;

    TableScoreList tableScoreList;
};
