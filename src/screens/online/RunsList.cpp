#include "screens/online/RunsList.h"

#include "backend/challenges/ServerChallenge.h"
#include "backend/events/OnlineEvent.h"
#include "engine/core/Operations.h"
#include "engine/widgets/ScrollView.h"
#include "ui/tools/UITools.h"

DESCRIBED(RunsList)
DESCRIBED(OnlineEventLeaderboard)
DESCRIBED(UserChallengeLeaderboard)

void RunsList::ShowOnly(const Ref<SceneObject>& part) {
    for (const auto& each : {loading, error, noEntries})
        UITools::SetActive(each, part && each == part);
    if (part) playerEntryPool.ClearPool(true);
}

void RunsList::Begin() {
    playerEntryPool.ClearPool(false);
    playerLeadEntry = nullptr;
    isPlayerThere = false;
}

void RunsList::AddRun(std::shared_ptr<const LeaderboardEntry::Ranking> ranking, bool isPlayer,
                      const OnEntrySelected& onSelected) {
    auto* line = playerEntryPool.NextElement<LeaderboardEntry>();
    if (!line) return;
    line->InitRun(std::move(ranking), isPlayer, onSelected);
    if (!playerLeadEntry || (isPlayer && !isPlayerThere)) playerLeadEntry = &line->Owner();
    isPlayerThere |= isPlayer;
}

void RunsList::End() {
    playerEntryPool.HideUnused();
    ShowOnly(playerLeadEntry ? nullptr : noEntries);
    view.MoveTo(playerLeadEntry);
}

void RunsList::OnFrame(float seconds) { view.Update(playerEntryPool, scrollView, seconds); }

// ---- Of an event ----

void OnlineEventLeaderboard::ListOperations(OperationList& list) {
    list.Add("RetryLeaderboard", &OnlineEventLeaderboard::Retry);
}

void OnlineEventLeaderboard::Show(std::shared_ptr<OnlineEvent> event, OnRunSelected whenSelected) {
    onlineEvent = std::move(event);
    onSelected = std::move(whenSelected);
    Retry();
}

void OnlineEventLeaderboard::Retry() {
    ShowLoading();
    onlineEvent->GetLeaderboards([self = Ref(this), asked = onlineEvent](auto boards) {
        if (self && self->onlineEvent == asked) self->OnLeaderboardsComplete(boards.get());
    });
}

void OnlineEventLeaderboard::OnLeaderboardsComplete(const LeaderboardsAdapter* boards) {
    if (!boards) return ShowOnly(error);
    Begin();
    std::vector<std::string> replayIds;
    int searched = 0;
    if (const auto* board = boards->firstSegmentedLeaderboard()) {
        const std::string own = board->player() ? board->player()->playerId.value_or("") : "";
        for (const auto& range : board->leaderboard->rankRange) {
            if (auto* head = playerEntryPool.NextElement<LeaderboardEntry>()) head->InitRange(*range);
            const auto select = [this, rank = range->name.value_or("")](auto run) { onSelected(run, rank); };
            for (const auto& ranking : range->players) {
                AddRun(ranking, !own.empty() && ranking->playerId == own, select);
                if (searched++ < searchLeadEntriesCount && !ranking->replayId.value_or("").empty())
                    replayIds.push_back(*ranking->replayId);
            }
        }
    }
    End();
    if (onRunsToWatch) onRunsToWatch(replayIds);
}

// ---- Of a player's challenge ----

void UserChallengeLeaderboard::Show(const ServerChallenge& challenge, const OnEntrySelected& onSelected) {
    Begin();
    const auto board = challenge.leaderboard();
    const auto own = board.player();
    for (const auto& ranking : board.rankings)
        AddRun(ranking, ranking == own, onSelected);
    End();
}
