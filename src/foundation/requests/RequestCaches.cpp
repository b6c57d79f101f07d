#include "foundation/requests/RequestCaches.h"

#include "base/Base64.h"
#include "engine/core/GameClock.h"
#include "foundation/core/KoruDebug.h"
#include "records/ProtoIO.h"

#include <algorithm>

namespace {

Ticks CacheNow() { return GameClock::Current().LocalNow(); }

void LogHit(const std::string& key, bool expired) {
    KoruDebug::DebugLog("Cache Hit: " + key + ", expired " + (expired ? "True" : "False"));
}

} // namespace

void KoruRequestCache::PutAny(const std::string& key, std::any object, TimeSpan timeToLive) {
    KoruDebug::DebugLog("CACHE MEM-PUT: " + key + " time to live " +
                        std::to_string(static_cast<int64_t>(timeToLive.TotalSeconds())) + " s");
    cache[key] = {CacheNow() + timeToLive.ticks, std::move(object)};
}

const std::any* KoruRequestCache::GetAny(const std::string& key) {
    KoruDebug::DebugLog("CACHE MEM-GET: " + key);
    const auto found = cache.find(key);
    if (found == cache.end()) return nullptr;
    const bool expired = CacheNow() > found->second.expireTime;
    LogHit(key, expired);
    if (!expired) return &found->second.cachedObject;
    cache.erase(found);
    return nullptr;
}

void KoruRequestFileCache::Init() {
    cache = ProtoIO::LoadFromFile<ProtoModels::RequestCache>(filename);
    if (!cache) cache = std::make_shared<ProtoModels::RequestCache>();
}

void KoruRequestFileCache::Save() { ProtoIO::SaveToFileLater(filename, cache); }

std::shared_ptr<KoruRequestFileCache::Request>
KoruRequestFileCache::GetRequest(const std::string& key) const {
    const auto found =
        std::ranges::find_if(cache->requests, [&](const auto& request) { return request->key == key; });
    return found == cache->requests.end() ? nullptr : *found;
}

void KoruRequestFileCache::Put(const std::string& key, std::span<const uint8_t> bytes, TimeSpan timeToLive) {
    KoruDebug::DebugLog("CACHE FILE-PUT: " + key);
    std::shared_ptr<Request> request = GetRequest(key);
    if (!request) cache->requests.Add(request = std::make_shared<Request>());
    request->key = key;
    request->bytesString = ToBase64(bytes);
    request->ticksToExpire = CacheNow() + timeToLive.ticks;
    Save();
}

std::optional<Bytes> KoruRequestFileCache::Get(const std::string& key) {
    KoruDebug::DebugLog("CACHE FILE-GET: " + key);
    const auto request = GetRequest(key);
    if (!request) return {};
    const bool expired = IsExpired(*request);
    LogHit(key, expired);
    if (!expired) return FromBase64(request->bytesString.value_or(""));
    Forget(key);
    return {};
}

void KoruRequestFileCache::Forget(const std::string& key) {
    if (std::erase(cache->requests.Elements(), GetRequest(key)) > 0) Save();
}

bool KoruRequestFileCache::IsExpired(const Request& request) const {
    return CacheNow() >= request.ticksToExpire;
}

TimeSpan KoruRequestFileCache::GetTimeToLive(const std::string& key) const {
    const auto request = GetRequest(key);
    return {request ? request->ticksToExpire - CacheNow() : 0};
}
