/*
 * Fetches and stores the player's synced data by building signed addresses and turning the record
 * to and from Base64. For an update, AddData has to run before CreateQuery, because the same text
 * goes both into the builder and into the post body.
 */
#include "foundation/requests/CloudSyncRequests.h"

#include "foundation/core/ConfigBase.h"
#include "foundation/requests/KoruServerConstants.h"

std::string GetCloudSyncDataRequest::GetUrl() {
    const KoruServerConstants& server = *KoruServerConstants::instance();
    UrlBuilder url = server.Url(server.getCloudSyncUrlPath)
                         .addParams("app", server.appName)
                         .addParams("pid", pid)
                         .addParams("nonce", nonce);
    if (ConfigBase::instance()->cloudSyncType == ConfigBase::KoruFileIOCloudSyncTypes::KoruSnapshotCloudSync)
        url.addParams("addSnapshotInfo", "true");
    return server.Signed(url);
}

void UpdateCloudSyncDataRequest::AddData(const ProtoModels::CloudSyncData& record) {
    data = ProtoIO::SerializeToByte64(record);
}

// Decodes what AddData stored. If that gives no record, the caller gets a fresh one, never null.
std::shared_ptr<ProtoModels::CloudSyncData> UpdateCloudSyncDataRequest::GetRequestData() const {
    const auto record = ProtoIO::LoadFromBase64String<ProtoModels::CloudSyncData>(data);
    return record ? record : std::make_shared<ProtoModels::CloudSyncData>();
}

std::string UpdateCloudSyncDataRequest::GetUrl() {
    // With player "7" and pid "8" no address is built; an empty player skips the check.
    if (!player.empty() && player != pid) return {};
    const KoruServerConstants& server = *KoruServerConstants::instance();
    UrlBuilder url = server.Url(server.updateCloudSyncUrlPath)
                         .addParams("app", server.appName)
                         .addParams("pid", pid)
                         .addParams("nonce", nonce)
                         .addData(data);
    // The id starts at -1, so without SetVersionInfo neither snapshot parameter is sent; 0 counts
    // as an id.
    if (snapshotId >= 0) url.addParams("snapshotId", snapshotId).addParams("snapshotGUID", snapshotGUID);
    return server.Signed(url);
}
