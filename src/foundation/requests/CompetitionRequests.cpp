/*
 * Asks the server about the running competition: its leaderboards, prizes, end and the places of
 * players, and reports what a match earned. The leaderboard and prize requests share
 * LeaderboardUrl for their first parameters, and the two leaderboards share EndOfLeaderboards for
 * the last ones and the signing. ActiveCompetitionRequest also keeps its answer in
 * KoruRequestCache, so a later request can be answered without asking again. Fields such as pid,
 * nonce and data are read when GetUrl runs and have to be set by then.
 */
#include "foundation/requests/CompetitionRequests.h"

#include "engine/core/GameClock.h"
#include "foundation/requests/KoruServerConstants.h"
#include "foundation/requests/KoruServerRequestsBackend.h"
#include "foundation/requests/RequestCaches.h"

namespace {

// The server reads the parameters by name, yet their order is signed.
UrlBuilder LeaderboardUrl(const std::string& path, const std::string& pid,
                          const LeaderboardQuestion& question) {
    return KoruServerConstants::Url(path)
        .addParams("app", KoruServerConstants::instance()->appName)
        .addParams("pid", pid)
        .addParams("sR", question.sR)
        .addParams("country", question.country);
}

// Appends to the caller's builder and signs it, so nothing can be added afterwards.
std::string EndOfLeaderboards(UrlBuilder& url, const LeaderboardQuestion& question, int comp, int e) {
    url.addParams("leadTotalEntries", question.leadTotalEntries)
        .addParams("lv", KoruServerConstants::instance()->leadVersion);
    // Negative means not asked for. With the start values comp = -1 and e = 10, only e is sent.
    if (comp >= 0) url.addParams("comp", comp);
    if (e >= 0) url.addParams("e", e);
    return KoruServerConstants::Signed(url);
}

} // namespace

// The request is itself a LeaderboardQuestion, so it passes itself to both helpers. Its own
// parameters go between their two parts, and moving them would change the signed order.
std::string LeaderboardsRequest::GetUrl() {
    UrlBuilder url = LeaderboardUrl(KoruServerConstants::instance()->leadUrlPath, pid, *this)
                         .addParams("res", "protobuf")
                         .addParams("distAroundPlayer", distAroundPlayer)
                         .addParams("topEntries", topEntries);
    return EndOfLeaderboards(url, *this, comp, e);
}

// Differs from LeaderboardsRequest in its path and in the limit on entries per leaderboard, which
// comes from the server constants and not from the caller.
std::string SegmentedLeaderboardsRequest::GetUrl() {
    const KoruServerConstants& server = *KoruServerConstants::instance();
    UrlBuilder url = LeaderboardUrl(server.getSegmentedLeaderboards, pid, *this)
                         .addParams("res", "protobuf")
                         .addParams("distAroundPlayer", distAroundPlayer)
                         .addParams("topEntries", topEntries)
                         .addParams("maxEntriesPerLead", server.maxEntriesPerLead);
    return EndOfLeaderboards(url, *this, comp, e);
}

// The parameters in the first chain are always sent, the ones below only when they hold something.
std::string UpdateRequest::GetUrl() {
    const KoruServerConstants& server = *KoruServerConstants::instance();
    UrlBuilder url = server.Url(server.updateUrlPath)
                         .addParams("app", server.appName)
                         .addParams("pid", pid)
                         .addParams("sR", sR)
                         .addParams("c", c)
                         .addParams("nonce", nonce)
                         .addParams("rank2", rank2)
                         .addParams("lv", server.leadVersion);
    if (!n.empty()) url.addParams("n", n);
    // The score starts at 0, so it is sent even if SetScore was never called; only a negative one
    // is left out.
    if (s >= 0) url.addParams("s", s);
    if (!imageUrl.empty()) url.addParams("image", imageUrl);
    if (!room.empty()) url.addParams("room", room);
    return server.Signed(url);
}

// Signs by itself without EndOfLeaderboards, so prizes are asked for without lv, comp and e.
std::string GetPrizesRequest::GetUrl() {
    return KoruServerConstants::Signed(
        LeaderboardUrl(KoruServerConstants::instance()->getPrizesUrlPath, pid, *this)
            .addParams("distAroundPlayer", distAroundPlayer)
            .addParams("topEntries", topEntries)
            .addParams("leadTotalEntries", leadTotalEntries)
            .addParams("leadType", "nonsegmented"));
}

// Uses the same path as GetPrizesRequest. The leadType tells the server which kind is wanted, and
// it has to fit the record type that the reply is parsed into.
std::string GetPrizesRequestCombinationLead::GetUrl() {
    const KoruServerConstants& server = *KoruServerConstants::instance();
    return server.Signed(LeaderboardUrl(server.getPrizesUrlPath, pid, *this)
                             .addParams("distAroundPlayer", distAroundPlayer)
                             .addParams("topEntries", topEntries)
                             .addParams("leadTotalEntries", leadTotalEntries)
                             .addParams("maxEntriesPerLead", server.maxEntriesPerLead)
                             .addParams("leadType", "segmented"));
}

std::string AckPrizesRequest::GetUrl() {
    const KoruServerConstants& server = *KoruServerConstants::instance();
    return server.Signed(
        server.Url(server.ackPrizesUrlPath).addParams("app", server.appName).addParams("pid", pid));
}

std::string ActiveCompetitionRequest::GetUrl() {
    const KoruServerConstants& server = *KoruServerConstants::instance();
    return server.Signed(server.Url(server.getActiveCompetitionUrlPath).addParams("app", server.appName));
}

// Worked out anew at each call from the local clock, which fits because endTime is local too.
TimeSpan ActiveCompetitionRequest::timeSpanTillEndOfCompetition() const {
    return {endTime - GameClock::Current().LocalNow()};
}

// The base class has to parse first, since response() is read right after. Without a record
// endTime keeps its old value.
void ActiveCompetitionRequest::ParseResponse(const Bytes& bytes) {
    ProtoRequest::ParseResponse(bytes);
    if (const auto sent = response())
        endTime = KoruServerRequestsBackend::GetDateTimeCompEnd(sent->compEndTimestamp);
}

// Fills this request from an earlier answer and returns true, or returns false and leaves it
// unchanged.
bool ActiveCompetitionRequest::TryGetFromCache() {
    if (cache != CacheStategy::GetFromCache) return false;
    // The key comes from GetUrl here but from the address that was sent in CacheResults. Both have
    // to give the same key, or nothing is ever found.
    const auto known = KoruRequestCache::instance()->Get<ActiveCompetitionRequest>(GetCacheKey(GetUrl()));
    if (!known) return false;
    status = RequestStatus::Success;
    // Taken over as a point in time. Reading compEndTimestamp again would count from now and move
    // the end later with each use of the cache.
    endTime = known->endTime;
    SetResponse(known->response());
    return true;
}

// The same setting governs storing and reading, so a request that does not read from the cache
// does not fill it either.
void ActiveCompetitionRequest::CacheResults(const HttpTransfer& query) {
    if (cache != CacheStategy::GetFromCache) return;
    // A separate object goes into the cache, holding just the two things that TryGetFromCache
    // reads back.
    const auto known = std::make_shared<ActiveCompetitionRequest>();
    known->endTime = endTime;
    known->SetResponse(response());
    // Kept for the time that is left: an answer that comes at 15:00 for an end at 18:00 stays
    // three hours.
    KoruRequestCache::instance()->Put(GetCacheKey(query.url), known, timeSpanTillEndOfCompetition());
}

// The list of players set by AddData goes into the builder here and is also the body that
// CreateQuery posts.
std::string GetPlayerPositionsRequest::GetUrl() {
    const KoruServerConstants& server = *KoruServerConstants::instance();
    return server.Signed(server.Url(server.getPlayerPositionList)
                             .addParams("app", server.appName)
                             .addParams("pid", pid)
                             .addParams("res", "protobuf")
                             .addData(data));
}

std::string AppDataPositionsRequest::GetUrl() {
    const KoruServerConstants& server = *KoruServerConstants::instance();
    // Joins the names with commas and no space: "a" and "b" become "a,b". The test for an empty
    // string keeps a comma from leading the list.
    std::string names;
    for (const std::string& name : positionNames)
        names += (names.empty() ? "" : ",") + name;
    return server.Signed(server.Url(server.getPositionPath)
                             .addParams("app", server.appName)
                             .addParams("pid", pid)
                             .addParams("name", names));
}

// Returns once the request is handed over; the answer comes through onComplete.
void PlayerPositionRequestTest::Send(int startPid, int endPid,
                                     std::function<void(GetPlayerPositionsRequest&)> onComplete) {
    ProtoModels::PlayerPositions wanted;
    // Both ends belong to the range: 5 to 7 asks for three players. If startPid is above endPid,
    // the list stays empty but is still sent.
    for (int pid = startPid; pid <= endPid; pid++)
        wanted.players.AddNew().playerId = std::to_string(pid);
    const auto request = std::make_shared<GetPlayerPositionsRequest>();
    request->AddData(wanted);
    KoruServerRequestsBackend::instance()->ExecuteRequestWithPid(
        request, [tell = std::move(onComplete)](ServerRequest& done) {
            // The cast relies on the backend passing back the very request that it was given
            // above.
            tell(static_cast<GetPlayerPositionsRequest&>(done));
        });
}
