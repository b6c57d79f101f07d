/*
 * Builds the addresses and form bodies with which the challenge requests go to the server. Each
 * GetUrl takes a path from KoruServerConstants, appends the fields of the request as parameters
 * and ends with Signed, which yields the finished string, so optional parameters have to be added
 * before it. The setters turn records and pictures into Base64 text beforehand; CreateQuery then
 * calls GetUrl itself and puts that text into the post body. Player id, nonce and payload must
 * therefore be in place before CreateQuery runs.
 */
#include "foundation/requests/ChallengeRequests.h"

#include "base/Base64.h"
#include "foundation/requests/KoruServerConstants.h"

// The search type picks only the path; both paths get the same parameters. An empty
// overridePlayerId falls back to pid.
std::string GetUserChallenges::GetUrl() {
    const KoruServerConstants& server = *KoruServerConstants::instance();
    UrlBuilder url = server
                         .Url(searchType == SearchType::Search ? server.getUserChallengePath
                                                               : server.getChallengesForPlayerPath)
                         .addParams("app", server.appName)
                         .addParams("order_by", EnumText(orderBy))
                         .addParams("limit", limit)
                         .addParams("page", pageNumber)
                         .addParams("playerId", overridePlayerId.empty() ? pid : overridePlayerId);
    constexpr int days[] = {1, 7, 30};
    // The enumerator is the index into days: Week is 1 and sends 7, Month is 2 and sends 30.
    // AllTime is 3, one past the end of the table, so it has to be kept out here and sends no time
    // filter. A new range needs its entry at the same place in both.
    if (filterTimeRange != TimeRange::AllTime)
        url.addParams("time_filter_days", days[static_cast<int>(filterTimeRange)]);
    return server.Signed(url);
}

std::string GetUserChallenge::GetUrl() {
    const KoruServerConstants& server = *KoruServerConstants::instance();
    return server.Signed(server.Url(server.getSingleChallengePath).addParams("challengeId", challengeId));
}

// Serialized at once, so changes made to the record after this call are not sent.
void UploadChallengeRequest::SetChallenge(const ProtoModels::Snooker::Challenge& challenge) {
    challengeBase64 = ProtoIO::SerializeToByte64(challenge);
}
void UploadChallengeRequest::SetReplay(const ProtoModels::Snooker::RecMatch& proof) {
    replayBase64 = ProtoIO::SerializeToByte64(proof);
}
// The text is made here, so the bytes behind the span need not outlive the call.
void UploadChallengeRequest::SetScreenshot(std::span<const uint8_t> picture) {
    screenshot = ToBase64(picture);
}

// Title, stage, version and points go out even at their start values; an untouched title is sent
// as "---".
std::string UploadChallengeRequest::GetUrl() {
    const KoruServerConstants& server = *KoruServerConstants::instance();
    UrlBuilder url = server.Url(server.createUserChallengePath)
                         .addParams("app", server.appName)
                         .addParams("creator", pid)
                         .addParams("title", title)
                         .addParams("stageId", stageId)
                         .addParams("nonce", nonce)
                         .addParams("version", version)
                         .addParams("max_challenge_score", maxPoints);
    // Creator details that are not known are left out, not sent as blank parameters.
    if (!creatorName.empty()) url.addParams("creator_name", creatorName);
    if (!creatorCountry.empty()) url.addParams("creator_country", creatorCountry);
    if (!creatorAvatarUrl.empty()) url.addParams("creator_avatar_url", creatorAvatarUrl);
    return server.Signed(url);
}

// The challenge has its form field in any case, so SetChallenge has to come first. Replay and
// screenshot get a field only once their setters have stored something.
HttpQuery UploadChallengeRequest::CreateQuery() {
    std::vector<std::pair<std::string, std::string>> form = {{"challengefile", challengeBase64}};
    if (!replayBase64.empty()) form.emplace_back("verifyreplayfile", replayBase64);
    if (!screenshot.empty()) form.emplace_back("screenshotfile", screenshot);
    return HttpQuery::PostForm(GetUrl(), form);
}

void UserChallengeReportScore::SetReplay(const ProtoModels::Snooker::RecMatch& recording) {
    replayBase64 = ProtoIO::SerializeToByte64(recording);
}

// One number, s, goes out under two names, Score1 and score; s2 goes out as Score2 alone.
std::string UserChallengeReportScore::GetUrl() {
    const KoruServerConstants& server = *KoruServerConstants::instance();
    return server.Signed(server.Url(server.userChallengeReportScorePath)
                             .addParams("app", server.appName)
                             .addParams("res", "proto")
                             .addParams("playerId", pid)
                             .addParams("challengeId", challengeId)
                             .addParams("Score1", s)
                             .addParams("Score2", s2)
                             .addParams("player_name", name)
                             .addParams("player_rank", rank)
                             .addParams("player_flag", countryFlag)
                             .addParams("imageUrl", imageUrl)
                             .addParams("score", s)
                             .addParams("nonce", nonce));
}

// The fixed Post field means that the form has content even when no replay was set.
HttpQuery UserChallengeReportScore::CreateQuery() {
    std::vector<std::pair<std::string, std::string>> form = {{"Post", "Yes"}};
    if (!replayBase64.empty()) form.emplace_back("replayFile", replayBase64);
    return HttpQuery::PostForm(GetUrl(), form);
}

// No player id goes along: the challenge and the nonce are all that is sent.
std::string LikeUserChallengeRequest::GetUrl() {
    const KoruServerConstants& server = *KoruServerConstants::instance();
    return server.Signed(server.Url(server.likeUserChallengesPath)
                             .addParams("challengeId", challengeId)
                             .addParams("nonce", nonce));
}

// The rating goes out as the constructor took it, so the caller has to keep it in the range that
// the server accepts.
std::string RateUserChallengeRequest::GetUrl() {
    const KoruServerConstants& server = *KoruServerConstants::instance();
    return server.Signed(server.Url(server.rateUserChallengesPath)
                             .addParams("challengeId", challengeId)
                             .addParams("rating", rating)
                             .addParams("nonce", nonce));
}

std::string UserChallengeIncrementDownloadRequest::GetUrl() {
    const KoruServerConstants& server = *KoruServerConstants::instance();
    return server.Signed(server.Url(server.userChallengeIncrementDownloadCountPath)
                             .addParams("challengeId", challengeId)
                             .addParams("nonce", nonce));
}

// The id stored by SetPid is sent as reporterId. Unlike the notes on a challenge, a report carries
// no nonce.
std::string ReportChallenge::GetUrl() {
    const KoruServerConstants& server = *KoruServerConstants::instance();
    return server.Signed(server.Url(server.createChallengeReportPath)
                             .addParams("challengeId", challengeId)
                             .addParams("reporterId", playerId)
                             .addParams("message", message));
}
