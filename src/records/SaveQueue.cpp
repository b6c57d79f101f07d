#include "records/SaveQueue.h"

#include "base/Log.h"

#include <algorithm>
#include <utility>

namespace {
constexpr std::chrono::seconds pauseAfterRefusal{5};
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
    for (const auto& [file, content] : std::exchange(marked, {}))
        if (auto bytes = content()) Add(file, std::move(*bytes));
}

void SaveQueue::Add(const Files::Path& file, Bytes bytes) {
    const std::scoped_lock lock(gate);
    auto shared = std::make_shared<const Bytes>(std::move(bytes));
    if (Save* save = Find(file)) {
        save->bytes = std::move(shared);
        save->isRefused = false;
    } else {
        saves.push_back({file, std::move(shared)});
    }
    if (!writer.joinable()) writer = std::thread([this] { Run(); });
    wake.notify_all();
}

bool SaveQueue::Finish() {
    EndFrame();
    std::unique_lock lock(gate);
    for (Save& save : saves)
        save.isRefused = false;
    wake.notify_all();
    done.wait(lock, [&] { return writing.empty() && !NextToWrite(); });
    return saves.empty();
}

bool SaveQueue::Write(const Files::Path& file, Bytes bytes) {
    marked.erase(file);
    Add(file, std::move(bytes));
    std::unique_lock lock(gate);
    const Save* save = nullptr;
    done.wait(lock, [&] {
        save = Find(file);
        return !save || save->isRefused;
    });
    return !save;
}

std::optional<Bytes> SaveQueue::Newest(const Files::Path& file) {
    if (const auto mark = marked.find(file); mark != marked.end())
        if (auto bytes = mark->second()) return bytes;
    const std::scoped_lock lock(gate);
    const Save* save = Find(file);
    return save ? std::optional(*save->bytes) : std::nullopt;
}

SaveQueue::Save* SaveQueue::Find(const Files::Path& file) {
    const auto save = std::ranges::find(saves, file, &Save::file);
    return save == saves.end() ? nullptr : &*save;
}

SaveQueue::Save* SaveQueue::NextToWrite() {
    const auto save = std::ranges::find(saves, false, &Save::isRefused);
    return save == saves.end() ? nullptr : &*save;
}

void SaveQueue::Run() {
    std::unique_lock lock(gate);
    while (!isEnding) {
        if (NextToWrite()) {
            WriteOne(lock);
            continue;
        }
        if (saves.empty())
            wake.wait(lock);
        else if (wake.wait_for(lock, pauseAfterRefusal) == std::cv_status::timeout)
            for (Save& save : saves)
                save.isRefused = false;
    }
}

void SaveQueue::WriteOne(std::unique_lock<std::mutex>& lock) {
    const Save taken = *NextToWrite();
    writing = taken.file;
    lock.unlock();
    std::string error;
    const bool isWritten = Files::WriteAtomically(taken.file, *taken.bytes, &error);
    lock.lock();
    writing.clear();

    // Newer content may have come meanwhile. It goes to the back, so that no file keeps the others waiting.
    const auto save = std::ranges::find(saves, taken.file, &Save::file);
    const bool isNewest = save->bytes == taken.bytes;
    if (isWritten)
        for (Save& other : saves)
            other.isRefused = false; // the disk takes files again
    if (isWritten && isNewest) {
        saves.erase(save);
    } else {
        save->isRefused = !isWritten && isNewest;
        if (!isWritten && !std::exchange(save->isReported, true))
            Log::Error(error + ". It is kept in memory and tried again");
        std::rotate(save, save + 1, saves.end());
    }
    done.notify_all();
}
