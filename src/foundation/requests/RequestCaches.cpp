/*
 * Holds answers under a text key until their time is up, in a map in memory and in a folder with
 * one file per key. Both caches reckon the expiry when an answer is put and check it when it is
 * read; an expired one is deleted by that read. The file cache also counts the bytes it writes and
 * from time to time clears the folder, which it shares with other caches of its kind.
 */
#include "foundation/requests/RequestCaches.h"

#include "base/Base64.h"
#include "engine/core/GameClock.h"
#include "engine/text/Codes.h"
#include "foundation/core/KoruDebug.h"
#include "records/KoruFileIO.h"
#include "records/ProtoIO.h"
#include "records/SaveFolder.h"

#include <algorithm>

namespace {

// Expiry times in files are compared in later runs, so this has to be a clock that goes on between
// runs, not one that starts with the game.
Ticks CacheNow() { return GameClock::Current().LocalNow(); }

void LogHit(const std::string& key, bool expired) {
    KoruDebug::DebugLog("Cache Hit: " + key + ", expired " + (expired ? "True" : "False"));
}

Files::Path CacheFolder() { return KoruFileIO::instance().GetInternalPath() / "cache"; }

// Goes from the newest file to the oldest and deletes from where the running sum passes the limit.
// With a limit of 45 and sizes 20, 20, 10 and 5 the sums are 20, 40, 50 and 55, so the last two
// go. Deleted files stay in the sum, so nothing older than a deleted file is kept.
void DropOldest(uintmax_t mostBytes) {
    struct File {
        std::filesystem::file_time_type written;
        uintmax_t size;
        Files::Path path;
    };
    std::vector<File> files;
    std::error_code ignored;
    for (const auto& file : std::filesystem::directory_iterator(CacheFolder(), ignored))
        files.push_back({file.last_write_time(ignored), file.file_size(ignored), file.path()});
    std::ranges::sort(files, std::greater(), &File::written);
    uintmax_t size = 0;
    for (const File& file : files)
        if ((size += file.size) > mostBytes) Files::Delete(file.path);
}

} // namespace

void KoruRequestCache::PutAny(const std::string& key, std::any object, TimeSpan timeToLive) {
    KoruDebug::DebugLog("CACHE MEM-PUT: " + key + " time to live " +
                        std::to_string(static_cast<int64_t>(timeToLive.TotalSeconds())) + " s");
    cache[key] = {CacheNow() + timeToLive.ticks, std::move(object)};
}

// The pointer leads into the map and holds until the entry is replaced or erased; the template
// `Get` copies the shared_ptr out at once.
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

// Earlier versions kept all answers in one file, which grew for ever.
void KoruRequestFileCache::Init() {
    // Today `filename` names no file: PathOf mixes it into the hash.
    for (const std::string& former : {filename, SaveFolder::NameOfCopy(filename)})
        Files::Delete(KoruFileIO::instance().FullPath(former));
}

Files::Path KoruRequestFileCache::PathOf(const std::string& key) const {
    // The hash gives names of one length whatever the key holds. A '/' from Base64 would be read
    // as a folder, hence the replacement.
    std::string name = ToBase64(Sha256(filename + key));
    std::ranges::replace(name, '/', '-');
    return CacheFolder() / name;
}

std::shared_ptr<KoruRequestFileCache::Request>
KoruRequestFileCache::GetRequest(const std::string& key) const {
    const std::optional<Bytes> file = Files::Read(PathOf(key));
    auto request = file ? ProtoIO::LoadFromByteStream<Request>(*file) : nullptr;
    return request && request->key == key ? request : nullptr; // half a file is none
}

void KoruRequestFileCache::Put(const std::string& key, std::span<const uint8_t> bytes, TimeSpan timeToLive) {
    KoruDebug::DebugLog("CACHE FILE-PUT: " + key);
    const Request request{key, ToBase64(bytes), CacheNow() + timeToLive.ticks};
    const Bytes file = ProtoIO::SerializeToByteArray(&request).value_or(Bytes{});
    std::error_code ignored;
    std::filesystem::create_directories(CacheFolder(), ignored);
    Files::Write(PathOf(key), file, Files::Flush::Later);
    writtenSince += file.size();
    // The clearing waits for 2,500,000 new bytes, as it has to list the whole folder. It leaves at
    // most 45,000,000, so two caches adding 2,500,000 each come to about 50,000,000. As
    // `writtenSince` starts at `mostBytes`, the first Put of a run clears at once.
    if (writtenSince < mostBytes / 20) return; // the other cache writes as much meanwhile
    writtenSince = 0;
    DropOldest(mostBytes - mostBytes / 10);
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

void KoruRequestFileCache::Forget(const std::string& key) { Files::Delete(PathOf(key)); }

// The very tick of expiry counts as expired, so an answer put with no time to live is not served.
bool KoruRequestFileCache::IsExpired(const Request& request) const {
    return CacheNow() >= request.ticksToExpire;
}

// Zero without a readable file, and negative once the answer has expired.
TimeSpan KoruRequestFileCache::GetTimeToLive(const std::string& key) const {
    const auto request = GetRequest(key);
    return {request ? request->ticksToExpire - CacheNow() : 0};
}
