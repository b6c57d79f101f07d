/*
 * Makes the signed addresses for a player's profile and his friends, and sets how long each answer
 * is kept. The addresses start from PlayersUrl, which adds `app` and the `pid` that SetPid must
 * have stored before; further parameters have to come before `Signed`.
 */
#include "foundation/requests/SocialRequests.h"

#include "foundation/core/ConfigBase.h"
#include "foundation/requests/KoruServerConstants.h"
#include "foundation/requests/RequestCaches.h"

namespace {

UrlBuilder PlayersUrl(const std::string& path, const std::string& pid) {
    return KoruServerConstants::Url(path)
        .addParams("app", KoruServerConstants::instance()->appName)
        .addParams("pid", pid);
}

} // namespace

std::string PlayerProfileRequest::GetUrl() {
    UrlBuilder url = PlayersUrl(KoruServerConstants::instance()->PlayerProfilePath, pid);
    return KoruServerConstants::Signed(url);
}

// `pagesToFetch` starts with the configured number, and a caller may change it until the address
// is made.
FacebookInviteFriends::FacebookInviteFriends()
    : pagesToFetch(KoruServerConstants::instance()->fbInvitePagesToFetch) {
    cache = CacheStategy::GetFromCache;
    cacheTimeToLive = TimeSpan::FromSeconds(30);
}

std::string FacebookInviteFriends::GetUrl() {
    UrlBuilder url = PlayersUrl(KoruServerConstants::instance()->FBInvitableFriendsPath, pid);
    return KoruServerConstants::Signed(url.addParams("pages", pagesToFetch));
}

FacebookPlayingFriends::FacebookPlayingFriends() {
    cache = CacheStategy::GetFromCache;
    cacheTimeToLive = TimeSpan::FromSeconds(30);
}

std::string FacebookPlayingFriends::GetUrl() {
    UrlBuilder url = PlayersUrl(KoruServerConstants::instance()->FBPlayingFriendsPath, pid);
    return KoruServerConstants::Signed(url);
}

// The server is asked first each time, and a readable answer is stored in a file for when it
// fails. The time to live is endless because an old answer is still better here than none.
KoruServerGetFriendProfiles::KoruServerGetFriendProfiles(std::vector<std::string> files)
    : files(std::move(files)) {
    cacheGetStrategy = CacheGetStrategy::GetFromCacheOnlyIfRequestFails;
    cache = CacheStategy::CacheToFile;
    cacheTimeToLive = KoruRequestCache::InfiniteTimeToLive();
}

// Fail stores the server's text in `errorMessage` before it comes here, so being signed out is
// told apart from other failures. After a time-out there is no such text, and the stored answer
// may be used.
bool KoruServerGetFriendProfiles::TryGetFromCache() {
    return errorMessage != ConfigBase::instance()->facebookError && ProtoRequestPid::TryGetFromCache();
}

std::string KoruServerGetFriendProfiles::GetUrl() {
    UrlBuilder url = PlayersUrl(KoruServerConstants::instance()->getFriendProfilesPath, pid);
    return KoruServerConstants::Signed(url.addParams("filename", files));
}
