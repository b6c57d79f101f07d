#pragma once

#include "engine/core/Event.h"
#include "foundation/core/RecordFolder.h"
#include "records/ProtoIO.h"

#include <utility>

// A record with a file of its own, and the one door to it: everybody reads, and who changes it says so here.
// Then it is saved and those who show it hear of it. What changes in one frame, in any number of records,
// reaches the disk whole or not at all.
template<class T> class Kept {
public:
    // Reads the file; without one it begins with a new record.
    explicit Kept(std::string file) : file(std::move(file)) {
        RecordFolder::Open();
        record = Load();
        replacing = RecordFolder::onFilesReplaced().Subscribe([this] { Replace(Load()); });
    }
    // Holds this record. Without a name it is never saved.
    Kept(std::string file, std::shared_ptr<T> record) : file(std::move(file)), record(std::move(record)) {}
    Kept(const Kept&) = delete;
    Kept& operator=(const Kept&) = delete;

    const T& operator*() const { return *record; }
    const T* operator->() const { return record.get(); }

    template<class Edit> void Change(Edit&& edit) {
        std::forward<Edit>(edit)(*record);
        Save();
    }
    // Makes parts that are missing, for whoever reads them. Such a change alone is not worth saving.
    template<class Edit> decltype(auto) Complete(Edit&& edit) { return std::forward<Edit>(edit)(*record); }

    void Save() {
        if (!file.empty()) ProtoIO::SaveToFileCloudSync(file, record);
        onChange();
    }
    // For notes that are no progress: they stay on this device until something else changes, so that no other
    // device takes them for a newer save.
    void SaveHere() {
        if (!file.empty()) ProtoIO::SaveToFileLater(file, record);
        onChange();
    }
    // Another record takes the place of this one, as when the file has changed.
    void Replace(std::shared_ptr<T> other) {
        record = std::move(other);
        onChange();
    }

    Event<> onChange;

private:
    std::shared_ptr<T> Load() const {
        auto found = ProtoIO::LoadFromFile<T>(file);
        return found ? found : std::make_shared<T>();
    }

    const std::string file;
    std::shared_ptr<T> record;
    Subscription replacing;
};
