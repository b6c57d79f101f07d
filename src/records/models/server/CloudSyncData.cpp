/*
 * Supplies the record tables for the files in the cloud and for what is known about their state.
 */
#include "records/models/server/CloudSyncData.h"

#include "records/RecordTable.h"

using namespace ProtoModels;

// The four fields are marked required. In a new entry key, guid and data are unset, so whoever
// builds one fills them in first.
RECORD(CloudSyncData::CloudSyncFile, FIELD(1, key).Required(), FIELD(2, revision).Required(),
       FIELD(3, guid).Required(), FIELD(4, data).Required());
RECORD(CloudSyncData, FIELD(1, files), FIELD(2, snapshotId), FIELD(3, snapshotGUID));
RECORD(CloudSyncInfo::CloudSyncFileInfo, FIELD(1, filename), FIELD(2, previousServerState),
       FIELD(3, serverState), FIELD(4, localGuid), FIELD(5, isInConflict));
RECORD(CloudSyncInfo, FIELD(1, files));
RECORD(SnapshotSyncInfo, FIELD(1, localSnapVersion), FIELD(2, localGuid), FIELD(3, serverSnapSentVersion),
       FIELD(4, serverSentGuid), FIELD(5, serverSnapAcceptedVersion), FIELD(6, serverAcceptedGuid),
       FIELD(7, player), FIELD(8, files));
