#pragma once

#include "profile/cloud/ConflictResolver.h"
#include "records/KoruFileIO.h"

#include <algorithm>

// The files on this device, for a kind of cloud save that must hear when one changes that it carries.
class CloudFileIO : public KoruFileIO {
public:
    using OnChange = std::function<void(const std::string& file)>;
    explicit CloudFileIO(OnChange onChange) : onChange(std::move(onChange)) {}

    using KoruFileIO::Write;
    bool Write(const std::string& path, std::span<const uint8_t> bytes) override {
        const bool isWritten = Local().Write(path, bytes);
        TellOf(path);
        return isWritten;
    }
    // In the frame of the change, so that the disk has both or neither.
    void WriteLater(const std::string& path, std::function<std::optional<Bytes>()> content) override {
        Local().WriteLater(path, std::move(content));
        TellOf(path);
    }

    std::optional<Bytes> Read(const std::string& path) override { return Local().Read(path); }
    std::optional<Bytes> ReadCopy(const std::string& path) override { return Local().ReadCopy(path); }
    bool FileExists(const std::string& path) override { return Local().FileExists(path); }
    void Withhold(const std::string& path) override { Local().Withhold(path); }
    std::optional<std::string> SetAside(const std::string& path) override { return Local().SetAside(path); }

private:
    static KoruFileIOHost& Local() { return KoruFileIO::instance(); }
    void TellOf(const std::string& path) const {
        if (std::ranges::count(ConflictResolverBase::SyncedFiles(), path)) onChange(path);
    }
    const OnChange onChange;
};
