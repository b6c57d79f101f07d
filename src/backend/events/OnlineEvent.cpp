/*
 * Wraps the server's record of an event and joins it with what the player has done in it. The
 * constructor unpacks messages, challenge and stage from the record's named data items. Scores,
 * ranks, goals and likes are not kept here but in OnlineEvents under the event's id, read with
 * GetEventData and written through Change. Leaderboard answers pass through NoteStanding, which
 * updates the known best score and the opponent to beat before the caller gets them.
 */
#include "backend/events/OnlineEvent.h"

#include "backend/challenges/DownloadedChallenge.h"
#include "backend/events/MessagesConfig.h"
#include "engine/text/Numbers.h"
#include "foundation/core/AppVersioning.h"
#include "foundation/core/ConfigBase.h"
#include "foundation/requests/KoruServerRequestsBackend.h"
#include "records/FindOrMake.h"
#include "social/FriendProfilesManager.h"

#include <algorithm>

namespace {

// The score to beat stands under the player's own name and picture.
IStage::PlayerState PlayerHimself() {
    const FriendProfilesManager& known = *FriendProfilesManager::instance();
    return {.name = known.PlayerName(), .url = known.myProfileImageUrl()};
}

} // namespace

// The server's time and the local time are taken together, as the pair from which LocalTime works
// out every other moment.
OnlineEvent::OnlineEvent(std::shared_ptr<const Record> record, int64_t serverTime)
    : model(std::move(record)), serverTime(serverTime), received(GameClock::Current().LocalNow()),
      messages(model->messages.begin(), model->messages.end()),
      challenge(ReadDownloaded(GetDataProto<ProtoModels::Snooker::Challenge>("challenge").get())) {
    if (const auto more = GetDataProto<ProtoModels::OnlineEventMessageList>("messages"))
        messages.insert(messages.end(), more->messages.begin(), more->messages.end());
    // Replaces the messages from both sources above. A list that is found but empty leaves the
    // event without any.
    if (const auto* others = MessagesConfig::instance()->GetMessagesForEvent(eventId())) {
        messages.clear();
        for (const auto& message : others->messages)
            messages.push_back(message.model());
    }
    const auto definition = GetDataProto<ProtoModels::Snooker::StageDefinition>("stage");
    if (definition && definition->gameParameters) stage = *definition->gameParameters;
    if (definition) stageVersion = definition->creationVersion;
    // These values come from outside, so they are forced into range whatever was sent: an energy
    // of 0 becomes 1, and 250 becomes 100. Without a definition the defaults pass through here
    // too.
    stage.energyRequired = std::clamp(stage.energyRequired, 1, 100);
    stage.rewindCost = std::clamp(stage.rewindCost, 0, 1000);
    stage.arenaIndex = std::clamp(stage.arenaIndex, 0, 99);
    // Done last, when the stage is complete. shared_from_this cannot be used inside a constructor,
    // so the challenge gets a plain pointer.
    if (challenge) challenge->Init(this);
}

template<class T> std::shared_ptr<T> OnlineEvent::GetDataProto(const std::string& name) const {
    const auto found =
        std::ranges::find_if(model->data, [&](const auto& item) { return item->name == name; });
    // A missing item and an empty one are the same to the callers: both give null.
    if (found == model->data.end() || (*found)->data_string.value_or("").empty()) return nullptr;
    return ProtoIO::LoadFromBase64String<T>(*(*found)->data_string);
}

// Only the distance between two server times is used, so a wrong clock on the device does no harm.
// If the server said 1000 on arrival, a start at 1060 lies 60 seconds after `received`.
Ticks OnlineEvent::LocalTime(int64_t serverTimestamp) const {
    constexpr int64_t century = 3'200'000'000, latest = int64_t{1} << 60; // any server's; their distance fits
    const int64_t distance =
        std::clamp(serverTimestamp, -latest, latest) - std::clamp(serverTime, -latest, latest);
    return received + std::clamp(distance, -century, century) * ticksPerSecond;
}

bool OnlineEvent::isStarted() const { return GameClock::Current().LocalNow() > startTime(); }
bool OnlineEvent::isEnded() const { return GameClock::Current().LocalNow() > endTime(); }
// A developer's game can enter before the start, but nobody after the end.
bool OnlineEvent::IsOpen() const { return !isEnded() && (isStarted() || ConfigBase::instance()->debug()); }
bool OnlineEvent::NeedsUpdate() const {
    // The stricter of two demands counts. With a minimum of 10 and a stage made by 12, version 11
    // needs the update.
    return AppVersioning::AppVersion() < std::max(minVersion(), stageVersion);
}

// ---- The player's part in it ----

OnlineEvent::Score OnlineEvent::GetScore() const {
    const auto* data = OnlineEvents::instance()->GetEventData(eventId());
    return data && data->highestScore ? *data->highestScore : Score();
}

// Stores any score that differs, a lower one included, so the callers decide what counts as the
// best.
void OnlineEvent::SetMaxScore(double points, double seconds) {
    const Score known = GetScore();
    if (known.score == points && known.score2 == seconds) return; // each look at the places tells it
    OnlineEvents::instance()->Change(eventId(), [&](OnlineEvents::EventData& data) {
        data.highestScore = std::make_shared<Score>(Score{points, seconds});
    });
}

std::string OnlineEvent::GetRank() const {
    const auto* data = OnlineEvents::instance()->GetEventData(eventId());
    return data ? data->highestKnownRankName.value_or("") : "";
}

int OnlineEvent::GetRankPlace() const {
    const auto* data = OnlineEvents::instance()->GetEventData(eventId());
    // 0 means both that nothing is known and the first place, as places count from 0.
    return data ? data->highestKnownRank : 0;
}

void OnlineEvent::SetRank(const std::string& name, int place) {
    OnlineEvents::instance()->Change(eventId(), [&](OnlineEvents::EventData& data) {
        data.highestKnownRankName = name;
        data.highestKnownRank = place;
    });
}

// The result refers to the stored entry or to a shared empty one, so take what you need before the
// next change. An unknown goal reads as one without progress.
const OnlineEvent::Progress& OnlineEvent::GetStageChallengeDAO(const std::string& id) {
    static const Progress none;
    if (const auto* data = OnlineEvents::instance()->GetEventData(eventId()))
        for (const auto& goal : data->challenges)
            if (goal->id == id) return *goal;
    return none;
}

void OnlineEvent::ChangeStageChallengeDAO(const std::string& id, const std::function<void(Progress&)>& edit) {
    OnlineEvents::instance()->Change(eventId(), [&](OnlineEvents::EventData& data) {
        // The entry is made on the first change, so `edit` always gets one to work on.
        edit(FindOrMake(data.challenges, &Progress::id, id, [] {}));
    });
}

// ---- What others do ----

void OnlineEvent::GetLeaderboards(std::function<void(std::shared_ptr<LeaderboardsAdapter>)> onComplete) {
    // The callback holds the event until the answer comes. The standing is noted before
    // onComplete, so the caller finds score and opponent up to date. A missing answer is passed on
    // as null.
    OnlineEvents::instance()->GetLeaderboard(eventId(), [self = shared_from_this(), onComplete](auto answer) {
        if (const auto* board = answer ? answer->firstSegmentedLeaderboard() : nullptr)
            self->NoteStanding(*board);
        onComplete(std::move(answer));
    });
}

// To beat is whoever stands above the player, the player himself at the top, or the last one of all.
void OnlineEvent::NoteStanding(const LeaderboardsAdapter::SingleSegmentedLeaderboard& board) {
    const auto own = board.isPlayerRanked() ? board.player() : nullptr;
    const LeaderboardsAdapter::Ranking* toBeat = nullptr;
    for (const auto& range : board.leaderboard->rankRange)
        for (const auto& ranking : range->players)
            if (!own || ranking->leaderboardIndex == std::max(0, own->leaderboardIndex - 1))
                toBeat = ranking.get();
    const auto points = [](const auto& ranking) { return Text::ToInt(ranking.score.value_or("")); };
    const auto seconds = [](const auto& ranking) { return Text::ToDouble(ranking.score2.value_or("")); };
    // Both numbers must be readable. Otherwise the known score stays, as half a score would spoil
    // it.
    if (own && points(*own) && seconds(*own)) SetMaxScore(*points(*own), *seconds(*own));
    // An opponent from an earlier answer is kept.
    if (own && !toBeat) return; // the answer holds only a part of the places
    // Starts from the player's own name and picture, and only score and time are taken from the
    // one to beat. An empty board leaves them at their defaults.
    opponent = PlayerHimself();
    if (!toBeat) return;
    opponent->score = points(*toBeat).value_or(0);
    opponent->time = static_cast<float>(seconds(*toBeat).value_or(0));
}

bool OnlineEvent::IsLiked(const std::string& playerId, const std::string& replayId) const {
    const auto* data = OnlineEvents::instance()->GetEventData(eventId());
    return data && std::ranges::any_of(data->likes, [&](const auto& like) {
               // Both ids must match, so a like given to one recording does not count for another
               // of the same player.
               return like->playerId == playerId && like->replayId == replayId;
           });
}

void OnlineEvent::LikeReplay(const LeaderboardsAdapter::Ranking& ranking,
                             std::function<void(bool)> onComplete) {
    // Copied, because `ranking` may be gone when the answer comes.
    const std::string playerId = ranking.playerId.value_or(""), replayId = ranking.replayId.value_or("");
    const auto onAnswer = [=, self = shared_from_this()](ServerRequest& request) {
        const auto answer = request.GetResponse<ProtoModels::StatusMessage>();
        const bool isAccepted = answer && answer->success;
        // Noted only after the server has accepted it. The second check keeps two quick taps from
        // storing the same like twice.
        if (isAccepted && !self->IsLiked(playerId, replayId))
            OnlineEvents::instance()->Change(self->eventId(), [&](OnlineEvents::EventData& data) {
                auto& like = data.likes.AddNew();
                like.playerId = playerId;
                like.replayId = replayId;
            });
        if (onComplete) onComplete(isAccepted);
    };
    KoruServerRequestsBackend::instance()->ExecuteRequestWithNonce(
        std::make_shared<LikeReplayRequest>(eventId(), playerId), onAnswer);
}

std::optional<IStage::PlayerState> OnlineEvent::GetClosestPlayerToHuman(const PoolGameParams&) const {
    // Until a leaderboard has been read there is nobody to beat, and the player stands in without
    // a score.
    return opponent ? *opponent : PlayerHimself();
}
