/*
 * Each frame steps the running requests, reports those that are done and then fills the free
 * places from the front of the waiting ones.
 */
#include "foundation/requests/KoruRequestLimitter.h"

void KoruRequestLimitter::OnFrame(float) {
    const std::vector<RunningRequest> atStart = runningRequests; // callbacks add and stop others
    for (auto running = atStart.rbegin(); running != atStart.rend(); ++running) {
        const auto isThis = [&](const RunningRequest& other) { return other.query == running->query; };
        // Skips requests that an earlier callback in this same loop has stopped. A true Step means
        // there is more to do.
        if (std::ranges::none_of(runningRequests, isThis) || running->query->Step()) continue;
        // Taken out before the callback, which thus finds the request gone from the list.
        std::erase_if(runningRequests, isThis);
        running->request->CallOnComplete();
    }
    while (static_cast<int>(runningRequests.size()) < requestLimit && !pendingRequests.empty()) {
        const std::shared_ptr<ServerRequest> next = pendingRequests.front();
        pendingRequests.pop_front();
        // An empty pointer is dropped without taking up a place.
        if (next) runningRequests.push_back({next, std::make_shared<Routine>(next->RequestCoroutine())});
    }
}

void KoruRequestLimitter::StopRequest(const ServerRequest* request) {
    std::erase_if(pendingRequests, [&](const auto& pending) { return pending.get() == request; });
    std::erase_if(runningRequests,
                  [&](const RunningRequest& running) { return running.request.get() == request; });
}
