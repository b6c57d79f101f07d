#pragma once

#include "foundation/core/BehaviourSingleton.h"
#include "foundation/requests/ServerRequest.h"
#include "records/models/server/RequestCache.h"

class IdRequest;

// The game's way to its server. Each operation first fetches what the request needs (who the player is, a
// number that is good for one request), then sends it and calls back once, in a later frame. The request then
// says how it went.
class KoruServerRequestsBackend : public BehaviourSingletonInit<KoruServerRequestsBackend> {
public:
    using Request = std::shared_ptr<ServerRequest>;
    using OnComplete = ServerRequest::OnComplete;

    void ExecuteRequest(Request request, OnComplete onComplete = {});        // as it is
    void ExecuteRequestWithPid(Request request, OnComplete onComplete = {}); // not without a player id
    void ExecuteRequestWithNonce(Request request, OnComplete onComplete = {});
    // What the kind takes of both. Without a nonce or an id the request goes all the same.
    void ExecuteRequestAllInterfacesRequest(Request request, OnComplete onComplete = {});
    // Not without both. The handle is for whoever waits for it in a routine.
    RoutineHandle ExecuteRequestWithPidAndNonce(Request request, OnComplete onComplete = {});

    // A known id answers within the call.
    void ExecuteGetPlayerId(std::function<void(const std::string& pid)> onComplete); // empty: none to be had
    // Signs in at the social network; from then on the player is who he is there.
    void GetFacebookLogin(std::string accessToken, OnComplete onComplete);

    // The last one known, without asking; may be empty.
    const std::string& cachedPlayerId() const;

    static Ticks GetDateTimeCompEnd(int64_t secondsFromNow); // local time

    void Init() override;

private:
    enum class Need { No, Wanted, Required };
    Routine Chain(Request request, Need pid, Need nonce, OnComplete onComplete);
    Routine GetPlayerId(std::shared_ptr<IdRequest> request);
    void SetCachedPlayerId(const std::string& pid);

    const std::string storageFilename = "backendStorage.bytes";
    std::shared_ptr<ProtoModels::RequestsBackendStorage> storage;
    std::string memoryCachedPlayerId; // what the server said in this run
};
