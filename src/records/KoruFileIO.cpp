/*
 * Keeps records as files in one folder, with a SaveQueue between the callers and the disk. Writes
 * go into the queue, and reads ask it first, so a caller sees its own newest content before the
 * disk has it. Names withheld after a failed read are refused for writing until the folder is set
 * anew.
 */
#include "records/KoruFileIO.h"

#include "base/Base64.h"
#include "records/SaveQueue.h"
#include "records/Seal.h"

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

KoruFileIOHost::KoruFileIOHost() = default;
KoruFileIOHost::~KoruFileIOHost() = default;

// The queue is bound to the old folder and the withheld names belong to it, so both go; the next
// use makes a queue for the new one.
void KoruFileIOHost::SetInternalPath(Files::Path path) {
    saves.reset();
    withheld.clear();
    folder = std::move(path);
}

SaveQueue& KoruFileIOHost::Saves() {
    if (!saves) saves = std::make_unique<SaveQueue>(folder);
    return *saves;
}

void KoruFileIOHost::EndFrame() { Saves().EndFrame(); }
bool KoruFileIOHost::Finish() { return Saves().Finish(); }
// Without a queue nothing has been refused, and asking does not create one.
bool KoruFileIOHost::IsRefused() const { return saves && saves->IsRefused(); }

bool KoruFileIOHost::Write(const std::string& path, std::span<const uint8_t> bytes) {
    return !withheld.contains(path) && Saves().Write(path, {bytes.begin(), bytes.end()});
}

void KoruFileIOHost::WriteLater(const std::string& path, std::function<std::optional<Bytes>()> content) {
    if (!withheld.contains(path)) Saves().Mark(path, std::move(content));
}

// One kind of cloud save keeps its records as texts. Whoever reads one gets the record, whatever the kind is
// today.
static std::optional<Bytes> OutOfText(std::optional<Bytes> content) {
    // Decoded bytes count only if they bear a seal. A plain text that happens to be valid Base64,
    // such as "abcd", is therefore returned as it is.
    if (!content || HasSeal(*content)) return content;
    auto record = FromBase64({reinterpret_cast<const char*>(content->data()), content->size()});
    return record && HasSeal(*record) ? record : content;
}

std::optional<Bytes> KoruFileIOHost::Read(const std::string& path) {
    // The file on the disk may still be older than what waits in the queue.
    if (auto bytes = Saves().Newest(path)) return OutOfText(std::move(bytes));
    return OutOfText(Files::Read(FullPath(path)));
}

std::optional<Bytes> KoruFileIOHost::ReadCopy(const std::string& path) {
    if (Saves().IsOnItsWay(path)) return std::nullopt; // the copy follows it
    return OutOfText(Files::Read(FullPath(SaveFolder::NameOfCopy(path))));
}

bool KoruFileIOHost::FileExists(const std::string& path) {
    if (Saves().IsOnItsWay(path)) return true;
    std::error_code ignored;
    return std::filesystem::is_regular_file(FullPath(path), ignored);
}

Ticks KoruFileIOHost::LastWriteTimeUTC(const std::string& path) {
    if (Saves().IsOnItsWay(path)) return MachineTime().UtcNow(); // as the disk will say
    return Files::LastWrite(FullPath(path)).value_or(0);
}

std::optional<std::string> KoruFileIOHost::SetAside(const std::string& path) {
    // The queue is emptied first, so that a waiting write does not bring the file back after it
    // was moved.
    Saves().Finish();
    const auto aside = Files::SetAside(FullPath(path));
    return aside ? std::optional(aside->filename().string()) : std::nullopt;
}
