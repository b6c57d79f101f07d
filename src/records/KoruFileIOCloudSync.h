#pragma once

#include "records/KoruFileIO.h"

#include <string_view>

// Says through which file access the records go that follow the player to other devices. This class is the
// kind that saves on this device alone; kinds with a cloud derive from it.
class KoruFileIOCloudSync {
public:
    static constexpr std::string_view NOTIFICATION_NEW_DATA = "CloudSync.NewData";
    static constexpr std::string_view NOTIFICATION_DATA_UPLOADED = "CloudSync.DataUploaded";
    static bool isCloudSyncNotification(std::string_view message) {
        return message == NOTIFICATION_NEW_DATA || message == NOTIFICATION_DATA_UPLOADED;
    }

    static KoruFileIOCloudSync& instance();
    // Who reads the configuration says at the start which kind it is to be. Without a word it is this one.
    static void Use(std::unique_ptr<KoruFileIOCloudSync> kind);

    virtual ~KoruFileIOCloudSync() = default;

    virtual KoruFileIO& GetDefaultFileIO() { return KoruFileIO::instance(); }
    virtual KoruFileIO* GetCloudFileIO() {
        return &KoruFileIO::instance();
    } // none where a kind has no such copy
    virtual bool IsInConflict(const std::string&) { return false; }
    virtual void synchronize() {}
};
