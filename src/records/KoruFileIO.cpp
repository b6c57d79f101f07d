#include "records/KoruFileIO.h"

#include "records/SaveQueue.h"

KoruFileIOHost& KoruFileIO::instance() {
    static KoruFileIOHost instance_;
    return instance_;
}

bool KoruFileIO::Write(const std::string& path, std::string_view text) {
    return Write(path, std::span(reinterpret_cast<const uint8_t*>(text.data()), text.size()));
}

std::optional<std::string> KoruFileIO::ReadText(const std::string& path) {
    const auto bytes = Read(path);
    if (!bytes) return std::nullopt;
    return Files::WithoutByteOrderMark({bytes->begin(), bytes->end()});
}

KoruFileIOHost::KoruFileIOHost() : saves(std::make_unique<SaveQueue>()) {}
KoruFileIOHost::~KoruFileIOHost() = default;

void KoruFileIOHost::EndFrame() { saves->EndFrame(); }
bool KoruFileIOHost::Finish() { return saves->Finish(); }

bool KoruFileIOHost::Write(const std::string& path, std::span<const uint8_t> bytes) {
    return saves->Write(FullPath(path), {bytes.begin(), bytes.end()});
}

void KoruFileIOHost::WriteLater(const std::string& path, std::function<std::optional<Bytes>()> content) {
    saves->Mark(FullPath(path), std::move(content));
}

std::optional<Bytes> KoruFileIOHost::Read(const std::string& path) {
    if (auto bytes = saves->Newest(FullPath(path))) return bytes;
    return Files::Read(FullPath(path));
}

bool KoruFileIOHost::FileExists(const std::string& path) {
    std::error_code ignored;
    return std::filesystem::is_regular_file(FullPath(path), ignored) || saves->Newest(FullPath(path));
}

Ticks KoruFileIOHost::LastWriteTimeUTC(const std::string& path) const {
    return Files::LastWrite(FullPath(path)).value_or(0);
}

std::optional<std::string> KoruFileIOHost::SetAside(const std::string& path) {
    saves->Finish();
    const auto aside = Files::SetAside(FullPath(path));
    return aside ? std::optional(aside->filename().string()) : std::nullopt;
}
