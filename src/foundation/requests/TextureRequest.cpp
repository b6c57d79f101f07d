#include "foundation/requests/TextureRequest.h"

#include "base/Base64.h"
#include "base/Log.h"
#include "foundation/requests/KoruServerConstants.h"

namespace {

std::shared_ptr<Texture> ReadPicture(std::span<const uint8_t> file) {
    std::optional<Image> image = Image::Decode(file, 2048);
    if (!image) return nullptr;
    return std::make_shared<Texture>(std::move(*image), Texture::Options{.mipmaps = true});
}

} // namespace

TextureRequest::TextureRequest(std::string url) : url(std::move(url)) {}

std::shared_ptr<TextureRequest> TextureRequest::DownloadImage(std::string url, OnComplete onComplete) {
    const auto request = std::make_shared<TextureRequest>(std::move(url));
    request->onComplete = std::move(onComplete);
    request->cache = CacheStategy::CacheToFile;
    request->cacheTimeToLive = KoruImageRequestCache::InfiniteTimeToLive();
    return request;
}

HttpQuery TextureRequest::CreateQuery() {
    HttpQuery query = HttpQuery::Get(url);
    query.largestAnswer = 2 << 20;
    const std::string& server = KoruServerConstants::instance()->Address();
    query.isFromOthers = server.empty() || !url.starts_with(server);
    return query;
}

void TextureRequest::ParseResponse(const Bytes& bytes) {
    const std::optional<Bytes> file =
        encoding == EncodingType::Bytes ? bytes : FromBase64(std::string(bytes.begin(), bytes.end()));
    SetResponse(file && !file->empty() ? ReadPicture(*file) : nullptr);
    if (!response()) Log::Error("A downloaded picture does not read");
}

bool TextureRequest::TryGetFromCache() {
    if (cache == CacheStategy::DontCache) return false;
    const auto found = KoruImageRequestCache::instance()->Get(GetCacheKey(url));
    if (!found) return false;
    status = RequestStatus::Success;
    SetResponse(found);
    return true;
}

void TextureRequest::CacheResults(const HttpTransfer& query) {
    if (cache == CacheStategy::DontCache) return;
    std::optional<Bytes> file;
    if (cache == CacheStategy::CacheToFile)
        file = encoding == EncodingType::Bytes ? query.body : FromBase64(query.Text());
    KoruImageRequestCache::instance()->Put(GetCacheKey(url), response(), cacheTimeToLive,
                                           file ? &*file : nullptr);
}

void KoruImageRequestCache::Put(const std::string& key, std::shared_ptr<Texture> texture, TimeSpan timeToLive,
                                const Bytes* file) {
    if (texture && file) fileCache.Put(key, *file, timeToLive);
    KoruRequestCache::instance()->Put(key, std::move(texture), timeToLive);
}

std::shared_ptr<Texture> KoruImageRequestCache::Get(const std::string& key) {
    if (auto texture = KoruRequestCache::instance()->Get<Texture>(key)) return texture;
    const std::optional<Bytes> file = fileCache.Get(key);
    if (!file) return nullptr;
    auto texture = ReadPicture(*file);
    KoruRequestCache::instance()->Put(key, texture, fileCache.GetTimeToLive(key));
    return texture;
}
