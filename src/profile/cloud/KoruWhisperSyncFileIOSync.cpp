#include "profile/cloud/KoruWhisperSyncFileIOSync.h"

#include "base/Base64.h"

DESCRIBED(KoruAmazonGameCircle)

namespace {

Bytes AsText(std::span<const uint8_t> record) {
    const std::string text = ToBase64(record);
    return {text.begin(), text.end()};
}

} // namespace

// Both sides write the local text, and the one in the cloud where there is one.
bool KoruWhisperSyncFileIO::Write(const std::string& path, std::span<const uint8_t> bytes) {
    const Bytes text = AsText(bytes);
    if (*KoruAmazonGameCircle::hasCloud)
        KoruFileIO::instance().Write(KoruAmazonGameCircle::InCloud(path), text);
    return KoruFileIO::instance().Write(path, text);
}

void KoruWhisperSyncFileIO::WriteLater(const std::string& path,
                                       std::function<std::optional<Bytes>()> content) {
    const auto text = [content = std::move(content)]() -> std::optional<Bytes> {
        const auto record = content();
        return record ? std::optional(AsText(*record)) : std::nullopt;
    };
    if (*KoruAmazonGameCircle::hasCloud)
        KoruFileIO::instance().WriteLater(KoruAmazonGameCircle::InCloud(path), text);
    KoruFileIO::instance().WriteLater(path, text);
}

// The files of this device give back the record that a text holds.
std::optional<Bytes> KoruWhisperSyncFileIO::Read(const std::string& path) {
    return KoruFileIO::instance().Read(NameOf(path));
}

std::optional<Bytes> KoruWhisperSyncFileIO::ReadCopy(const std::string& path) {
    return KoruFileIO::instance().ReadCopy(NameOf(path));
}

bool KoruWhisperSyncFileIO::FileExists(const std::string& path) {
    return localVersion ? KoruFileIO::instance().FileExists(path) : !Read(path).value_or(Bytes{}).empty();
}

void KoruWhisperSyncFileIO::Withhold(const std::string& path) {
    KoruFileIO::instance().Withhold(NameOf(path));
}

std::optional<std::string> KoruWhisperSyncFileIO::SetAside(const std::string& path) {
    return KoruFileIO::instance().SetAside(NameOf(path));
}
