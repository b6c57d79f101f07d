#pragma once

#include "foundation/requests/ServerRequest.h"
#include "records/models/server/CloudSyncData.h"

// The player's files on the server. Send both with ExecuteRequestWithPidAndNonce.
class CloudSyncRequest : public ProtoRequestPid<ProtoModels::CloudSyncData>, public NonceSetRequest {
public:
    std::string nonce;
    int snapshotId = -1;
    std::string snapshotGUID;
    std::string player; // whose it is, if known: nobody else's files are written over by it

    void SetNonce(const std::string& value) override { nonce = value; }
    void SetVersionInfo(int id, std::string guid) {
        snapshotId = id;
        snapshotGUID = std::move(guid);
    }
    virtual std::shared_ptr<ProtoModels::CloudSyncData> GetRequestData() const { return nullptr; }
};

class GetCloudSyncDataRequest : public CloudSyncRequest {
public:
    std::string GetUrl() override;
};

class UpdateCloudSyncDataRequest : public CloudSyncRequest {
public:
    void AddData(const ProtoModels::CloudSyncData& record);
    std::shared_ptr<ProtoModels::CloudSyncData> GetRequestData() const override; // what AddData was given

    std::string GetUrl() override;
    HttpQuery CreateQuery() override { return HttpQuery::PostText(GetUrl(), data); }

private:
    std::string data; // Base64
};
