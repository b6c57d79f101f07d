#include "screens/online/OnlineEventsSendingScoreDialog.h"

#include "backend/challenges/ServerChallenge.h"
#include "backend/events/OnlineEvent.h"
#include "engine/core/Operations.h"
#include "play/stages/WinScreenParams.h"
#include "screens/career/PoolWinScreenAnim.h"
#include "screens/online/OnlineEventsProfileDialog.h"
#include "screens/online/ReplayDownload.h"
#include "ui/tools/UITools.h"

#include <algorithm>

DESCRIBED(OnlineEventsSendingScoreDialog)

void OnlineEventsSendingScoreDialog::ListOperations(OperationList& list) {
    list.Add("OnRetry", &OnlineEventsSendingScoreDialog::OnRetry);
}

void OnlineEventsSendingScoreDialog::Show(const WinScreenParams& result) {
    onlineEvent = result.isWin ? result.onlineEvent : nullptr;
    serverChallenge = result.isWin ? result.serverChallenge : nullptr;
    wasSent = result.sendUpdateToLeaderboard;
    arePlacesAsked = false;
    places.ClearPool(true);
    Owner().SetActive(onlineEvent || serverChallenge);
    OnFrame(0);
}

void OnlineEventsSendingScoreDialog::OnFrame(float) {
    if (onlineEvent) ShowEvent();
    if (serverChallenge) ShowChallenge();
}

void OnlineEventsSendingScoreDialog::OnRetry() {
    if (onlineEvent && onlineEvent->report) onlineEvent->report->Retry();
    if (serverChallenge) serverChallenge->SendReport();
}

void OnlineEventsSendingScoreDialog::ShowState(const char* title, const L10NString& text, bool canRetry) {
    Loc::ChangeText(titleLabel, L10N(title).ToTitle());
    Loc::ChangeText(textLabel, text);
    UITools::SetActive(retryButton, canRetry);
}

void OnlineEventsSendingScoreDialog::ShowEvent() {
    using State = EventScoreReport::State;
    if (!onlineEvent->report) return;
    const EventScoreReport& report = *onlineEvent->report;
    const bool isUpload = report.state == State::Uploading || report.state == State::UploadFailed;
    ShowState(isUpload             ? "upload your replay!"
              : report.hasUploaded ? "upload success"
                                   : "score results!",
              report.state == State::Sending ? L10N("Loading...") : report.message,
              report.state == State::SendingFailed || report.state == State::UploadFailed);
    const bool isSettled = report.state == State::NotSent || report.state == State::Done || isUpload;
    if (!isSettled || std::exchange(arePlacesAsked, true)) return;
    onlineEvent->GetLeaderboards([self = Ref(this), asked = onlineEvent](auto boards) {
        const auto* board = boards ? boards->firstSegmentedLeaderboard() : nullptr;
        if (!self || self->onlineEvent != asked || !board) return;
        std::vector<std::shared_ptr<const Ranking>> all;
        for (const auto& range : board->leaderboard->rankRange)
            all.insert(all.end(), range->players.begin(), range->players.end());
        self->ShowPlaces(all, board->player() ? board->player()->playerId.value_or("") : "");
    });
}

void OnlineEventsSendingScoreDialog::ShowChallenge() {
    using State = ServerChallenge::ReportState;
    const State state = wasSent ? serverChallenge->reportState() : State::Done;
    if (state != State::Done)
        return ShowState("score results!",
                         L10N(state == State::Sending ? "Loading..." : "Can't connect the server. Retry?"),
                         state == State::Failed);
    if (std::exchange(arePlacesAsked, true)) return;
    const auto answer = wasSent ? serverChallenge->report->response() : nullptr;
    const std::string own = serverChallenge->playerId();
    const auto board = answer ? LeaderboardsAdapter::ServerChallengeLeaderboard(answer->leaderboards, own)
                              : serverChallenge->leaderboard();
    const auto player = board.player();
    ShowState("score results!",
              !wasSent && player
                  ? L10N("Great Break! You alredy have a higher score in the leaderboard, your highest "
                         "score is taken!")
              : player ? Loc::Format("Great Score! Your rank {0:ordinal_number} place on the leaderboard!",
                                     Loc::GetOrdinalNumber(LeaderboardsAdapter::PlaceOf(*player) + 1))
                       : Loc::Empty(),
              false);
    ShowPlaces({board.rankings.begin(), board.rankings.end()}, own);
}

// How somebody did it. The match is left for that.
void OnlineEventsSendingScoreDialog::Watch(std::shared_ptr<const Ranking> run) {
    const std::string replayId = run->replayId.value_or("");
    if (replayId.empty()) return OnlineEventsProfileDialog::Show(*run);
    const SharedReplay replay{
        replayId,    onlineEvent ? onlineEvent->eventId() : "",
        0,           std::move(run),
        onlineEvent, onlineEvent ? onlineEvent->GetChallenge() : serverChallenge->GetChallenge()};
    if (auto* result = Owner().GetAbove<PoolWinScreenAnim>()) result->OnMenu();
    if (!IsActive()) ReplayDownload::Open(replay); // else it is still coming in
}

void OnlineEventsSendingScoreDialog::ShowPlaces(const std::vector<std::shared_ptr<const Ranking>>& board,
                                                const std::string& ownId) {
    const auto isOwn = [&](const auto& ranking) { return !ownId.empty() && ranking->playerId == ownId; };
    const auto own = std::ranges::find_if(board, isOwn);
    const auto first = own == board.end() || own == board.begin() ? board.begin() : own - 1;
    places.ClearPool(false);
    for (auto shown = first; shown != board.end() && places.usedCount() < 2; ++shown)
        if (auto* line = places.NextElement<LeaderboardEntry>()) {
            line->Get<Widget>()->SetWidth(places.parent->Get<Widget>()->Width());
            line->InitRun(*shown, isOwn(*shown), [this](auto run) { Watch(std::move(run)); });
        }
    places.HideUnused();
}
