#pragma once

#include "engine/core/Component.h"
#include "engine/core/Routine.h"
#include "engine/data/Fields.h"
#include "foundation/localisation/L10NString.h"
#include "social/LeaderboardPositionInfoManager.h"

class Label;

// Where somebody stands on this week's leaderboard, and how many places a match has brought him up. It is not
// there while nobody knows.
class LeaderboardPositionDisplay : public Component {
public:
    Ref<SceneObject> content, leadPosChangeObject;
    Ref<Label> myLabel, leadPosChangeLabel;
    FIELDS(LeaderboardPositionDisplay, Component, content, leadPosChangeObject, myLabel, leadPosChangeLabel)

    void ShowBeforeMatch(const std::string& pid);
    void FollowMatch(); // climbs as soon as the match has counted
    void Hide();

    // "Top 10%" where its prize has a name, else "12th place".
    static L10NString NameOf(const LeaderboardPositionInfoManager::PlayerPosition::LeadPosition& place);

private:
    using Position = std::shared_ptr<const LeaderboardPositionInfoManager::PlayerPosition>;
    Routine DoFollowMatch();
    void Show(const Position& position);

    std::string pid;
    Position before; // the match; none for who was nowhere yet
    int changesBefore = 0;
};
