#include "records/ProtoIO.h"

#include "base/Base64.h"
#include "base/Log.h"
#include "records/KoruFileIOCloudSync.h"
#include "records/ProtoSerializer.h"

KoruFileIO& ProtoIO::LocalIO() { return KoruFileIO::instance(); }
KoruFileIO& ProtoIO::CloudSyncIO() { return KoruFileIOCloudSync::instance().GetDefaultFileIO(); }

bool ProtoIO::Save(const std::string& name, KoruFileIO& io, const RecordTable& type, const void* record) {
    const auto bytes = Serialize(type, record);
    return bytes && io.Write(name, *bytes);
}

void ProtoIO::SaveLater(const std::string& name, KoruFileIO& io, const RecordTable& type,
                        std::shared_ptr<const void> record) {
    io.WriteLater(name, [&type, record = std::move(record)] { return Serialize(type, record.get()); });
}

bool ProtoIO::Load(const std::string& name, KoruFileIO& io, const RecordTable& type, void* record) {
    if (!io.FileExists(name)) return false;
    const auto bytes = io.Read(name);
    if (bytes && Deserialize(type, record, *bytes)) return true;
    const auto aside = io.SetAside(name);
    Log::Error(name + " cannot be read. " +
               (aside ? "It is kept as " + *aside : "It could not be set aside"));
    return false;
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
    try {
        ProtoSerializer::Deserialize(type, record, bytes);
        return true;
    } catch (const RecordError&) {
        return false;
    }
}

std::string ProtoIO::SerializeToBase64(const RecordTable& type, const void* record) {
    return ToBase64(ProtoSerializer::Serialize(type, record));
}

bool ProtoIO::DeserializeBase64(const RecordTable& type, void* record, std::string_view text) {
    const auto bytes = FromBase64(text);
    return bytes && Deserialize(type, record, *bytes);
}
