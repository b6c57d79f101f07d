#pragma once

#include "social/LeaderboardPositionInfoManager.h"
#include "ui/style/UIStyledItem.h"

class Label;

// A player's place on the leaderboards, or the name of the prizes that it brings.
class SimpleLeadRankDisplay : public Component {
public:
    using PlayerPosition = LeaderboardPositionInfoManager::PlayerPosition;

    std::vector<Ref<Widget>> widgetsToHide;
    UIStyledItem::StyleSet displayStyle, loadingStyle, errorStyle;
    Ref<Label> myLabel;
    FIELDS(SimpleLeadRankDisplay, Component, widgetsToHide, displayStyle, loadingStyle, errorStyle, myLabel)

    std::shared_ptr<const PlayerPosition> myPosition; // the last answer

    // The other text stands there until a place is known.
    void InitWithPlayerId(const std::string& pid, const std::string& noRankedReplace);
    void FetchPlayerInfo(const std::string& pid);

private:
    void OnAnswer(std::shared_ptr<const PlayerPosition> position);

    std::string _pid; // asked for last; late answers about others don't count
};
