/*
 * Runs server requests as routines. The Execute operations differ only in the needs they pass to
 * Chain, which fetches the player id, then the nonce, sends the request and calls back. An id
 * comes from memory first, then from the server, and from the stored record if the server gives
 * none. A refusal clears only the copy in memory, so the next request that needs an id asks the
 * server again and can still fall back on the stored one.
 */
#include "foundation/requests/KoruServerRequestsBackend.h"

#include "foundation/core/ConfigBase.h"
#include "foundation/requests/IdentityRequests.h"
#include "foundation/requests/PlayerSecret.h"

using IdStatus = ServerRequest::RequestStatus;

void KoruServerRequestsBackend::Init() {
    storage = ProtoIO::LoadFromFile<ProtoModels::RequestsBackendStorage>(storageFilename);
    // The other methods use `storage` without testing it, so Init has to run first and must leave
    // a record even when none could be loaded.
    if (!storage) storage = std::make_shared<ProtoModels::RequestsBackendStorage>();
}

void KoruServerRequestsBackend::ExecuteRequest(Request request, OnComplete onComplete) {
    Start(Chain(std::move(request), Need::No, Need::No, std::move(onComplete)));
}
void KoruServerRequestsBackend::ExecuteRequestWithPid(Request request, OnComplete onComplete) {
    Start(Chain(std::move(request), Need::Required, Need::No, std::move(onComplete)));
}
void KoruServerRequestsBackend::ExecuteRequestWithNonce(Request request, OnComplete onComplete) {
    Start(Chain(std::move(request), Need::No, Need::Required, std::move(onComplete)));
}
void KoruServerRequestsBackend::ExecuteRequestAllInterfacesRequest(Request request, OnComplete onComplete) {
    Start(Chain(std::move(request), Need::Wanted, Need::Wanted, std::move(onComplete)));
}
RoutineHandle KoruServerRequestsBackend::ExecuteRequestWithPidAndNonce(Request request,
                                                                       OnComplete onComplete) {
    return Start(Chain(std::move(request), Need::Required, Need::Required, std::move(onComplete)));
}

Routine KoruServerRequestsBackend::Chain(Request request, Need pid, Need nonce, OnComplete onComplete) {
    // A request can be over in the frame in which it began; comparing with this number at the end
    // shows it.
    const int begun = GameClock::Current().FrameCount();
    bool isComplete = true;
    // A need counts only for requests that can take the value: a kind without the interface is
    // sent as it is, even under Required. A value that is Wanted but not to be had is simply not
    // set.
    if (auto* taker = dynamic_cast<PidSetRequest*>(request.get()); taker && pid != Need::No) {
        const auto id = std::make_shared<IdRequest>();
        co_await GetPlayerId(id);
        if (id->status == IdStatus::Success)
            taker->SetPid(id->Pid());
        else if (pid == Need::Required)
            isComplete = false;
    }
    if (auto* taker = dynamic_cast<NonceSetRequest*>(request.get()); taker && nonce != Need::No) {
        const auto fresh = std::make_shared<NonceRequest>();
        co_await fresh->RequestCoroutine();
        if (fresh->status == IdStatus::Success)
            taker->SetNonce(*fresh->GetResponse<std::string>());
        else if (nonce == Need::Required)
            isComplete = false;
    }
    // Clears what an earlier use of the same object may have left. If something required is
    // missing the status stays NotSent, which tells the callback that nothing went out.
    request->status = IdStatus::NotSent;
    if (isComplete) co_await request->RequestCoroutine();
    // Refused. Perhaps the server has forgotten our secret: the next request asks again who we are.
    if (request->wasSent && request->status == IdStatus::Error && !request->errorMessage.empty())
        memoryCachedPlayerId.clear();
    // Whoever asked is still at work in the call: an answer there would find him half done.
    if (GameClock::Current().FrameCount() == begun) co_await NextFrame{};
    // Reached after success, failure and a request that was never sent alike, so the callback has
    // to look at the status.
    if (onComplete) onComplete(*request);
}

// Leaves its result in `request`: a usable id with Success, or Error when neither the server nor
// the stored record has one.
Routine KoruServerRequestsBackend::GetPlayerId(std::shared_ptr<IdRequest> request) {
    const ConfigBase& config = *ConfigBase::instance();
    if (config.isFakePlayerIdOn()) {
        Log::Info("USING FAKE ID:" + config.playerId);
        // Only the copy in memory is replaced; the stored id stays as it was.
        memoryCachedPlayerId = config.playerId;
    }
    if (!memoryCachedPlayerId.empty()) {
        request->SetPid(memoryCachedPlayerId);
        co_return;
    }
    co_await request->RequestCoroutine();
    // A successful answer whose id does not read as a number is treated like a failed one.
    if (request->status == IdStatus::Success && !request->Pid().empty()) {
        Log::Info("Player Id receieved " + request->Pid());
        PlayerSecret::instance()->Take(request->response()->secret.value_or(""));
        // Tested again because a Facebook login may have set an id during the wait above; that one
        // is not overwritten.
        if (memoryCachedPlayerId.empty()) SetCachedPlayerId(request->Pid());
    } else if (!cachedPlayerId().empty())
        request->SetPid(cachedPlayerId()); // of an earlier run; the next request asks again
    else
        request->status = IdStatus::Error;
}

void KoruServerRequestsBackend::ExecuteGetPlayerId(std::function<void(const std::string& pid)> onComplete) {
    // Backend and callback are parameters, not captures: a routine keeps its parameters, while
    // captures would go with this local lambda when the method returns. The backend is held by
    // reference and has to outlive the routine.
    const auto run = [](KoruServerRequestsBackend& backend, auto call) -> Routine {
        const auto request = std::make_shared<IdRequest>();
        co_await backend.GetPlayerId(request);
        // Called without a test, so a callback must be given.
        call(request->Pid());
    };
    Start(run(*this, std::move(onComplete)));
}

void KoruServerRequestsBackend::GetFacebookLogin(std::string accessToken, OnComplete onComplete) {
    Log::Info("GetFacebookLogin");
    ExecuteRequest(std::make_shared<FacebookLoginRequest>(std::move(accessToken)),
                   [this, onComplete = std::move(onComplete)](ServerRequest& request) {
                       const auto login = request.GetResponse<ProtoModels::FBLogin>();
                       if (login && !login->pid.value_or("").empty()) {
                           Log::Info("Caching player id");
                           // Replaces the id in memory and in storage before the caller hears of
                           // the login, so his callback already finds the new one. Without an id
                           // in the answer the old one stays.
                           SetCachedPlayerId(*login->pid);
                       }
                       if (onComplete) onComplete(request);
                   });
}

const std::string& KoruServerRequestsBackend::cachedPlayerId() const {
    // Gives the returned reference something lasting to point to when no id is known.
    static const std::string none;
    if (!memoryCachedPlayerId.empty()) return memoryCachedPlayerId;
    return storage->lastKnownPid ? *storage->lastKnownPid : none;
}

void KoruServerRequestsBackend::SetCachedPlayerId(const std::string& pid) {
    memoryCachedPlayerId = pid;
    // Both copies change together, so the id survives this run and can serve when the server is
    // out of reach.
    storage->lastKnownPid = pid;
    ProtoIO::SaveToFileLater(storageFilename, storage);
}

Ticks KoruServerRequestsBackend::GetDateTimeCompEnd(int64_t secondsFromNow) {
    // Counts from the device's clock at the moment of the call: 3600 gives one hour from now.
    return GameClock::Current().LocalNow() + secondsFromNow * ticksPerSecond;
}
