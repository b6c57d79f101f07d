#pragma once

#include "foundation/requests/ChallengeRequests.h"
#include "ui/navigation/UILayer.h"
#include "ui/widgets/UIElementPool.h"

#include <memory>
#include <string>
#include <vector>

class Label;
class ScrollView;

// Challenges that players made for each other: the new and the liked ones, those that were played, and the
// player's own.
class ServerStagesScreen : public UILayer {
public:
    using TimeRange = GetUserChallenges::TimeRange;

    enum class TabScreenType { SearchType, PlayedChallenges, UserRooms };
    friend ENUM_NAMES(TabScreenType, SearchType, PlayedChallenges, UserRooms);
    struct ServerStagesGroup {
        std::string tabName;
        TabScreenType tabScreenType = TabScreenType::SearchType;
        GetUserChallenges::SearchType searchType = GetUserChallenges::SearchType::Search;
        GetUserChallenges::OrderBy orderBy = GetUserChallenges::OrderBy::created_date;
        TimeRange defaultTimeRange = TimeRange::AllTime;
        std::vector<TimeRange> timeRanges; // to choose from
        FIELDS(ServerStagesGroup, NoBase, tabName, tabScreenType, searchType, orderBy, defaultTimeRange,
               timeRanges)

        int page = 0;
        TimeRange activeTimeRange = TimeRange::AllTime;
    };

    std::vector<ServerStagesGroup> stagesGroups;
    UIElementPool buttonPool, tabPool, timeRangePool;
    Ref<SceneObject> loading, emptyList, error, previousPage, nextPage;
    Ref<Label> previousLabel, nextLabel, titleLabel;
    Ref<ScrollView> scrollView;
    FIELDS(ServerStagesScreen, UILayer, stagesGroups, buttonPool, tabPool, timeRangePool, loading, emptyList,
           error, previousPage, nextPage, previousLabel, nextLabel, titleLabel, scrollView)

    static void Open(bool createTab = false); // the editor's list in front
    static void ShowTab(const std::string& tabName);
    static void ShowForPlayer(const std::string& playerId, const std::string& playerName);

    void ListOperations(OperationList& list) override;
    void Retry();
    void OnPrevPressed();
    void OnNextPressed();
    void GoBack() override;

private:
    void OnEnabled() override;
    void OnDisabled() override;
    void ShowTabs();
    void ShowTimeRanges();
    void OpenTab(size_t group, int page);
    void RequestStages();
    void InitList(const ProtoModels::UserChallengeList* answer);
    void InitPlayedList();
    void EndList();
    void ShowOnly(const Ref<SceneObject>& part);
    ServerStagesGroup& Active() { return stagesGroups[activeGroup]; }
    int& Page() { return overridePlayerId.empty() ? Active().page : pageOfPlayer; }

    size_t activeGroup = 0;
    std::string overridePlayerId, overridePlayerName; // of whom alone all stages are shown
    int pageOfPlayer = 0;
    std::shared_ptr<GetUserChallenges> activeRequest;
    bool isInitialized = false;
    bool isAnew = false; // opened from elsewhere, not come back to
};

// The way there, on a button. It hides without a server.
class ServerStagesEntry : public Component {
public:
    FIELDS(ServerStagesEntry, Component)
    void ListOperations(OperationList& list) override;
    void OpenStages() { ServerStagesScreen::Open(); }

private:
    void OnEnabled() override;
};
