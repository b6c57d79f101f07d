#include "records/SaveQueue.h"

#include "base/Log.h"

#include <algorithm>
#include <utility>

namespace {
constexpr std::chrono::seconds pauseAfterRefusal{5};

bool ShareAFile(const auto& one, const auto& other) {
    return std::ranges::any_of(one.files, [&](const auto& file) { return other.files.contains(file.first); });
}
} // namespace

SaveQueue::SaveQueue(Files::Path path, std::unique_ptr<Disk> disk)
    : folder(std::move(path), std::move(disk)) {
    std::string error;
    if (!folder.FinishInterrupted(&error)) Log::Error(error + ". The last save waits");
}

SaveQueue::~SaveQueue() {
    Finish();
    {
        const std::scoped_lock lock(gate);
        isEnding = true;
    }
    wake.notify_all();
    if (writer.joinable()) writer.join();
}

void SaveQueue::EndFrame() {
    Save frame;
    for (const auto& [file, content] : std::exchange(marked, {}))
        if (auto bytes = content())
            frame.files[file] = {std::make_shared<const Bytes>(std::move(*bytes)), true};
    if (!frame.files.empty()) Add(std::move(frame));
}

bool SaveQueue::Finish() {
    EndFrame();
    std::unique_lock lock(gate);
    TryAgain();
    wake.notify_all();
    done.wait(lock, [&] { return !writing && std::ranges::all_of(saves, &Save::isRefused); });
    return saves.empty();
}

bool SaveQueue::Write(const std::string& file, Bytes bytes) {
    if (marked.contains(file)) {
        Mark(file, [&] { return std::move(bytes); });
        EndFrame();
    } else {
        Add({{{file, {std::make_shared<const Bytes>(std::move(bytes))}}}});
    }
    std::unique_lock lock(gate);
    const Save* save = nullptr;
    done.wait(lock, [&] {
        save = Find(file);
        return !save || save->isRefused;
    });
    return !save;
}

std::optional<Bytes> SaveQueue::Newest(const std::string& file) {
    if (const auto mark = marked.find(file); mark != marked.end())
        if (auto bytes = mark->second()) return bytes;
    const std::scoped_lock lock(gate);
    const Save* save = Find(file);
    return save ? std::optional(*save->files.at(file).bytes) : std::nullopt;
}

bool SaveQueue::IsOnItsWay(const std::string& file) {
    const std::scoped_lock lock(gate);
    return marked.contains(file) || Find(file);
}

void SaveQueue::Add(Save save) {
    const std::scoped_lock lock(gate);
    Join(save);
    saves.push_back(std::move(save));
    if (!writer.joinable()) writer = std::thread([this] { Run(); });
    wake.notify_all();
}

// What shares a file with an older save must not reach the disk without the rest of that one.
void SaveQueue::Join(Save& newer) {
    std::erase_if(saves, [&](Save& older) {
        if (!ShareAFile(older, newer)) return false;
        newer.files.merge(older.files);
        newer.isReported |= older.isReported;
        return true;
    });
}

// Newer content may have come meanwhile. It all goes to the back, so that no file keeps the others waiting.
void SaveQueue::PutBack(Save refused) {
    refused.isRefused = true;
    std::erase_if(saves, [&](Save& newer) {
        if (!ShareAFile(refused, newer)) return false;
        newer.files.merge(refused.files);
        refused.files = std::move(newer.files);
        refused.isRefused = false;
        return true;
    });
    saves.push_back(std::move(refused));
}

const SaveQueue::Save* SaveQueue::Find(const std::string& file) const {
    const auto save = std::ranges::find_if(saves, [&](const Save& s) { return s.files.contains(file); });
    if (save != saves.end()) return &*save;
    return writing && writing->files.contains(file) ? &*writing : nullptr;
}

void SaveQueue::TryAgain() {
    for (Save& save : saves)
        save.isRefused = false;
}

void SaveQueue::Run() {
    std::unique_lock lock(gate);
    while (!isEnding) {
        const auto next = std::ranges::find(saves, false, &Save::isRefused);
        if (next != saves.end()) {
            writing = std::move(*next);
            saves.erase(next);
            Write(lock);
            done.notify_all();
        } else if (saves.empty()) {
            wake.wait(lock);
        } else if (wake.wait_for(lock, pauseAfterRefusal) == std::cv_status::timeout) {
            TryAgain();
        }
    }
}

void SaveQueue::Write(std::unique_lock<std::mutex>& lock) {
    lock.unlock();
    std::string error;
    const bool isWritten = folder.Write(writing->files, &error); // no other thread changes it
    isDiskClosed = !isWritten;
    lock.lock();
    Save written = *std::exchange(writing, std::nullopt);
    if (isWritten) return TryAgain(); // the disk takes files again
    if (!std::exchange(written.isReported, true))
        Log::Error(error + ". It is kept in memory and tried again");
    PutBack(std::move(written));
}
