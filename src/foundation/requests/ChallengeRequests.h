/*
 * Describes what each challenge request has to know and which reply it expects. The base classes
 * tell what must be filled in before sending: a player id for some, a nonce through SetNonce for
 * others, both for uploads and scores. Callers set the public fields and hand larger payloads to
 * the setters; GetUrl and CreateQuery read them afterwards. Const fields are settled by the
 * constructor.
 */
#pragma once

#include "foundation/requests/EventRequests.h"
#include "records/models/career/Challenge.h"
#include "records/models/career/UserChallengeDetails.h"

// Challenges that players make for each other. All go through ExecuteRequestAllInterfacesRequest but the
// list, which wants ExecuteRequestWithPid.

class GetUserChallenges : public ProtoRequestPid<ProtoModels::UserChallengeList> {
public:
    enum class SearchType { Search, LevelsForPlayer };
    friend ENUM_NAMES(SearchType, Search, LevelsForPlayer);
    // GetUrl sends the text of these enumerators as order_by, so renaming one changes what the
    // server is asked.
    enum class OrderBy { created_date, download_count, likes };
    friend ENUM_NAMES(OrderBy, created_date, download_count, likes);
    // The first three are positions in the table of days in GetUrl, so their order must match it,
    // with AllTime last.
    enum class TimeRange { Day, Week, Month, AllTime };
    friend ENUM_NAMES(TimeRange, Day, Week, Month, AllTime);

    int limit = 30, pageNumber = 0;
    std::string overridePlayerId; // whose levels, when not the player's own
    TimeRange filterTimeRange = TimeRange::AllTime;
    OrderBy orderBy = OrderBy::created_date;
    SearchType searchType = SearchType::Search;

    std::string GetUrl() override;
};

// The reply is a list although a single id is asked for. The address names the challenge but not
// the player.
class GetUserChallenge : public ProtoRequestPid<ProtoModels::UserChallengeList> {
public:
    explicit GetUserChallenge(std::string challengeId) : challengeId(std::move(challengeId)) {}
    const std::string challengeId;
    std::string GetUrl() override;
};

// Publishes one.
class UploadChallengeRequest : public ProtoRequestPid<ProtoModels::StatusMessage>, public NonceSetRequest {
public:
    std::string title = "---", stageId, creatorName, creatorCountry, creatorAvatarUrl, nonce;
    int maxPoints = 0, version = 0;

    void SetChallenge(const ProtoModels::Snooker::Challenge& challenge);
    void SetReplay(const ProtoModels::Snooker::RecMatch& proof); // that it can be done
    void SetScreenshot(std::span<const uint8_t> picture);
    void SetNonce(const std::string& value) override { nonce = value; }
    std::string GetUrl() override;
    HttpQuery CreateQuery() override;

private:
    // All Base64 already. An empty replay or screenshot means that none was given, and CreateQuery
    // then drops its field.
    std::string challengeBase64, replayBase64, screenshot;
};

class UserChallengeReportScore : public ProtoRequestPid<ProtoModels::LeaderboardUpdateResponse>,
                                 public NonceSetRequest,
                                 public ReportedScore {
public:
    using ReportedScore::ReportedScore;
    // The inherited constructors know nothing of the challenge, so challengeId has to be set by
    // hand before the request is sent.
    std::string challengeId, nonce;

    void SetReplay(const ProtoModels::Snooker::RecMatch& recording);
    void SetNonce(const std::string& value) override { nonce = value; }
    std::string GetUrl() override;
    HttpQuery CreateQuery() override;

private:
    std::string replayBase64;
};

// What a player thinks of a challenge, or that he plays it.
class ChallengeNote : public ProtoRequest<ProtoModels::StatusMessage>, public NonceSetRequest {
public:
    explicit ChallengeNote(std::string challengeId) : challengeId(std::move(challengeId)) {}
    const std::string challengeId;
    std::string nonce;
    // Stored until GetUrl runs, so it has to come before the query is created.
    void SetNonce(const std::string& value) override { nonce = value; }
};
class LikeUserChallengeRequest : public ChallengeNote {
public:
    using ChallengeNote::ChallengeNote;
    std::string GetUrl() override;
};
class RateUserChallengeRequest : public ChallengeNote {
public:
    RateUserChallengeRequest(std::string challengeId, int rating)
        : ChallengeNote(std::move(challengeId)), rating(rating) {}
    const int rating;
    std::string GetUrl() override;
};
class UserChallengeIncrementDownloadRequest : public ChallengeNote {
public:
    using ChallengeNote::ChallengeNote;
    std::string GetUrl() override;
};

// Something is wrong with it.
class ReportChallenge : public ServerRequest, public PidSetRequest {
public:
    explicit ReportChallenge(std::string challengeId) : challengeId(std::move(challengeId)) {}
    const std::string challengeId;
    std::string playerId;
    std::optional<std::string> message;

    void SetPid(const std::string& pid) override { playerId = pid; }
    std::string GetUrl() override;
    // What the server needs to know is in the address; the body is a fixed filler pair.
    HttpQuery CreateQuery() override { return HttpQuery::PostForm(GetUrl(), {{"post", "post"}}); }
};
