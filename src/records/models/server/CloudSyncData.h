#pragma once

#include "records/Record.h"

namespace ProtoModels {

// Files on their way to or from the cloud.
struct CloudSyncData {
    struct CloudSyncFile {
        std::optional<std::string> key; // the file's name
        int32_t revision = 0;
        std::optional<std::string> guid;
        std::optional<std::string> data; // Base64
        Bytes unknownFields;

        static const RecordTable recordTable;
    };

    RecordList<CloudSyncFile> files = emptyList;
    int32_t snapshotId = 0;
    std::optional<std::string> snapshotGUID = "";
    Bytes unknownFields;

    static const RecordTable recordTable;
};

// What is known of each file in the cloud. Kept in "cloudSyncInfo.bytes".
struct CloudSyncInfo {
    struct CloudSyncFileInfo {
        std::optional<std::string> filename;
        std::shared_ptr<CloudSyncData::CloudSyncFile> previousServerState;
        std::shared_ptr<CloudSyncData::CloudSyncFile> serverState;
        std::optional<std::string> localGuid;
        bool isInConflict = false;

        static const RecordTable recordTable;
    };

    RecordList<CloudSyncFileInfo> files;

    static const RecordTable recordTable;
};

// The state of all files together. Kept in "snapshotSync.bytes".
struct SnapshotSyncInfo {
    int32_t localSnapVersion = 0;
    std::optional<std::string> localGuid;
    int32_t serverSnapSentVersion = 0;
    std::optional<std::string> serverSentGuid;
    int32_t serverSnapAcceptedVersion = 0;
    std::optional<std::string> serverAcceptedGuid;
    std::optional<std::string> player; // with whose copy it was agreed
    RecordList<std::string> files;     // that were there then

    static const RecordTable recordTable;
};

} // namespace ProtoModels
