#pragma once

#include "records/KoruFileIO.h"

// The files on this device, for a kind of cloud save that must hear of every change.
class CloudFileIO : public KoruFileIO {
public:
    using OnChange = std::function<void(const std::string& file)>;
    explicit CloudFileIO(OnChange onChange) : onChange(std::move(onChange)) {}

    using KoruFileIO::Write;
    bool Write(const std::string& path, std::span<const uint8_t> bytes) override {
        const bool isWritten = Local().Write(path, bytes);
        onChange(path);
        return isWritten;
    }
    // In the frame of the change, so that the disk has both or neither.
    void WriteLater(const std::string& path, std::function<std::optional<Bytes>()> content) override {
        Local().WriteLater(path, std::move(content));
        onChange(path);
    }

    std::optional<Bytes> Read(const std::string& path) override { return Local().Read(path); }
    std::optional<Bytes> ReadCopy(const std::string& path) override { return Local().ReadCopy(path); }
    bool FileExists(const std::string& path) override { return Local().FileExists(path); }
    void Withhold(const std::string& path) override { Local().Withhold(path); }
    std::optional<std::string> SetAside(const std::string& path) override { return Local().SetAside(path); }

private:
    static KoruFileIOHost& Local() { return KoruFileIO::instance(); }
    const OnChange onChange;
};
