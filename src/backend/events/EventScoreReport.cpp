/*
 * Takes one score through its two requests, first the score itself and then the recording. Send
 * posts the score, Judge reads the server's verdict, Placed notes the rank and prepares the
 * recording, and UploadReplay sends it if the server wants it. Each step goes through Change,
 * which tells the listeners. The event is held weakly between requests and strongly while one is
 * under way, and each request also keeps the report alive.
 */
#include "backend/events/EventScoreReport.h"

#include "backend/events/OnlineEvent.h"
#include "base/Guid.h"
#include "engine/text/Numbers.h"
#include "foundation/requests/KoruServerRequestsBackend.h"
#include "match/recording/RecMatch.h"
#include "records/FindOrMake.h"
#include "social/FriendProfilesManager.h"
#include "social/Introduction.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr const char* bestStands =
    "Great Break! You alredy have a higher score in the leaderboard, your highest score is taken!";

// How much was missing to the last place that counts.
L10NString SoClose(const ProtoModels::UpdateLeadResponse& answer, const ChallengeScore& score) {
    if (answer.lastPlaces.empty() || !answer.lastPlaces[0]->player) return Loc::Empty();
    const auto& last = *answer.lastPlaces[0]->player;
    // With 120 points in the last place and 100 here, 20 are missing. A text that is no number
    // counts as 0.
    const int64_t points = Text::ToInt64(last.score1.value_or("")).value_or(0) - score.points;
    if (points >= 1)
        return Loc::Format(
            Loc::StrPlural("So close! You just need {0} point higher to qualify in the leaderboard!", points,
                           "So close! You just need {0} points higher to qualify in the leaderboard!"),
            points);
    // Reached when the points suffice, so time decides. 65.2 seconds against 63.9 leave 1.3, which
    // is rounded up to 2. The clamp keeps the value in a range that fits the integer.
    const double more = score.secondsPlayed - Text::ToDouble(last.score2.value_or("")).value_or(0);
    const auto seconds = static_cast<int64_t>(std::ceil(std::clamp(more, 0.0, 1e6)));
    return Loc::Format(
        Loc::StrPlural("So close, just needed to be {0} second faster to qualify in the leaderboard", seconds,
                       "So close, just needed to be {0} seconds faster to qualify in the leaderboard"),
        seconds);
}

} // namespace

// The first message already suits NotSent, the state of a score that is never sent. Without a
// recorder `recording` stays null, and the upload is passed over.
EventScoreReport::EventScoreReport(std::shared_ptr<OnlineEvent> event, ChallengeScore score,
                                   const KoruMatchRec::RecMatch* recorder)
    : message(L10N(bestStands)), event(event), score(score),
      recording(recorder ? std::make_shared<KoruMatchRec::RecMatch>(*recorder) : nullptr) {}

void EventScoreReport::Change(State next, L10NString text) {
    state = next;
    if (text) message = std::move(text);
    // Called after both fields are set, so a listener never sees the new state with the old text.
    onChange();
}

// Repeats only the step that failed: a saved score is not sent again because its recording got
// lost. In other states it does nothing.
void EventScoreReport::Retry() {
    if (state == State::SendingFailed) Send();
    if (state == State::UploadFailed) UploadReplay();
}

void EventScoreReport::Send() {
    const auto to = event.lock();
    if (!to) return;
    const Introduction player = Introduction::OfPlayer();
    const auto request = std::make_shared<EventScoreUpdateRequest>(0, player.name, player.country);
    request->eventId = to->eventId();
    request->SetScore(score.points, score.secondsPlayed);
    request->SetImageUrl(FriendProfilesManager::instance()->myProfileImageUrl());
    // Set before the request goes out, so that it cannot overwrite the state an answer brings.
    Change(State::Sending, Loc::Empty());
    // Held until the answer: the player may have left the result by then, and his score counts all the same.
    const auto onAnswer = [self = shared_from_this(), to](ServerRequest& done) {
        if (const auto answer = done.GetResponse<ProtoModels::UpdateLeadResponse>())
            return self->Judge(*answer);
        self->Change(State::SendingFailed, L10N("Can't connect the server. Retry?"));
    };
    KoruServerRequestsBackend::instance()->ExecuteRequestWithPidAndNonce(request, onAnswer);
}

void EventScoreReport::Judge(const ProtoModels::UpdateLeadResponse& answer) {
    enum { placed = 1, short_ = 2, bestStandsAlready = 3, over = 4 };
    const auto to = event.lock();
    if (!to) return;
    // In both cases the server took the score as the player's new best, even if it was too low for
    // a place. The other codes leave the known best as it is.
    if (answer.responseCode == placed || answer.responseCode == short_)
        to->SetMaxScore(score.points, score.secondsPlayed);
    switch (answer.responseCode) {
    case placed:
        // Placed writes the message itself. The Change after it gives no text, and so the
        // congratulation stays, also during the upload.
        if (!answer.updatedLeaderboards.empty()) Placed(*answer.updatedLeaderboards[0]);
        return answer.shouldUploadReplay ? UploadReplay() : Change(State::Done);
    case short_:
        return Change(State::Done, SoClose(answer, score));
    case bestStandsAlready:
        return Change(State::Done, L10N(bestStands));
    case over:
        return Change(State::Done, L10N("You were so close, but the event has just finished!"));
    default: // no answer that a server gives
        Change(State::SendingFailed, L10N("Can't connect the server. Retry?"));
    }
}

void EventScoreReport::Placed(const ProtoModels::UpdateLeadResponse::LeaderboardUpdate& update) {
    const std::string rank = update.winnings ? update.winnings->name.value_or("") : "";
    // Places count from 0 here. A missing player or a negative index becomes 0.
    const int place = update.player ? std::max(0, update.player->leaderboardIndex) : 0;
    // Judge, the caller, holds the event during this call, so lock() cannot give null.
    event.lock()->SetRank(rank, place);
    if (recording && update.player) {
        const auto& player = *update.player;
        LeaderboardsAdapter::Ranking ranking; // whoever sees the recording reads whose it is
        ranking.name = player.name;
        ranking.playerId = player.playerId;
        ranking.stars = player.stars;
        ranking.country = player.country;
        ranking.score = player.score1;
        ranking.leaderboardIndex = player.leaderboardIndex;
        ranking.imageUrl = player.imageUrl;
        ranking.score2 = player.score2;
        ranking.scoreComposit = player.score;
        recording->SetRanking(&ranking);
        recording->record->playerRankName = rank;
    }
    // The player reads places from 1, so index 4 is shown as the fifth.
    message = Loc::Format(L10N("Congratulations! You rank [ffff00]{0:rank_title}[-] in the leaderboard! "
                               "[ffff00]{1:ordinal_number} place![-]"),
                          L10N(rank), Loc::GetOrdinalNumber(place + 1));
}

void EventScoreReport::UploadReplay() {
    const auto to = event.lock();
    // Nothing to send is no failure: the score has been saved by then.
    if (!to || !recording) return Change(State::Done);
    recording->ClearActions(); // the strikes say enough
    // Written into the record as well as the request, so the recording itself tells which event it
    // belongs to.
    FindOrMake(recording->record->matchConfig).eventId = to->eventId();
    const auto request = std::make_shared<UploadLeadDataRequest>();
    request->eventId = to->eventId();
    // Made anew for each try, so a retry does not reuse the id of the failed upload.
    request->dataId = NewGuid();
    request->AddData(*recording->record);
    Change(State::Uploading);
    const auto onAnswer = [self = shared_from_this(), to](ServerRequest& done) {
        const auto answer = done.GetResponse<ProtoModels::StatusMessage>();
        // An answer that reports no success counts the same as none at all, and both can be
        // retried.
        self->hasUploaded = answer && answer->success;
        if (self->hasUploaded) return self->Change(State::Done);
        self->Change(State::UploadFailed,
                     L10N("Your score has been saved, there are errors when uploading your replay. Retry?"));
    };
    KoruServerRequestsBackend::instance()->ExecuteRequestWithPidAndNonce(request, onAnswer);
}
