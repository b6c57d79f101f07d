#pragma once

#include "base/Bytes.h"

#include <functional>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <string_view>

class KoruFileIO;
struct RecordTable;

// Records as files, bytes and Base64 text. Loading answers a new record, or none when there is nothing to
// read or it is damaged. A damaged file is set aside first, so that nothing written later destroys it, and
// its copy takes its place.
class ProtoIO {
public:
    // For records that change while the game is played: marks the file, and what the record holds when the
    // frame ends is written in the background.
    template<class T>
    static void SaveToFileLater(const std::string& name, KoruFileIO& io, std::shared_ptr<T> record) {
        SaveLater(name, io, T::recordTable, record ? std::move(record) : std::make_shared<T>());
    }
    template<class T> static void SaveToFileLater(const std::string& name, std::shared_ptr<T> record) {
        SaveToFileLater(name, LocalIO(), std::move(record));
    }
    // The same for files that follow the player to other devices.
    template<class T> static void SaveToFileCloudSync(const std::string& name, std::shared_ptr<T> record) {
        SaveToFileLater(name, CloudSyncIO(), std::move(record));
    }

    // Waits for the disk. False when the record cannot be written; the old file then stands. An absent record
    // is saved as a new one.
    template<class T> static bool SaveToFile(const std::string& name, const T* record) {
        return SaveToFile(name, LocalIO(), record);
    }
    template<class T> static bool SaveToFile(const std::string& name, KoruFileIO& io, const T* record) {
        return Save(name, io, T::recordTable, record ? record : &Empty<T>());
    }

    template<class T> static std::shared_ptr<T> LoadFromFile(const std::string& name) {
        return LoadFromFile<T>(name, LocalIO());
    }
    template<class T> static std::shared_ptr<T> LoadFromFileCloudSync(const std::string& name) {
        return LoadFromFile<T>(name, CloudSyncIO());
    }
    template<class T> static std::shared_ptr<T> LoadFromFile(const std::string& name, KoruFileIO& io) {
        std::shared_ptr<T> record;
        Load(name, io, [&](std::span<const uint8_t> bytes) {
            record = LoadFromByteStream<T>(bytes);
            return record != nullptr;
        });
        return record;
    }
    // The same care for a file, whatever record it holds. False when neither it nor its copy can be read;
    // there is nothing wrong with one that is not there.
    static bool Mend(const std::string& name);

    template<class T> static std::optional<Bytes> SerializeToByteArray(const T* record) {
        return Serialize(T::recordTable, record ? record : &Empty<T>());
    }
    template<class T> static std::shared_ptr<T> LoadFromByteStream(std::span<const uint8_t> bytes) {
        auto record = std::make_shared<T>();
        return Deserialize(T::recordTable, record.get(), bytes) ? record : nullptr;
    }

    // For records that can be written: a RecordError reaches the caller.
    template<class T> static std::string SerializeToByte64(const T& record) {
        return SerializeToBase64(T::recordTable, &record);
    }
    template<class T> static std::shared_ptr<T> LoadFromBase64String(std::string_view text) {
        auto record = std::make_shared<T>();
        return DeserializeBase64(T::recordTable, record.get(), text) ? record : nullptr;
    }

    // An equal record that shares nothing with this one. None of none.
    template<class T> static std::shared_ptr<T> Clone(const T* record) {
        const auto bytes = record ? SerializeToByteArray(record) : std::nullopt;
        return bytes ? LoadFromByteStream<T>(*bytes) : nullptr;
    }

private:
    template<class T> static const T& Empty() {
        static const T empty;
        return empty;
    }

    static KoruFileIO& LocalIO();
    static KoruFileIO& CloudSyncIO();
    static bool Save(const std::string& name, KoruFileIO& io, const RecordTable& type, const void* record);
    static void SaveLater(const std::string& name, KoruFileIO& io, const RecordTable& type,
                          std::shared_ptr<const void> record);
    using Reader = std::function<bool(std::span<const uint8_t>)>;
    static void Load(const std::string& name, KoruFileIO& io, const Reader& reads);
    static std::optional<Bytes> Sealed(const RecordTable& type, const void* record);
    static std::optional<Bytes> Serialize(const RecordTable& type, const void* record);
    static bool Deserialize(const RecordTable& type, void* record, std::span<const uint8_t> bytes);
    static std::string SerializeToBase64(const RecordTable& type, const void* record);
    static bool DeserializeBase64(const RecordTable& type, void* record, std::string_view text);
};
