#pragma once

#include "foundation/requests/ServerRequest.h"
#include "records/models/LegacyRecords.h"
#include "records/models/server/RequestCache.h"

// A number that makes one request valid, once. The answer is its text.
class NonceRequest : public ServerRequest {
public:
    std::string GetUrl() override;
};

class ServerTimeRequest : public ServerRequest {
public:
    Ticks currentTime = 0; // UTC
    bool isTimeValid = false;

    std::string GetUrl() override;
    void ParseResponse(const Bytes& bytes) override;
};

// Who this installation is to the server.
class IdRequest : public ProtoRequest<ProtoModels::Pid> {
public:
    IdRequest();
    std::string installId;

    std::string GetUrl() override;
    std::string Pid() const; // a number; empty without a usable answer
    void SetPid(std::string pid);
};

class FacebookLoginRequest : public ProtoRequest<ProtoModels::FBLogin> {
public:
    explicit FacebookLoginRequest(std::string accessToken);
    std::string installId, accessToken;

    std::string GetUrl() override;
};
