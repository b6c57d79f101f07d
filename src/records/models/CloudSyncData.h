/*
 * Describes synced files as keyed strings with a revision and a GUID, and sets local and server
 * state side by side. CloudSyncData is a set of files with a snapshot id, CloudSyncFileInfo points
 * at two CloudSyncFile states, and SnapshotSyncInfo holds version and GUID pairs.
 */
#pragma once

#include "records/Record.h"

namespace ProtoModels {

struct CloudSyncData {
    struct CloudSyncFile {
        std::optional<std::string> key;
        int32_t revision = 0;
        std::optional<std::string> guid;
        std::optional<std::string> data;
        Bytes unknownFields;

        static const RecordType recordType;
    };

    RecordList<CloudSyncFile> files = emptyList;
    int32_t snapshotId = 0;
    // Starts engaged, unlike a file's guid, so has_value() is true before anything is assigned.
    std::optional<std::string> snapshotGUID = "";
    Bytes unknownFields;

    static const RecordType recordType;
};

struct CloudSyncInfo {
    struct CloudSyncFileInfo {
        std::optional<std::string> filename;
        // Both state pointers start null, and copies of this struct share the CloudSyncFile
        // objects they point to.
        std::shared_ptr<CloudSyncData::CloudSyncFile> previousServerState;
        std::shared_ptr<CloudSyncData::CloudSyncFile> serverState;
        std::optional<std::string> localGuid;
        bool isInConflict = false;

        static const RecordType recordType;
    };

    RecordList<CloudSyncFileInfo> files;

    static const RecordType recordType;
};

struct SnapshotSyncInfo {
    int32_t localSnapVersion = 0;
    std::optional<std::string> localGuid;
    int32_t serverSnapSentVersion = 0;
    std::optional<std::string> serverSentGuid;
    int32_t serverSnapAcceptedVersion = 0;
    std::optional<std::string> serverAcceptedGuid;

    static const RecordType recordType;
};

} // namespace ProtoModels
