#pragma once

#include "engine/text/Dates.h"
#include "foundation/requests/KoruServerConstants.h"
#include "screens/social/LeaderboardEntry.h"
#include "ui/navigation/UILayer.h"

#include <optional>

class AvatarDisplay;
class Label;
class ScrollView;
class UITabButton;
class Widget;

// The leaderboards of the running week: who leads, what the places pay, and where the player stands.
class LeaderboardsLayer : public UILayer {
public:
    using DataProvider = KoruServerConstants::DataProvider;
    DataProvider dataProvider = DataProvider::Segmented; // ranges of places, one list, or made up
    UIElementPool leadItems, tabs;
    Ref<ScrollView> leadView;
    Ref<Label> leagueNameLabel, timerLabel, loadingText, placeLabel, ofLabel, ratingLabel, coinsLabel,
        prizeLabel;
    Ref<AvatarDisplay> avatar;
    Ref<SceneObject> timerObject, retryButton, ranked, notRanked;
    FIELDS(LeaderboardsLayer, UILayer, leadItems, tabs, leadView, leagueNameLabel, timerLabel, loadingText,
           placeLabel, ofLabel, ratingLabel, coinsLabel, prizeLabel, avatar, timerObject, retryButton, ranked,
           notRanked, dataProvider)

    // Asks the server, unless there is an answer already.
    static void Open(std::shared_ptr<LeaderboardsAdapter> answer = nullptr);

    void ListOperations(OperationList& list) override;
    void Retry();
    void ShowInfo();
    void ShowOwnProfile();
    void Test(); // a made-up board, without a server

private:
    void OnEnabled() override;
    void OnFrame(float seconds) override;
    template<class Request, class Answer> void Ask();
    void LeaderboardSet(std::shared_ptr<LeaderboardsAdapter> answer); // none: it could not be had
    void ShowMessage(const L10NString& text, bool canRetry);
    void ShowTabs();
    void OnTabButtonClick(size_t newActiveTabId);
    void ShowLeaderboard();
    void ShowOwnPlace(const LeaderboardsAdapter::SingleLeaderboardAdapter* board, int total);
    void UpdateTimer();

    // Both add lines from the top.
    struct Lines;
    void AddPlaces(const LeaderboardsAdapter::SingleNonSegmentedLeaderboard& board, Lines& lines);
    void AddRanges(const LeaderboardsAdapter::SingleSegmentedLeaderboard& board, Lines& lines);

    std::shared_ptr<LeaderboardsAdapter> cachedLead;
    std::optional<Ticks> compEnd; // local time
    size_t activeTabId = 0;
    LeaderboardView view;
};
