#pragma once

#include "base/Files.h"
#include "engine/text/Dates.h"
#include "foundation/core/Singleton.h"
#include "records/models/server/RequestCache.h"

#include <any>
#include <map>
#include <span>
#include <string>

// Answers kept for a while: the first cache in memory, the second in files that outlive the game.

class KoruRequestCache : public Singleton<KoruRequestCache> {
public:
    static TimeSpan InfiniteTimeToLive() { return TimeSpan::FromSeconds(100'000 * 86400.0); }

    template<class T> void Put(const std::string& key, std::shared_ptr<T> object, TimeSpan timeToLive) {
        if (object) PutAny(key, std::move(object), timeToLive);
    }
    // None when there is no such entry or it holds something else.
    template<class T> std::shared_ptr<T> Get(const std::string& key) {
        const auto* found = std::any_cast<std::shared_ptr<T>>(GetAny(key));
        return found ? *found : nullptr;
    }
    void Forget(const std::string& key) { cache.erase(key); }

private:
    struct CachedRequest {
        Ticks expireTime = 0;
        std::any cachedObject; // a std::shared_ptr
    };
    void PutAny(const std::string& key, std::any object, TimeSpan timeToLive);
    const std::any* GetAny(const std::string& key);

    std::map<std::string, CachedRequest> cache;
};

// Each answer is a file of its own, so a new one costs the same however many there are. Strangers choose some
// of them, so all together take up so much of the disk and no more: the oldest go.
class KoruRequestFileCache : public SingletonInit<KoruRequestFileCache> {
public:
    using Request = ProtoModels::RequestCache::Request;
    static constexpr uintmax_t mostBytes = 50'000'000; // of all caches

    explicit KoruRequestFileCache(std::string filename = "requestFileCache.bytes")
        : filename(std::move(filename)) {}
    void Init() override;

    void Put(const std::string& key, std::span<const uint8_t> bytes, TimeSpan timeToLive);
    std::optional<Bytes> Get(const std::string& key);
    void Forget(const std::string& key); // an answer that turned out to be of no use
    std::shared_ptr<Request> GetRequest(const std::string& key) const;
    bool IsExpired(const Request& request) const;
    TimeSpan GetTimeToLive(const std::string& key) const;

private:
    Files::Path PathOf(const std::string& key) const;

    const std::string filename;         // tells the keys of two caches apart
    uintmax_t writtenSince = mostBytes; // the oldest went; nobody knows yet what earlier runs left
};
