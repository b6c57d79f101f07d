#pragma once

#include "base/EnumNames.h"
#include "engine/core/Routine.h"
#include "engine/text/Dates.h"
#include "foundation/requests/HttpTransport.h"
#include "records/ProtoIO.h"

#include <any>
#include <functional>

// One question to the server and its answer. Make one of a kind, set what it needs, hand it to an operation
// of KoruServerRequestsBackend, and read `status` and the answer in the callback, which comes in a later
// frame.
class ServerRequest : public std::enable_shared_from_this<ServerRequest> {
public:
    enum class RequestStatus { Success, Error, NotSent };
    friend ENUM_NAMES(RequestStatus, Success, Error, NotSent);
    enum class CacheStategy { DontCache, GetFromCache, CacheToFile }; // nowhere, in memory, over restarts
    friend ENUM_NAMES(CacheStategy, DontCache, GetFromCache, CacheToFile);
    enum class CacheGetStrategy { GetFromCache, GetFromCacheOnlyIfRequestFails };
    using OnComplete = std::function<void(ServerRequest&)>;

    virtual ~ServerRequest() = default;

    OnComplete onComplete; // for KoruRequestLimitter, which has no other
    float timeoutSec = 15;
    CacheGetStrategy cacheGetStrategy = CacheGetStrategy::GetFromCache;
    CacheStategy cache = CacheStategy::DontCache;
    TimeSpan cacheTimeToLive = TimeSpan::FromSeconds(6 * 3600);

    // NotSent after the end: no player id or nonce was to be had.
    RequestStatus status = RequestStatus::NotSent;
    bool wasSent = false;     // the server may know of it, whatever the status says
    std::string errorMessage; // what the server says of a failure; a time-out has none

    // The answer, when it is a T. A success without one brought something that did not read.
    template<class T> std::shared_ptr<T> GetResponse() const {
        const auto* response = std::any_cast<std::shared_ptr<T>>(&responseObj);
        return response ? *response : nullptr;
    }

    void CallOnComplete() {
        if (onComplete) onComplete(*this);
    }

    // The whole way to the answer, one step a frame. It calls nobody; whoever runs it does.
    virtual Routine RequestCoroutine();

    // For kinds of requests.
    virtual std::string GetUrl() { return {}; }
    virtual bool IsUrlFromOthers() const { return false; } // servers and players choose it, not the game
    virtual HttpQuery CreateQuery() { return HttpQuery::Get(GetUrl()); }
    virtual void ParseResponse(const Bytes& bytes); // as text
    virtual std::string GetCacheKey(const std::string& url) const;
    virtual bool TryGetFromCache();
    virtual void CacheResults(const HttpTransfer& query);

protected:
    template<class T> void SetResponse(std::shared_ptr<T> response) {
        if (response)
            responseObj = std::move(response);
        else
            responseObj.reset();
    }
    void LogIfMissing() const; // after parsing

    std::any responseObj; // a std::shared_ptr
private:
    HttpQuery GuardedQuery();
    void Fail(const HttpTransfer* query);
};

// What a kind takes from the chains that send it.
class PidSetRequest {
public:
    virtual ~PidSetRequest() = default;
    virtual void SetPid(const std::string& pid) = 0;
};
class NonceSetRequest {
public:
    virtual ~NonceSetRequest() = default;
    virtual void SetNonce(const std::string& nonce) = 0;
};

// The answer is a record.
template<class T> class ProtoRequest : public ServerRequest {
public:
    std::shared_ptr<T> response() const { return GetResponse<T>(); }
    void ParseResponse(const Bytes& bytes) override {
        SetResponse(ProtoIO::LoadFromByteStream<T>(bytes));
        LogIfMissing();
    }
};

template<class T> class ProtoRequestPid : public ProtoRequest<T>, public PidSetRequest {
public:
    std::string pid;
    void SetPid(const std::string& value) override { pid = value; }
};

// A file anywhere on the web that holds a record in Base64. Its whole address says which.
template<class T> class ProtoBase64DataRequest : public ServerRequest {
public:
    explicit ProtoBase64DataRequest(std::string url) : url(std::move(url)) {}
    const std::string url;

    std::shared_ptr<T> response() const { return GetResponse<T>(); }
    std::string GetUrl() override { return url; }
    bool IsUrlFromOthers() const override { return true; }
    std::string GetCacheKey(const std::string&) const override { return url; }
    void ParseResponse(const Bytes& bytes) override {
        SetResponse(ProtoIO::LoadFromBase64String<T>(std::string(bytes.begin(), bytes.end())));
        LogIfMissing();
    }
};
