#pragma once

#include "career/CareerLeaderboard.h"
#include "ui/navigation/UILayer.h"
#include "ui/widgets/UIElementPool.h"

class Label;
class ScrollView;
class StageLeaderboardButton;

// A stage on which a friend has come past the player: the friend above, the player below.
class PassedMessageItem : public Component {
public:
    Ref<StageLeaderboardButton> leadUp, leadDown;
    Ref<Label> titleLabel;
    FIELDS(PassedMessageItem, Component, leadUp, leadDown, titleLabel)

    void Init(int stage, const StageLeadPlayerEntryAdapter& above, const StageLeadPlayerEntryAdapter& player);
};

// All such stages since the player last heard of his friends. He is told once.
class PassedMessagesLayer : public UILayer {
public:
    UIElementPool items;
    Ref<ScrollView> scrollView;
    FIELDS(PassedMessagesLayer, UILayer, items, scrollView)

    static void ShowNews(); // if there are any
    void GoBack() override;

private:
    struct PassedItem {
        int stage; // from 0
        StageLeadPlayerEntryAdapter above, player;
    };
    static std::vector<PassedItem> FindNews();
    void OnEnabled() override;
    std::vector<PassedItem> passedItems;
};
