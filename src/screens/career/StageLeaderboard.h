#pragma once

#include "engine/core/Component.h"
#include "engine/core/Routine.h"
#include "engine/data/Fields.h"
#include "ui/widgets/UIElementPool.h"

class AvatarDisplay;
class CareerLeaderboard;
class Label;
class UIStyledItem;
struct StageLeadPlayerEntryAdapter;

// One line of a stage's list: the place, who, and how well.
class StageLeaderboardButton : public Component {
public:
    Ref<Label> starLabel, name, score, timeLabel;
    Ref<AvatarDisplay> avatarDisplay;
    Ref<SceneObject> mine; // shown behind the player's own
    std::vector<Ref<UIStyledItem>> stars;
    Ref<SceneObject> friendDisplay, inviteDisplay; // of a place that somebody has, and of a free one
    FIELDS(StageLeaderboardButton, Component, starLabel, name, score, timeLabel, avatarDisplay, mine, stars,
           friendDisplay, inviteDisplay)

    void Init(const StageLeadPlayerEntryAdapter& entry);
    void InitFree(); // leads to friends who could have it
    void ListOperations(OperationList& list) override;
    void OnClick();
    void ShowPlace(int from0);

    int place = 0; // of the entry; -1 when it is free
};

// The best of a stage, with the player among them wherever he stands.
class StageLeaderboardController : public Component {
public:
    int minEntries = 0; // the rest is free places
    int maxEntries = 10;
    Ref<Label> myPlaceLabel;
    UIElementPool pool;
    FIELDS(StageLeaderboardController, Component, minEntries, maxEntries, myPlaceLabel, pool)

    void Show(const CareerLeaderboard& lead);

    // The player and whom he has just passed, as they stood; then they change places.
    void ShowOvertake(const StageLeadPlayerEntryAdapter& player, const StageLeadPlayerEntryAdapter& overtaken,
                      int placeBefore);
    Routine DoOvertake();

private:
    void PlaceRows(bool isReversed);
};
