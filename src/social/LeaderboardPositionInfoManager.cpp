/*
 * Answers from two caches, one of single positions and one of the player's own leaderboards, and
 * asks the server on a miss. Questions for the leaderboards share one running request, while each
 * unknown position sends its own. ClearPlayerCache empties both caches and lets go of the running
 * request. Answers hold the manager through shared_from_this, so a shared_ptr must own it.
 */
#include "social/LeaderboardPositionInfoManager.h"

#include "foundation/requests/CompetitionRequests.h"
#include "foundation/requests/KoruServerRequestsBackend.h"
#include "profile/KoruPlayerSettings.h"
#include "social/Introduction.h"

#include <algorithm>

std::shared_ptr<const LeaderboardPositionInfoManager::PlayerPosition>
LeaderboardPositionInfoManager::TryGetPlayerFromCachedList(const std::string& pid) const {
    const auto found = std::ranges::find_if(playerPositions,
                                            [&](const auto& position) { return position->playerId == pid; });
    return found == playerPositions.end() ? nullptr : *found;
}

void LeaderboardPositionInfoManager::AddPlayerPositionFromExternalSource(
    std::shared_ptr<const PlayerPosition> position) {
    if (!position) return;
    // A newer position replaces the one with the same id. When there is none, this erases null,
    // which matches nothing because null is never stored.
    std::erase(playerPositions, TryGetPlayerFromCachedList(position->playerId.value_or("")));
    playerPositions.push_back(std::move(position));
}

void LeaderboardPositionInfoManager::ClearPlayerCache() {
    cleared++;
    playerPositions.clear();
    leaderboards = nullptr;
    requestInProgress = nullptr; // its listeners still hear of the answer
}

void LeaderboardPositionInfoManager::GetPlayerPostion(const std::string& pid, OnAnswer onAnswer) {
    if (const auto known = TryGetPlayerFromCachedList(pid)) return onAnswer(known);
    ProtoModels::PlayerPositions wanted;
    wanted.players.AddNew().playerId = pid;
    const auto request = std::make_shared<GetPlayerPositionsRequest>();
    request->AddData(wanted);
    KoruServerRequestsBackend::instance()->ExecuteRequestWithPid(
        request, [self = shared_from_this(), onAnswer = std::move(onAnswer)](ServerRequest& done) {
            const auto answer = done.GetResponse<ProtoModels::PlayerPositions>();
            if (!answer || answer->players.empty()) return onAnswer(nullptr);
            self->AddPlayerPositionFromExternalSource(answer->players[0]);
            onAnswer(answer->players[0]);
        });
}

void LeaderboardPositionInfoManager::FetchLeaderBoardSegmentedData(
    std::function<void(std::shared_ptr<LeaderboardsAdapter>)> onComplete) {
    if (leaderboards) return onComplete(std::make_shared<LeaderboardsAdapter>(*leaderboards));
    if (requestInProgress) return requestInProgress->push_back(std::move(onComplete));
    // Set before the request goes out, so that later callers join this list. The local pointer
    // also marks which request an answer belongs to.
    const auto waiting = requestInProgress = std::make_shared<Waiting>();
    waiting->push_back(std::move(onComplete));
    const Introduction player = Introduction::OfPlayer();
    KoruServerRequestsBackend::instance()->ExecuteRequestWithPid(
        std::make_shared<SegmentedLeaderboardsRequest>(KoruPlayerSettings::instance()->Level(),
                                                       player.country),
        [self = shared_from_this(), waiting](ServerRequest& done) {
            const auto answer = done.GetResponse<ProtoModels::CombinationLeads>();
            // If request A runs, the cache is cleared and B starts, A's answer finds B's list
            // here: it goes to A's listeners and leaves B and the cache alone.
            if (self->requestInProgress == waiting) { // else places have changed since the question
                // Reset before the listeners run: one that asks again must not push into the list
                // being walked below. After a failure the cache stays null, so the next question
                // asks the server anew.
                self->requestInProgress = nullptr;
                self->leaderboards = answer;
            }
            for (const auto& call : *waiting)
                call(answer ? std::make_shared<LeaderboardsAdapter>(*answer) : nullptr);
        });
}
