#pragma once

#include "base/Files.h"

#include <condition_variable>
#include <functional>
#include <map>
#include <memory>
#include <mutex>
#include <thread>

// Takes files to the disk on a thread of its own. A file may be marked as often as its content changes: the
// content is asked for once, when the frame ends, and only the newest one is written.
class SaveQueue {
public:
    // Empty when it cannot be written; the old file then stands.
    using Content = std::function<std::optional<Bytes>()>;

    SaveQueue() = default;
    ~SaveQueue();
    SaveQueue(const SaveQueue&) = delete;
    SaveQueue& operator=(const SaveQueue&) = delete;

    void Mark(const Files::Path& file, Content content) { marked[file] = std::move(content); }
    void EndFrame();
    // Returns when the writer has nothing left to do. False when the disk refuses something, which is kept.
    bool Finish();

    // Waits for this one file. False when the disk refuses it.
    bool Write(const Files::Path& file, Bytes bytes);

    // What a reader of the file has to see although the disk does not have it yet.
    std::optional<Bytes> Newest(const Files::Path& file);

private:
    struct Save {
        Files::Path file;
        std::shared_ptr<const Bytes> bytes;
        bool isRefused = false; // waits for the next attempt
        bool isReported = false;
    };

    void Add(const Files::Path& file, Bytes bytes);
    Save* Find(const Files::Path& file);
    Save* NextToWrite();
    void Run();
    void WriteOne(std::unique_lock<std::mutex>& lock);

    std::map<Files::Path, Content> marked; // touched by the main thread alone

    std::mutex gate; // guards all below
    std::condition_variable wake, done;
    std::vector<Save> saves; // oldest first
    Files::Path writing;     // empty between two files
    bool isEnding = false;
    std::thread writer; // runs from the first save on
};
