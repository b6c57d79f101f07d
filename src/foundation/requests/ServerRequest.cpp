/*
 * Runs one request from question to parsed answer, taking it from a cache or from the network.
 * RequestCoroutine decides when the cache is asked, waits for the transfer frame by frame and
 * leaves the outcome in `status`, `errorMessage` and `responseObj`. Cached and fresh bytes go
 * through the same ParseResponse, so a kind of request has to say just once how its answer reads.
 * Kinds change the steps by overriding the virtual methods.
 */
#include "foundation/requests/ServerRequest.h"

#include "base/Log.h"
#include "foundation/core/KoruSupportMenu.h"
#include "foundation/core/RealTime.h"
#include "foundation/requests/KoruServerConstants.h"
#include "foundation/requests/PlayerSecret.h"
#include "foundation/requests/RequestCaches.h"
#include "foundation/requests/UrlBuilder.h"

Routine ServerRequest::RequestCoroutine() {
    // Without a server's address in the settings it is as without a network.
    const std::shared_ptr<HttpTransport> transport = *HttpTransport::current;
    // Nothing can be sent here, so the cache is tried whatever `cacheGetStrategy` says.
    if (!transport || !IsWebAddress(GetUrl()) || !KoruSupportMenu::instance()->isNetworkConnected()) {
        if (TryGetFromCache()) co_return;
        status = RequestStatus::Error;
        errorMessage = "Not Connected to internet! Please connect and try again";
        co_return;
    }
    // With GetFromCacheOnlyIfRequestFails the cache has to wait until Fail asks it.
    if (cacheGetStrategy != CacheGetStrategy::GetFromCacheOnlyIfRequestFails && TryGetFromCache()) co_return;

    std::shared_ptr<HttpTransfer> query = transport->Begin(GuardedQuery());
    wasSent = true;
    // Adds up real frame times until the transfer is done or `timeoutSec` is reached. A time-out
    // drops the transfer, and the null `query` both ends the loop and tells Fail what happened.
    for (float elapsed = 0; query && !query->isDone;) {
        co_await NextFrame{};
        elapsed += RealTime::deltaTime();
        if (elapsed < timeoutSec) continue;
        Log::Info("TIMEOUT1");
        query = nullptr;
    }
    if (!query || !query->error.empty() || !query->body) {
        Fail(query.get());
        co_return;
    }
    status = RequestStatus::Success;
    ParseResponse(*query->body);
    if (responseObj.has_value()) CacheResults(*query); // what does not read would stay wrong for weeks
}

HttpQuery ServerRequest::GuardedQuery() {
    HttpQuery query = CreateQuery();
    const std::string& server = KoruServerConstants::instance()->Address();
    // Any text starts with an empty one, so without the first test every address would pass for
    // the server's when none is set.
    const bool isToServer = !server.empty() && query.url.starts_with(server);
    query.isFromOthers = IsUrlFromOthers() && !isToServer;
    // Not what others ask in his name: the address of a picture may be any question to the server.
    if (isToServer && !IsUrlFromOthers()) PlayerSecret::instance()->Sign(query);
    return query;
}

// Null stands for a time-out.
void ServerRequest::Fail(const HttpTransfer* query) {
    Log::Info("Request Failed");
    if (query) errorMessage = query->Text();
    // `errorMessage` must be set before this, since KoruServerGetFriendProfiles::TryGetFromCache
    // reads it to refuse the cache. If the cache helps, the request has succeeded and the message
    // goes.
    if (cacheGetStrategy == CacheGetStrategy::GetFromCacheOnlyIfRequestFails && TryGetFromCache())
        return errorMessage.clear();
    std::string shown = errorMessage.substr(0, 200); // whatever came, it is one line
    std::erase_if(shown, [](unsigned char letter) { return letter < ' '; });
    Log::Info(query ? "ERROR: " + shown : "TIMEOUT");
    status = RequestStatus::Error;
}

void ServerRequest::ParseResponse(const Bytes& bytes) {
    SetResponse(std::make_shared<std::string>(bytes.begin(), bytes.end()));
}

void ServerRequest::LogIfMissing() const {
    if (!responseObj.has_value()) Log::Info("failed to load");
}

// Reading starts from GetUrl() and storing from the address that was sent. Parameters that change
// from call to call must not count, or the two would come to different keys and no stored answer
// would be found.
std::string ServerRequest::GetCacheKey(const std::string& url) const {
    return UrlBuilder::RemoveChangingParams(url);
}

bool ServerRequest::TryGetFromCache() {
    if (cache == CacheStategy::DontCache) return false;
    const std::string key = GetCacheKey(GetUrl());
    std::optional<Bytes> bytes;
    if (cache == CacheStategy::CacheToFile)
        bytes = KoruRequestFileCache::instance()->Get(key);
    else if (const auto found = KoruRequestCache::instance()->Get<Bytes>(key))
        bytes = *found;
    if (!bytes) return false;
    // This holds even if the bytes don't parse: then `responseObj` is empty, as after a fresh
    // answer that did not read.
    status = RequestStatus::Success;
    ParseResponse(*bytes);
    return true;
}

// With DontCache neither branch applies. Kinds that keep something other than the raw body
// override this together with TryGetFromCache.
void ServerRequest::CacheResults(const HttpTransfer& query) {
    const std::string key = GetCacheKey(query.url);
    if (cache == CacheStategy::GetFromCache)
        KoruRequestCache::instance()->Put(key, std::make_shared<Bytes>(*query.body), cacheTimeToLive);
    if (cache == CacheStategy::CacheToFile)
        KoruRequestFileCache::instance()->Put(key, *query.body, cacheTimeToLive);
}
