#include "screens/online/ReplayDownload.h"

#include "backend/events/MessagesConfig.h"
#include "backend/events/OnlineEvent.h"
#include "base/Log.h"
#include "display/PoolGameScreen.h"
#include "display/replay/ReplayScreen.h"
#include "engine/core/Operations.h"
#include "engine/text/Numbers.h"
#include "foundation/core/ConfigBase.h"
#include "foundation/core/KoruFormat.h"
#include "foundation/core/KoruUrlLink.h"
#include "foundation/requests/KoruRequestLimitter.h"
#include "foundation/requests/KoruServerRequestsBackend.h"
#include "match/recording/RecMatch.h"
#include "multiplayer/ForeignText.h"
#include "people/AvatarDisplay.h"
#include "screens/social/LeaderboardEntry.h"
#include "ui/navigation/BrisaDialog.h"
#include "ui/navigation/NavigationManager.h"
#include "ui/tools/UITools.h"

DESCRIBED(ReplayDownload)
DESCRIBED(ReplayLikes)

static std::string NameOfRunner(const SharedReplay::Ranking& ranking) {
    const std::string& own = KoruServerRequestsBackend::instance()->cachedPlayerId();
    return LeaderboardEntry::NameOf(ranking, ranking.playerId.value_or("") == own);
}

void ReplayDownload::ListOperations(OperationList& list) {
    list.Add("Retry", &ReplayDownload::Retry);
    list.Add("Cancel", &ReplayDownload::Cancel);
}

void ReplayDownload::Open(SharedReplay replay) {
    auto* screen = NavigationManager::instance()->GetObject<ReplayDownload>();
    if (!screen || replay.replayId.empty()) return;
    screen->wanted = std::move(replay);
    NavigationManager::instance()->PushModal(&screen->Owner());
}

void ReplayDownload::OnEnabled() {
    const auto* player = wanted.ranking.get();
    UITools::SetActive(avatar, player != nullptr);
    UITools::ChangeText(nameLabel, player ? NameOfRunner(*player) : "");
    // A message has only a name and a picture.
    const bool isKnown =
        player && !player->score.value_or("").empty() && !player->score2.value_or("").empty();
    UITools::SetActive(standing, isKnown);
    if (isKnown)
        ReplayScreen::ShowStanding(*player, wanted.rankName, {scoreLabel, timeLabel, placeLabel, rankLabel});
    UITools::SetActive(rankLabel, !wanted.rankName.empty());
    if (avatar && player) avatar->ShowUrlOrSprite(ForeignPictureUrl(player->imageUrl.value_or("")), "");
    Retry();
}

void ReplayDownload::OnDisabled() {
    if (currentRequest) KoruRequestLimitter::instance()->StopRequest(currentRequest.get());
    currentRequest = nullptr;
}

void ReplayDownload::Cancel() { NavigationManager::instance()->Pop(); }

void ReplayDownload::Retry() {
    OnDisabled();
    Loc::ChangeText(messageLabel, L10N("Loading..."));
    UITools::SetActive(retryButton, false);
    currentRequest = std::make_shared<LeaderboardDataRequest>(wanted.eventId, wanted.replayId);
    currentRequest->onComplete = [self = Ref(this)](ServerRequest& done) {
        if (self) self->OnReplayRequestComplete(static_cast<LeaderboardDataRequest&>(done));
    };
    KoruRequestLimitter::instance()->Add(currentRequest);
}

void ReplayDownload::OnReplayRequestComplete(const LeaderboardDataRequest& request) {
    const auto record = request.response();
    currentRequest = nullptr;
    if (!record || !KoruMatchRec::RecMatch::IsPlayable(*record)) {
        Loc::ChangeText(messageLabel, L10N("This replay can't be shown."));
        return UITools::SetActive(retryButton, true);
    }
    const auto recording = std::make_shared<KoruMatchRec::RecMatch>();
    recording->record = record;
    recording->challenge = wanted.challenge;
    recording->startingTurn = wanted.startingTurn;
    // Who comes from a message has no place there, but the recording knows it.
    const bool isRanked = wanted.ranking && !wanted.ranking->playerId.value_or("").empty();
    if (wanted.ranking && (isRanked || !record->playerRanking)) {
        auto shown = *wanted.ranking;
        shown.name = NameOfRunner(shown);
        recording->SetRanking(&shown);
    } else if (record->playerRanking) {
        record->playerRanking->name = NameOfRunner(*record->playerRanking);
    }
    if (!wanted.rankName.empty()) record->playerRankName = wanted.rankName;
    *ReplayLikes::shown = wanted;
    NavigationManager::instance()->Pop(false, false);
    PoolGameScreen::Open(KoruMatchRec::RecMatch::ReplayParams(recording));
}

// ---- Likes ----

void ReplayLikes::ListOperations(OperationList& list) {
    list.Add("LikeThisReplay", &ReplayLikes::LikeThisReplay);
    list.Add("ExportReplayCurrentTurn", &ReplayLikes::ExportReplayCurrentTurn);
}

void ReplayLikes::OnEnabled() {
    replay = std::exchange(*shown, {});
    UITools::SetActive(container, replay.event && replay.ranking);
    if (!replay.event || !replay.ranking) return;
    count = Text::ToInt(replay.ranking->replayLikes.value_or("")).value_or(0);
    isAsking = false;
    UpdateLikes();
}

void ReplayLikes::OnDisabled() { replay = {}; }

void ReplayLikes::UpdateLikes() {
    const bool isLiked = replay.event->IsLiked(replay.ranking->playerId.value_or(""), replay.replayId);
    UITools::SetActive(likeButton, !isLiked && !isAsking && !replay.event->isEnded());
    UITools::SetActive(isLikedMark, isLiked);
    UITools::SetActive(exportButton, ConfigBase::instance()->debug());
    UITools::SetActive(likeCountText, count > 0);
    Loc::ChangeText(likeCountText,
                    Loc::Format(Loc::StrPlural("{0:like_amount} PERSON CHEERING FOR THIS BREAK", count,
                                               "{0} PEOPLE CHEERING FOR THIS BREAK"),
                                count));
}

void ReplayLikes::ExportReplayCurrentTurn() {
    const auto* shots = GetScene().Find<ReplayScreen>();
    ExportReplay(shots ? static_cast<int>(shots->currentTurn) : 0, true);
}

void ReplayLikes::ExportReplay(int startingTurn, bool addLast) {
    Log::Info("Export Replay To Message");
    const auto* player = replay.ranking.get();
    MessagesConfig::instance()->AddMessage(
        replay.eventId,
        {.open_link = Text::Format("internal://screen:replay?replayId={0}&eventId={1}&show_turn={2}",
                                   replay.replayId, replay.eventId, startingTurn),
         .promoted_player_image = player ? player->imageUrl.value_or("") : "",
         .promoted_player_name = player ? player->name.value_or("") : "",
         .title = "Promoted player:"},
        addLast);
}

void ReplayLikes::LikeThisReplay() {
    if (!replay.event || replay.event->isEnded() || std::exchange(isAsking, true)) return;
    UpdateLikes();
    replay.event->LikeReplay(*replay.ranking, [self = Ref(this), asked = replay.replayId](bool isAccepted) {
        if (!self || self->replay.replayId != asked) return;
        self->isAsking = false;
        self->count += isAccepted;
        self->UpdateLikes();
        if (!isAccepted)
            BrisaDialog::instance()->Tell(L10N("error").ToTitle(),
                                          L10N("Can't connect the server.") + " " +
                                              L10N("Please check your internet connection and try again!"));
    });
}
