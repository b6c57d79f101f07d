/*
 * Asks the server for a nonce, for its time and for the player's id, either by installation or by
 * Facebook login. The first two use unsigned addresses, the other two signed ones. Answers are
 * checked before they count: a time must lie in range and an id must read as a number.
 */
#include "foundation/requests/IdentityRequests.h"

#include "engine/text/Numbers.h"
#include "foundation/requests/KoruServerConstants.h"
#include "records/KoruUID.h"

std::string NonceRequest::GetUrl() {
    return KoruServerConstants::Url(KoruServerConstants::instance()->nonceUrlPath).ToString();
}

std::string ServerTimeRequest::GetUrl() {
    return KoruServerConstants::Url(KoruServerConstants::instance()->timeUrlPath).ToString();
}

void ServerTimeRequest::ParseResponse(const Bytes& bytes) {
    // The base has to go first: it stores the answer that GetResponse reads on the next line.
    ServerRequest::ParseResponse(bytes);
    const auto milliseconds = Text::ToInt64(*GetResponse<std::string>());
    // The last second of the year 9999, in milliseconds. The range is tested before the
    // multiplication below, which a huge number could overflow. A refused answer leaves
    // `currentTime` and `isTimeValid` as they were.
    constexpr int64_t year9999 = 253'402'300'799'000;
    if (!milliseconds || *milliseconds < 0 || *milliseconds > year9999) return;
    currentTime = unixEpochTicks + *milliseconds * (ticksPerSecond / 1000);
    isTimeValid = true;
}

IdRequest::IdRequest() : installId(KoruUID().InstallId().value_or("")) {}

std::string IdRequest::GetUrl() {
    const KoruServerConstants& server = *KoruServerConstants::instance();
    return server.Signed(
        server.Url(server.getIdUrlPath).addParams("installId", installId).addParams("app", server.appName));
}

std::string IdRequest::Pid() const {
    // No response and a response without an id both end as empty text.
    const std::string pid = response() ? response()->pid.value_or("") : "";
    // What counts is whether a number could be read, not its value, so "0" passes.
    return Text::ToInt64(pid) ? pid : ""; // it stays for good, so no damaged one may
}

// Makes the request look answered without asking the server, so callers read a known id just as
// they read a fresh one. Pid() still applies its check to it.
void IdRequest::SetPid(std::string pid) {
    const auto known = std::make_shared<ProtoModels::Pid>();
    known->pid = std::move(pid);
    SetResponse(known);
    status = RequestStatus::Success;
}

FacebookLoginRequest::FacebookLoginRequest(std::string accessToken)
    : installId(KoruUID().InstallId().value_or("")), accessToken(std::move(accessToken)) {}

std::string FacebookLoginRequest::GetUrl() {
    const KoruServerConstants& server = *KoruServerConstants::instance();
    // The token opens the player's account elsewhere: it never travels in the clear.
    if (!IsPrivateLine(server.Address())) return {};
    return server.Signed(server.Url(server.FBLoginUrlPath)
                             .addParams("app", server.appName)
                             .addParams("installId", installId)
                             .addParams("accessToken", accessToken));
}
