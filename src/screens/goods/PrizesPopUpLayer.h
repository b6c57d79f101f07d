#pragma once

#include "social/LeaderboardsAdapter.h"
#include "ui/navigation/UILayer.h"
#include "ui/widgets/UIElementPool.h"

#include <functional>

class Label;
class Widget;

// What a place in one competition has brought.
class WinningsEntry : public Component {
public:
    Ref<Label> nameLabel, placeLabel, coinsLabel, cashLabel, tokensLabel;
    Ref<SceneObject> coins, cash, tokens;
    Ref<Widget> badge;
    FIELDS(WinningsEntry, Component, nameLabel, placeLabel, coinsLabel, cashLabel, tokensLabel, coins, cash,
           tokens, badge)

    void Init(const std::string& competition, const LeaderboardsAdapter::ClientPrize& prize, int place);
};

// The prizes of the competitions that are over. They are paid already.
class PrizesPopUpLayer : public UILayer {
public:
    Ref<Label> subHeader;
    UIElementPool entries;
    FIELDS(PrizesPopUpLayer, UILayer, subHeader, entries)

    // `whenRead` comes at once when there is nothing to read.
    static void Open(const LeaderboardsAdapter& winnings, std::function<void()> whenRead);
    void ListOperations(OperationList& list) override;
    void GoBack() override { OnDone(); }
    void OnDone();

private:
    int Fill(const LeaderboardsAdapter& winnings); // how many there are
    std::function<void()> onDone;
};
