#pragma once

#include "engine/render/Texture.h"
#include "foundation/requests/RequestCaches.h"
#include "foundation/requests/ServerRequest.h"

#include <deque>

// A picture from anywhere on the web. Other players choose such addresses, so large ones are refused.
class TextureRequest : public ServerRequest {
public:
    enum class EncodingType { Bytes, Base64 }; // the answer is an image file, or its text form

    explicit TextureRequest(std::string url);
    // For the limiter: what it brings once is there for ever, over restarts too.
    static std::shared_ptr<TextureRequest> DownloadImage(std::string url, OnComplete onComplete);

    const std::string url;
    EncodingType encoding = EncodingType::Bytes;

    std::shared_ptr<Texture> response() const { return GetResponse<Texture>(); }
    std::string GetUrl() override { return url; }
    bool IsUrlFromOthers() const override { return true; }
    std::string GetCacheKey(const std::string&) const override { return url; }
    HttpQuery CreateQuery() override;
    void ParseResponse(const Bytes& bytes) override;
    bool TryGetFromCache() override;
    void CacheResults(const HttpTransfer& query) override;
};

// Pictures in memory and, as the image files that they came in, on the disk.
class KoruImageRequestCache : public SingletonInit<KoruImageRequestCache> {
public:
    static TimeSpan InfiniteTimeToLive() { return KoruRequestCache::InfiniteTimeToLive(); }
    void Init() override { fileCache.Init(); }

    void Put(const std::string& key, std::shared_ptr<Texture> texture, TimeSpan timeToLive,
             const Bytes* file = nullptr);
    std::shared_ptr<Texture> Get(const std::string& key);

private:
    void KeepInMemory(const std::string& key, std::shared_ptr<Texture> texture, TimeSpan timeToLive);

    KoruRequestFileCache fileCache{"imageCache.bytes"};
    std::deque<std::string> inMemory; // the newest last
};
