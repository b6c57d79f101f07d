/*
 * Carries records between memory and files: saving serializes and seals, loading opens the seal
 * and deserializes. Load also repairs, falling back on the copy of a file that is damaged or gone.
 * Callers pass it a reader that says whether it could use the bytes, and that verdict steers the
 * repair.
 */
#include "records/ProtoIO.h"

#include "base/Base64.h"
#include "base/Log.h"
#include "records/KoruFileIOCloudSync.h"
#include "records/ProtoSerializer.h"
#include "records/Seal.h"
#include "records/Wire.h"

#include <chrono>
#include <thread>

namespace {
// Three attempts mean at most two pauses, so a failing read holds the calling thread for about 100
// ms of waiting.
constexpr int readAttempts = 3;
constexpr std::chrono::milliseconds pauseAfterReadError{50};
} // namespace

KoruFileIO& ProtoIO::LocalIO() { return KoruFileIO::instance(); }
KoruFileIO& ProtoIO::CloudSyncIO() { return KoruFileIOCloudSync::instance().GetDefaultFileIO(); }

bool ProtoIO::Save(const std::string& name, KoruFileIO& io, const RecordTable& type, const void* record) {
    const auto bytes = Sealed(type, record);
    return bytes && io.Write(name, *bytes);
}

void ProtoIO::SaveLater(const std::string& name, KoruFileIO& io, const RecordTable& type,
                        std::shared_ptr<const void> record) {
    // The bytes are made when the content is asked for, so later changes to the record are still
    // saved. The shared pointer keeps the record alive until then; the table is held by reference
    // and must outlive the call.
    io.WriteLater(name, [&type, record = std::move(record)] { return Sealed(type, record.get()); });
}

void ProtoIO::Load(const std::string& name, KoruFileIO& io, const Reader& reads) {
    const auto takeCopy = [&] {
        const auto copy = io.ReadCopy(name);
        // The reader has to accept the copy before it is written over the name.
        if (!copy || copy->empty() || !reads(*copy)) return false;
        io.Write(name, *copy);
        Log::Info("The copy of " + name + " takes its place");
        return true;
    };
    if (!io.FileExists(name)) {
        takeCopy(); // the program may have ended when the damaged one was set aside
        return;
    }
    auto bytes = io.Read(name);
    for (int attempt = 1; !bytes && attempt < readAttempts; attempt++) {
        std::this_thread::sleep_for(pauseAfterReadError);
        bytes = io.Read(name);
    }
    if (!bytes) {
        io.Withhold(name);
        return Log::Error(name + " is there but cannot be read. It stays as it is until the next start");
    }
    // An empty file is a new record and one without a seal an old one, unless the copy knows better: then it
    // was cut short.
    const bool isEmpty = bytes->empty();
    // A sealed file needs no look at the copy. One without a seal counts as cut short only if the
    // copy has a seal that opens.
    const auto isCutShort = [&] {
        const auto copy = HasSeal(*bytes) ? std::nullopt : io.ReadCopy(name);
        return copy && HasSeal(*copy) && OpenSeal(*copy);
    };
    if (!isEmpty && !isCutShort() && reads(*bytes)) return;
    // This comes before takeCopy, which writes to the same name and would otherwise replace the
    // damaged content.
    if (!isEmpty) {
        const auto aside = io.SetAside(name);
        Log::Error(name + " cannot be read. " +
                   (aside ? "It is kept as " + *aside : "It could not be set aside"));
    }
    // Without a usable copy an empty file still goes to the reader, as a new record.
    if (!takeCopy() && isEmpty) reads(*bytes);
}

bool ProtoIO::Mend(const std::string& name) {
    // A missing file counts as sound unless a copy is tried and fails. After that the last verdict
    // of the reader holds, so a good copy makes up for a damaged file.
    bool isSound = !LocalIO().FileExists(name);
    Load(name, LocalIO(), [&](std::span<const uint8_t> bytes) {
        const auto record = OpenSeal(bytes);
        return isSound = record && WireReader::IsRecord(*record);
    });
    return isSound;
}

std::optional<Bytes> ProtoIO::Sealed(const RecordTable& type, const void* record) {
    auto bytes = Serialize(type, record);
    if (bytes) Seal(*bytes);
    return bytes;
}

std::optional<Bytes> ProtoIO::Serialize(const RecordTable& type, const void* record) {
    try {
        return ProtoSerializer::Serialize(type, record);
    } catch (const RecordError& error) {
        Log::Error("A record was not saved: " + std::string(error.what()));
        return std::nullopt;
    }
}

bool ProtoIO::Deserialize(const RecordTable& type, void* record, std::span<const uint8_t> bytes) {
    const auto whole = OpenSeal(bytes);
    if (!whole) return false;
    try {
        ProtoSerializer::Deserialize(type, record, *whole);
        return true;
    } catch (const RecordError&) {
        return false;
    }
}

// The text bears no seal, and unlike in Serialize a RecordError reaches the caller.
std::string ProtoIO::SerializeToBase64(const RecordTable& type, const void* record) {
    return ToBase64(ProtoSerializer::Serialize(type, record));
}

bool ProtoIO::DeserializeBase64(const RecordTable& type, void* record, std::string_view text) {
    const auto bytes = FromBase64(text);
    return bytes && Deserialize(type, record, *bytes);
}
