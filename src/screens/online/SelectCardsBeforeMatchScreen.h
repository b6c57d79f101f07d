#pragma once

#include "ui/navigation/UILayer.h"

class DetailedLeaderboardInfoWithPrediction;
class Label;
struct RoomInfo;

// A room once more before its match: its table, what it costs and pays, and how far the prize would lead on
// this week's leaderboard. The switch "useCardsSelection" shows it in place of the choice of a cue.
class SelectCardsBeforeMatchScreen : public UILayer {
public:
    Ref<Label> winsLabel, feeLabel, roomNameLabel;
    Ref<DetailedLeaderboardInfoWithPrediction> rankProgressBar;
    FIELDS(SelectCardsBeforeMatchScreen, UILayer, winsLabel, feeLabel, roomNameLabel, rankProgressBar)

    static void Show(RoomInfo& room);

    void ListOperations(OperationList& list) override;
    void Callback_StartGame();

private:
    void OnEnabled() override;
    void GoTolobby();
    RoomInfo* roomInfo = nullptr;
};
