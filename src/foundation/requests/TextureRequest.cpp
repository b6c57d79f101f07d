/*
 * Downloads pictures and keeps them as textures in memory, with their files on disk if asked. A
 * fresh answer goes from ParseResponse through ReadPicture, which decodes and shrinks it, to
 * CacheResults. A cached one comes from KoruImageRequestCache as a finished texture and skips
 * ParseResponse. That cache looks in KoruRequestCache first, then in its own files, and bounds how
 * many textures stay in memory.
 */
#include "foundation/requests/TextureRequest.h"

#include "base/Base64.h"
#include "base/Log.h"

#include <algorithm>

namespace {

// Of the same shape, and smaller if need be.
Image Within(int longestSide, Image picture) {
    // A picture that fits is returned as it is, not enlarged.
    const int longest = std::max(picture.width, picture.height);
    if (longest <= longestSide) return picture;
    // For a longest side of 512, 1000 by 600 becomes 512 by 307. A very flat picture, 2000 by 2,
    // would come to a height of 0, so each side is at least 1.
    Image smaller(std::max(1, picture.width * longestSide / longest),
                  std::max(1, picture.height * longestSide / longest));
    const float across = static_cast<float>(picture.width) / static_cast<float>(smaller.width),
                up = static_cast<float>(picture.height) / static_cast<float>(smaller.height);
    // Each new pixel is the mean of what it covers, parts of pixels too.
    const auto part = [](int pixel, int place, float size) {
        // How much of an old pixel lies within a new one, along one axis. At a size of 2.5, new
        // pixel 1 covers 2.5 to 5: old pixel 2 counts 0.5, pixels 3 and 4 count 1 each, and pixel
        // 5 gives 0, which ends the loop.
        const float from = static_cast<float>(place) * size, at = static_cast<float>(pixel);
        return std::min(at + 1, from + size) - std::max(at, from);
    };
    for (int y = 0; y < smaller.height; y++)
        for (int x = 0; x < smaller.width; x++) {
            float r = 0, g = 0, b = 0, a = 0, all = 0;
            for (int row = static_cast<int>(static_cast<float>(y) * up);
                 row < picture.height && part(row, y, up) > 0; row++)
                for (int column = static_cast<int>(static_cast<float>(x) * across);
                     column < picture.width && part(column, x, across) > 0; column++) {
                    const float weight = part(row, y, up) * part(column, x, across);
                    const Color32 pixel = picture.At(column, row);
                    r += weight * pixel.r, g += weight * pixel.g, b += weight * pixel.b,
                        a += weight * pixel.a;
                    all += weight;
                }
            // Dividing by the summed weights gives the mean even where the edge cuts a pixel off.
            // The conversion drops the fraction, so 0.5 is added to round: 127.6 becomes 128.
            const auto mean = [all](float sum) { return static_cast<uint8_t>(sum / all + 0.5f); };
            smaller.At(x, y) = {mean(r), mean(g), mean(b), mean(a)};
        }
    return smaller;
}

// They are shown on cards, and stay in memory.
std::shared_ptr<Texture> ReadPicture(std::span<const uint8_t> file) {
    std::optional<Image> image = Image::Decode(file, 2048);
    if (!image) return nullptr;
    return std::make_shared<Texture>(Within(512, std::move(*image)), Texture::Options{.mipmaps = true});
}

} // namespace

TextureRequest::TextureRequest(std::string url) : url(std::move(url)) {}

// Only prepares the request; nothing is sent until somebody runs it.
std::shared_ptr<TextureRequest> TextureRequest::DownloadImage(std::string url, OnComplete onComplete) {
    const auto request = std::make_shared<TextureRequest>(std::move(url));
    request->onComplete = std::move(onComplete);
    request->cache = CacheStategy::CacheToFile;
    request->cacheTimeToLive = KoruImageRequestCache::InfiniteTimeToLive();
    return request;
}

HttpQuery TextureRequest::CreateQuery() {
    HttpQuery query = HttpQuery::Get(url);
    // 2 << 20 is 2,097,152.
    query.largestAnswer = 2 << 20;
    return query;
}

void TextureRequest::ParseResponse(const Bytes& bytes) {
    const std::optional<Bytes> file =
        encoding == EncodingType::Bytes ? bytes : FromBase64(std::string(bytes.begin(), bytes.end()));
    // A null result empties the answer, and RequestCoroutine then stores nothing, so a broken
    // picture doesn't get into the cache.
    SetResponse(file && !file->empty() ? ReadPicture(*file) : nullptr);
    if (!response()) Log::Error("A downloaded picture does not read");
}

// The base version would hand over bytes; here the cache holds a finished texture, so it is set
// directly.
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
    // The file is stored decoded from Base64, because the cache reads it back with ReadPicture and
    // doesn't know the encoding.
    if (cache == CacheStategy::CacheToFile)
        file = encoding == EncodingType::Bytes ? query.body : FromBase64(query.Text());
    KoruImageRequestCache::instance()->Put(GetCacheKey(url), response(), cacheTimeToLive,
                                           file ? &*file : nullptr);
}

void KoruImageRequestCache::Put(const std::string& key, std::shared_ptr<Texture> texture, TimeSpan timeToLive,
                                const Bytes* file) {
    // Without `file` the texture is kept in memory alone and is gone after a restart.
    if (texture && file) fileCache.Put(key, *file, timeToLive);
    KeepInMemory(key, std::move(texture), timeToLive);
}

std::shared_ptr<Texture> KoruImageRequestCache::Get(const std::string& key) {
    if (auto texture = KoruRequestCache::instance()->Get<Texture>(key)) return texture;
    const std::optional<Bytes> file = fileCache.Get(key);
    if (!file) return nullptr;
    auto texture = ReadPicture(*file);
    // The copy in memory gets the time that the file has left, not a new full term, so it doesn't
    // outlast the file's expiry.
    KeepInMemory(key, texture, fileCache.GetTimeToLive(key));
    return texture;
}

// Keeps at most 60 keys, dropping the one put longest ago. Putting a key again moves it to the
// end, but a hit in Get does not, so the order is that of putting, not of use. Whoever still holds
// a dropped texture keeps it through his shared_ptr, and one with a file can be read from there
// again.
void KoruImageRequestCache::KeepInMemory(const std::string& key, std::shared_ptr<Texture> texture,
                                         TimeSpan timeToLive) {
    constexpr size_t most = 60; // four pages of large ones
    KoruRequestCache::instance()->Put(key, std::move(texture), timeToLive);
    // Without this a key put twice would stand in the list twice, and its older place would later
    // drop the newer texture.
    std::erase(inMemory, key);
    inMemory.push_back(key);
    if (inMemory.size() <= most) return;
    KoruRequestCache::instance()->Forget(inMemory.front());
    inMemory.pop_front();
}
