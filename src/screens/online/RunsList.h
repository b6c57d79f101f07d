#pragma once

#include "screens/social/LeaderboardEntry.h"
#include "ui/widgets/UIElementPool.h"

#include <memory>
#include <vector>

class OnlineEvent;
class ScrollView;
class ServerChallenge;

// The best runs of a challenge, with the player's own in view.
class RunsList : public Component {
public:
    UIElementPool playerEntryPool;
    Ref<ScrollView> scrollView;
    Ref<SceneObject> loading, error, noEntries;
    FIELDS(RunsList, Component, playerEntryPool, scrollView, loading, error, noEntries)

    using OnEntrySelected = LeaderboardEntry::OnEntrySelected;
    void ShowLoading() { ShowOnly(loading); }

protected:
    void Begin();
    void AddRun(std::shared_ptr<const LeaderboardEntry::Ranking> ranking, bool isPlayer,
                const OnEntrySelected& onSelected);
    void End();
    void ShowOnly(const Ref<SceneObject>& part); // none: the list

private:
    void OnFrame(float seconds) override;

    Ref<SceneObject> playerLeadEntry; // the player's, else the first
    bool isPlayerThere = false;
    LeaderboardView view;
};

// Of an online event: ranges of places, each with its prize.
class OnlineEventLeaderboard : public RunsList {
public:
    int searchLeadEntriesCount = 5; // runs of so many of the best may be shown behind the screen
    FIELDS(OnlineEventLeaderboard, RunsList, searchLeadEntriesCount)

    using OnRunSelected = std::function<void(std::shared_ptr<const LeaderboardEntry::Ranking> run,
                                             const std::string& rankName)>;
    void Show(std::shared_ptr<OnlineEvent> event, OnRunSelected whenSelected);
    std::function<void(const std::vector<std::string>& replayIds)> onRunsToWatch;

    void ListOperations(OperationList& list) override;
    void Retry();

private:
    void OnLeaderboardsComplete(const LeaderboardsAdapter* boards);

    std::shared_ptr<OnlineEvent> onlineEvent;
    OnRunSelected onSelected;
};

// Of a challenge that a player made.
class UserChallengeLeaderboard : public RunsList {
public:
    FIELDS(UserChallengeLeaderboard, RunsList)
    void Show(const ServerChallenge& challenge, const OnEntrySelected& onSelected);
};
