#pragma once

#include "engine/core/Component.h"
#include "engine/core/PerGame.h"
#include "engine/data/Fields.h"
#include "records/KoruFileIOCloudSync.h"

// A store's own storage holds a text for each record, here and in its cloud. On devices without that store,
// files of the same names hold the same texts. In a scene this says that there is a cloud beside them: a
// second file of each.
class KoruAmazonGameCircle : public Component {
public:
    bool syncWithServer = false;
    FIELDS(KoruAmazonGameCircle, Component, syncWithServer)

    static inline PerGame<bool> hasCloud;
    static std::string InCloud(const std::string& name) { return name + ".cloud"; }

private:
    void OnCreated() override { *hasCloud = syncWithServer; }
};

// One side of that storage.
class KoruWhisperSyncFileIO : public KoruFileIO {
public:
    explicit KoruWhisperSyncFileIO(bool localVersion) : localVersion(localVersion) {}

    using KoruFileIO::Write;
    bool Write(const std::string& path, std::span<const uint8_t> bytes) override;
    void WriteLater(const std::string& path, std::function<std::optional<Bytes>()> content) override;
    std::optional<Bytes> Read(const std::string& path) override;
    std::optional<Bytes> ReadCopy(const std::string& path) override;
    bool FileExists(const std::string& path) override;
    void Withhold(const std::string& path) override;
    std::optional<std::string> SetAside(const std::string& path) override;

private:
    std::string NameOf(const std::string& path) const {
        return localVersion ? path : KoruAmazonGameCircle::InCloud(path);
    }
    const bool localVersion;
};

class KoruWhisperSyncFileIOSync : public KoruFileIOCloudSync {
public:
    KoruFileIO& GetDefaultFileIO() override { return local; }
    KoruFileIO* GetCloudFileIO() override { return &cloud; }
    bool IsInConflict(const std::string& file) override {
        return KoruFileIO::instance().FileExists(KoruAmazonGameCircle::InCloud(file));
    }

private:
    KoruWhisperSyncFileIO local{true}, cloud{false};
};
