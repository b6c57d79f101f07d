#pragma once

#include "base/Clock.h"
#include "base/Files.h"

#include <functional>
#include <memory>
#include <set>

class KoruFileIOHost;
class SaveQueue;

// Where records are kept, by plain file name ("player.bytes"). Kinds that also carry files to the player's
// other devices derive from it. For the main thread.
class KoruFileIO {
public:
    // The files on this device.
    static KoruFileIOHost& instance();

    virtual ~KoruFileIO() = default;

    // All of the new content or all of the old. False when the disk refuses it.
    virtual bool Write(const std::string& path, std::span<const uint8_t> bytes) = 0;
    bool Write(const std::string& path, std::string_view text);
    // The same without holding up the frame: asks for the content once, when the frame ends. No content
    // leaves the old file.
    virtual void WriteLater(const std::string& path, std::function<std::optional<Bytes>()> content) = 0;

    // Empty when there is no such file or it cannot be read.
    virtual std::optional<Bytes> Read(const std::string& path) = 0;
    std::optional<std::string> ReadText(const std::string& path);
    virtual bool FileExists(const std::string& path) = 0;

    // What the file held when it was last saved, for one that is damaged. None for a file without a copy.
    virtual std::optional<Bytes> ReadCopy(const std::string&) { return std::nullopt; }
    // For a file that is there and cannot be read: nothing is written over it until the next start.
    virtual void Withhold(const std::string& path) = 0;

    // Keeps a damaged file under another name, out of the way of the next write, and says which.
    virtual std::optional<std::string> SetAside(const std::string& path) = 0;
};

// The application's internal folder.
class KoruFileIOHost : public KoruFileIO {
public:
    KoruFileIOHost();
    ~KoruFileIOHost() override;

    // The program names its folder once, before it touches the first file.
    void SetInternalPath(Files::Path path);
    const Files::Path& GetInternalPath() const { return folder; }
    // Never outside the folder, whoever has chosen the name.
    Files::Path FullPath(const Files::Path& name) const { return folder / name.filename(); }

    // Once per frame: what changed in it starts on its way to the disk, and arrives there whole or not at
    // all.
    void EndFrame();
    // Waits until everything is on the disk: before a pause and before the program ends. False when the disk
    // refuses something; it stays in memory and is tried again.
    bool Finish();
    bool IsRefused() const; // it does so now

    using KoruFileIO::Write;
    bool Write(const std::string& path, std::span<const uint8_t> bytes) override;
    void WriteLater(const std::string& path, std::function<std::optional<Bytes>()> content) override;
    std::optional<Bytes> Read(const std::string& path) override;
    std::optional<Bytes> ReadCopy(const std::string& path) override;
    void Withhold(const std::string& path) override { withheld.insert(path); }
    bool IsWithheld(const std::string& path) const { return withheld.contains(path); }
    bool FileExists(const std::string& path) override;
    Ticks LastWriteTimeUTC(const std::string& path); // 0 without such a file
    std::optional<std::string> SetAside(const std::string& path) override;

private:
    SaveQueue& Saves();

    Files::Path folder = ".";
    std::unique_ptr<SaveQueue> saves; // for this folder, from the first use on
    std::set<std::string> withheld;
};
