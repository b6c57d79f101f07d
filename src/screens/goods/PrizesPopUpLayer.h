#pragma once

#include "social/LeaderboardsAdapter.h"
#include "ui/navigation/UILayer.h"
#include "ui/widgets/UIElementPool.h"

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

    static void Open(const LeaderboardsAdapter& winnings);
    void ListOperations(OperationList& list) override;
    void OnDone();

private:
    int Fill(const LeaderboardsAdapter& winnings); // how many there are
};
