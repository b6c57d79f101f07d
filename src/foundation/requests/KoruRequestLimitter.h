#pragma once

#include "foundation/core/BehaviourSingleton.h"
#include "foundation/requests/ServerRequest.h"

#include <deque>

// For screens that want many files at once: runs a few requests at a time, in their order, and calls each
// one's own `onComplete`.
class KoruRequestLimitter : public BehaviourSingleton<KoruRequestLimitter> {
public:
    int requestLimit = 4;

    void Add(std::shared_ptr<ServerRequest> request) { pendingRequests.push_back(std::move(request)); }
    // No callback comes afterwards.
    void StopRequest(const ServerRequest* request);

private:
    void OnFrame(float seconds) override;

    struct RunningRequest {
        std::shared_ptr<ServerRequest> request;
        std::shared_ptr<Routine> query; // shared: it may be stopped from inside its own step
    };
    std::deque<std::shared_ptr<ServerRequest>> pendingRequests;
    std::vector<RunningRequest> runningRequests;
};
