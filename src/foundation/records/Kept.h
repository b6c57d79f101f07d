#pragma once

#include "engine/core/Event.h"
#include "foundation/core/RecordFolder.h"
#include "records/ProtoIO.h"

#include <type_traits>
#include <utility>

// A record with a file of its own, and the one door to it: everybody reads, and who changes it says so here.
// Then it is saved and those who show it hear of it. What changes in one frame, in any number of records,
// reaches the disk whole or not at all.
template<class T> class Kept {
public:
    // Reads the file; without one it begins with a new record. `renew` is for what an older game has written.
    explicit Kept(std::string file, void (*renew)(T&) = nullptr) : file(std::move(file)), renew(renew) {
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
    // Likewise a part of this record that somebody was given to read.
    template<class Part, class Edit> void Change(const Part& part, Edit&& edit) {
        std::forward<Edit>(edit)(Ours(part));
        Save();
    }
    // For notes that are no progress: they stay on this device until something else changes, so that no other
    // device takes them for a newer save.
    template<class Part, class Edit> void Note(const Part& part, Edit&& edit) {
        std::forward<Edit>(edit)(Ours(part));
        if (!file.empty()) ProtoIO::SaveToFileLater(file, record);
        onChange();
    }
    // Makes parts that are missing, and answers them to whoever reads them. Such a change alone is not worth
    // saving.
    template<class Edit> decltype(auto) Complete(Edit&& edit) {
        return Complete(*record, std::forward<Edit>(edit));
    }
    template<class Part, class Edit> decltype(auto) Complete(const Part& part, Edit&& edit) {
        if constexpr (std::is_lvalue_reference_v<std::invoke_result_t<Edit, Part&>>)
            return std::as_const(std::forward<Edit>(edit)(Ours(part)));
        else
            return std::forward<Edit>(edit)(Ours(part));
    }

    // Another record takes the place of this one, as when the file has changed.
    void Replace(std::shared_ptr<T> other) {
        record = std::move(other);
        onChange();
    }

    Event<> onChange;

private:
    template<class Part> static Part& Ours(const Part& part) { return const_cast<Part&>(part); }
    void Save() {
        if (!file.empty()) ProtoIO::SaveToFileCloudSync(file, record);
        onChange();
    }
    std::shared_ptr<T> Load() const {
        auto found = ProtoIO::LoadFromFile<T>(file);
        if (found && renew) renew(*found);
        return found ? found : std::make_shared<T>();
    }

    const std::string file;
    void (*const renew)(T&) = nullptr;
    std::shared_ptr<T> record;
    Subscription replacing;
};
