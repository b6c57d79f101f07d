#include "backend/challenges/ServerChallenge.h"

#include "backend/challenges/DownloadedChallenge.h"
#include "engine/core/GameClock.h"
#include "engine/text/Numbers.h"
#include "foundation/core/AppVersioning.h"
#include "foundation/requests/KoruServerRequestsBackend.h"
#include "foundation/requests/RequestCaches.h"
#include "match/recording/RecMatch.h"
#include "records/FindOrMake.h"
#include "social/FriendProfilesManager.h"
#include "social/Introduction.h"

#include <algorithm>

namespace {

ChallengeScore ScoreOf(const ProtoModels::UserChallengeDetails::PlayerInfo& player) {
    return {static_cast<int>(std::clamp<int64_t>(player.score1, 0, INT32_MAX)), player.score2};
}

} // namespace

void ServerChallenge::Hold(std::shared_ptr<StageData> entry) {
    stageData = std::move(entry);
    FindOrMake(stageData->serverChallenge);
}

int ServerChallenge::minAppVersionToPlayTheChallenge() const {
    return Text::ToInt(ServerCopy().version.value_or("")).value_or(0);
}

bool ServerChallenge::doesChallengeRequireAppToUpgrade() const {
    const int needed =
        std::max(minAppVersionToPlayTheChallenge(), currentChallenge ? currentChallenge->creationVersion : 0);
    return AppVersioning::AppVersion() < needed;
}

float ServerChallenge::completedPercentFloat() const {
    const int most = std::max(ServerCopy().max_challenge_score, 1);
    return stageData->points < 1 ? 0 : static_cast<float>(stageData->points) / static_cast<float>(most);
}

std::string ServerChallenge::completedPercent() const {
    const int64_t most = std::max(ServerCopy().max_challenge_score, 1);
    return std::to_string(std::max<int64_t>(0, stageData->points) * 100 / most) + "%";
}

std::string ServerChallenge::playerId() const {
    return playerId_.empty() ? KoruServerRequestsBackend::instance()->cachedPlayerId() : playerId_;
}

// ---- What the server has ----

void ServerChallenge::LoadChallengeData(std::function<void(std::shared_ptr<Challenge>)> onComplete,
                                        bool force) {
    const std::string url = ServerCopy().challengefile_url.value_or("");
    if ((currentChallenge && !force) || url.empty()) return onComplete(force ? nullptr : currentChallenge);
    waitingForTable.push_back(std::move(onComplete));
    if (waitingForTable.size() > 1) return; // on its way
    const auto request = std::make_shared<ProtoBase64DataRequest<ProtoModels::Snooker::Challenge>>(url);
    request->cache = ServerRequest::CacheStategy::CacheToFile;
    request->cacheTimeToLive = TimeSpan::FromSeconds(30 * 86400);
    KoruServerRequestsBackend::instance()->ExecuteRequest(
        request, [self = shared_from_this()](ServerRequest& done) { self->TakeTable(done); });
}

void ServerChallenge::TakeTable(ServerRequest& request) {
    const auto table = ReadDownloaded(request.GetResponse<ProtoModels::Snooker::Challenge>().get());
    if (table) {
        currentChallenge = table;
        table->Init(nullptr);
        const int most = table->maxScore().score;
        starScoreDescriptor.scores.clear();
        for (const float part : {0.5f, 0.75f, 0.95f})
            starScoreDescriptor.scores.push_back(
                {std::max(1, static_cast<int>(part * static_cast<float>(most))), 0});
    } else // a month is long for an answer that can't be used
        KoruRequestFileCache::instance()->Forget(request.GetCacheKey(request.GetUrl()));
    for (const auto& call : std::exchange(waitingForTable, {}))
        call(table);
}

void ServerChallenge::LoadChallengeFromServer(std::function<void(bool)> onComplete) {
    if (report && !report->response()) SendReport();
    const Ticks now = GameClock::Current().LocalNow();
    const std::string known = KoruServerRequestsBackend::instance()->cachedPlayerId();
    if (!known.empty() && now >= lastTimeRequested && now - lastTimeRequested < 600 * ticksPerSecond) {
        playerId_ = known;
        return onComplete(true);
    }
    lastTimeRequested = now;
    const auto onAnswer = [self = shared_from_this(), onComplete](ServerRequest& done) {
        auto& request = static_cast<GetUserChallenge&>(done);
        const auto answer = request.response();
        const bool isThere = answer && !answer->challenges.empty();
        if (isThere)
            self->OnNewVersionFromServer(answer->challenges[0], request.pid);
        else
            self->lastTimeRequested = 0; // the next try asks again
        if (onComplete) onComplete(isThere);
    };
    KoruServerRequestsBackend::instance()->ExecuteRequestAllInterfacesRequest(
        std::make_shared<GetUserChallenge>(challengeId()), onAnswer);
}

void ServerChallenge::OnNewVersionFromServer(std::shared_ptr<Body> body, const std::string& pid) {
    if (!pid.empty()) playerId_ = pid;
    if (std::to_string(body->challenge_id) != challengeId()) return;
    stageData->serverChallenge = body;
    ServerChallenges::instance()->Note(stageData);
    NotePosition(body->leaderboards, pid);
}

void ServerChallenge::NotePosition(
    const RecordList<ProtoModels::UserChallengeDetails::userchallengeleaderboard>& list,
    const std::string& pid) {
    const auto mine = std::ranges::find_if(list, [&](const auto& entry) { return entry->player_id == pid; });
    if (pid.empty() || mine == list.end()) return;
    const int place = static_cast<int>(mine - list.begin());
    if (stageData->isBestPositionSet && stageData->bestPosition <= place) return;
    Change([&](StageData& data) {
        data.bestPosition = place;
        data.isBestPositionSet = true;
    });
}

// ---- What the player says of it ----

void ServerChallenge::Send(std::shared_ptr<ServerRequest> request, std::function<void(StageData&)> onAccepted,
                           std::function<void(bool)> onComplete) {
    const auto onAnswer = [=, self = shared_from_this()](ServerRequest& done) {
        const auto answer = done.GetResponse<ProtoModels::StatusMessage>();
        const bool isAccepted = answer && answer->success;
        if (isAccepted) self->Change(onAccepted);
        if (onComplete) onComplete(isAccepted);
    };
    KoruServerRequestsBackend::instance()->ExecuteRequestAllInterfacesRequest(request, onAnswer);
}

void ServerChallenge::Like(std::function<void(bool)> onComplete) {
    Send(
        std::make_shared<LikeUserChallengeRequest>(challengeId()),
        [](StageData& data) { data.isLiked = true; }, std::move(onComplete));
}

void ServerChallenge::Rate(int rating, std::function<void(bool)> onComplete) {
    const auto note = [rating](StageData& data) {
        data.isRated = true;
        data.rating = rating;
    };
    Send(std::make_shared<RateUserChallengeRequest>(challengeId(), rating), note, std::move(onComplete));
}

void ServerChallenge::SendDownloadIncrementRequest() {
    if (std::exchange(isCounting, true)) return;
    Send(
        std::make_shared<UserChallengeIncrementDownloadRequest>(challengeId()),
        [](StageData& data) { data.isDownloadIncrementSent = true; },
        [self = shared_from_this()](bool) { self->isCounting = false; });
}

bool ServerChallenge::IsApplicableForLeaderboard(const ChallengeScore& score) const {
    const auto& list = ServerCopy().leaderboards;
    if (list.empty() || static_cast<int>(list.size()) < ServerCopy().max_leaderboard_entries) return true;
    return !list.back()->playerinfo || ScoreOf(*list.back()->playerinfo).IsLess(score);
}

void ServerChallenge::ReportScore(const ChallengeScore& score, const MatchRecorder* recorder) {
    const Introduction player = Introduction::OfPlayer();
    report = std::make_shared<UserChallengeReportScore>(0, player.name, player.country);
    report->challengeId = challengeId();
    report->SetScore(score.points, score.secondsPlayed);
    report->SetImageUrl(FriendProfilesManager::instance()->myProfileImageUrl());
    if (const auto* replay = dynamic_cast<const KoruMatchRec::RecMatch*>(recorder))
        report->SetReplay(*replay->record);
    SendReport();
}

void ServerChallenge::SendReport(std::function<void()> onComplete) {
    if (!report || std::exchange(isReporting, true)) return;
    const auto onAnswer = [self = shared_from_this(), sent = report, onComplete](ServerRequest&) {
        self->isReporting = false;
        if (const auto answer = sent->response()) self->NotePosition(answer->leaderboards, sent->pid);
        if (self->report != sent) self->SendReport(); // he has done better meanwhile
        if (onComplete) onComplete();
    };
    KoruServerRequestsBackend::instance()->ExecuteRequestAllInterfacesRequest(report, onAnswer);
}
