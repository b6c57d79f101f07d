#pragma once

#include "records/SaveFolder.h"

#include <atomic>
#include <condition_variable>
#include <functional>
#include <mutex>
#include <thread>

// Takes files to the disk on a thread of its own. A file may be marked as often as its content changes: the
// content is asked for once, when the frame ends, and only the newest one is written. What is marked in one
// frame reaches the disk whole or not at all.
class SaveQueue {
public:
    // Empty when it cannot be written; the old file then stands.
    using GetBytes = std::function<std::optional<Bytes>()>;

    explicit SaveQueue(Files::Path folder, std::unique_ptr<Disk> disk = std::make_unique<Disk>());
    ~SaveQueue();
    SaveQueue(const SaveQueue&) = delete;
    SaveQueue& operator=(const SaveQueue&) = delete;

    void Mark(const std::string& file, GetBytes bytes) { marked[file] = std::move(bytes); }
    void EndFrame();
    // Returns when the writer has nothing left to do. False when the disk refuses something, which is kept.
    bool Finish();
    // Since the disk refused something and until it takes files again: nothing is lost while the program runs.
    bool IsRefused() const { return isDiskClosed; }

    // Waits for this one file, and for those marked together with it. False when the disk refuses it.
    bool Write(const std::string& file, Bytes bytes);

    // What a reader of the file has to see although the disk does not have it yet.
    std::optional<Bytes> Newest(const std::string& file);
    bool IsOnItsWay(const std::string& file);

private:
    // The files of a frame, or of several that have a file in common.
    struct Save {
        SaveFolder::Contents files;
        bool isRefused = false; // waits for the next attempt
        bool isReported = false;
    };

    void Add(Save save);
    void Join(Save& newer);
    void PutBack(Save refused);
    const Save* Find(const std::string& file) const;
    void TryAgain();
    void Run();
    void Write(std::unique_lock<std::mutex>& lock);

    std::map<std::string, GetBytes> marked; // touched by the main thread alone

    std::atomic<bool> isDiskClosed = false;

    std::mutex gate; // guards all below, but the folder, which is the writer's
    std::condition_variable wake, done;
    std::vector<Save> saves; // oldest first; no file stands in two of them
    std::optional<Save> writing;
    bool isEnding = false;
    SaveFolder folder;
    std::thread writer; // runs from the first save on
};
