/*
 * Serves lists of pictures in ticket order, with the first entry of `requests` being the one at
 * work. FetchIncrement asks for up to four pictures, Take gathers them as they come, and
 * FinishIncrement reports them and goes on with the same list or drops it. Dropping the served
 * list through StopRequest starts the next. Tickets only grow, so a new list waits behind the
 * others.
 */
#include "foundation/requests/KoruFetchTextureIncremental.h"

#include "foundation/requests/KoruServerRequestsBackend.h"
#include "foundation/requests/TextureRequest.h"

#include <algorithm>

int KoruFetchTextureIncremental::GetTicketForFetchTexturesQueue(std::vector<TextureRequest> list,
                                                                OnIncrementComplete onIncrement) {
    const int ticket = nextUnusedTicket++;
    requests[ticket] = {.request = std::move(list), .incrementCallback = std::move(onIncrement)};
    // A size of one means nobody was being served. Otherwise the end of the list before it starts
    // this one.
    if (requests.size() == 1) FetchIncrement();
    return ticket;
}

void KoruFetchTextureIncremental::StopRequest(int ticket) {
    // Has to be read before the erase. Stopping a list that only waits must not call
    // FetchIncrement, or the served list would skip ahead.
    const bool isServed = !requests.empty() && requests.begin()->first == ticket;
    requests.erase(ticket);
    if (isServed && !requests.empty()) FetchIncrement();
}

void KoruFetchTextureIncremental::FetchIncrement() {
    auto& [ticket, served] = *requests.begin();
    served.result.clear();
    const size_t from = served.begun;
    // For ten pictures `begun` goes 4, 8, 10.
    served.begun = std::min(from + texturesInOneIncrement, served.request.size());
    // Only an empty list gets here. No picture would ever call Take for it, so it is reported as
    // finished at once, with no results.
    if (from == served.begun) return FinishIncrement();
    for (size_t i = from; i < served.begun; i++) {
        const auto& [id, url] = served.request[i];
        const auto request = std::make_shared<::TextureRequest>(url);
        request->cache = ServerRequest::CacheStategy::GetFromCache;
        KoruServerRequestsBackend::instance()->ExecuteRequest(
            request, [self = Ref(this), ticket = ticket, id = id](ServerRequest& done) {
                if (self) self->Take(ticket, {id, done.GetResponse<Texture>()});
            });
    }
}

void KoruFetchTextureIncremental::Take(int ticket, TextureResult picture) {
    // Pictures of a stopped list may still arrive; they must not be counted for the list served
    // now.
    if (requests.empty() || requests.begin()->first != ticket) return; // stopped
    Request& served = requests.begin()->second;
    served.result.push_back(std::move(picture));
    // The size of this increment: with `begun` at 8 it is 7 % 4 + 1 = 4, and at 10 it is 9 % 4 + 1
    // = 2. A plain 8 % 4 would give 0.
    const size_t inIncrement = (served.begun - 1) % texturesInOneIncrement + 1;
    if (served.result.size() == inIncrement) FinishIncrement();
}

void KoruFetchTextureIncremental::FinishIncrement() {
    const auto& [ticket, served] = *requests.begin();
    const int current = ticket;
    const bool isFinished = served.begun == served.request.size();
    const auto tell = served.incrementCallback; // it may stop this very list
    const auto result = served.result;
    if (tell) tell(result, isFinished);
    // If the callback stopped this list, StopRequest has already begun the next one.
    if (!requests.contains(current)) return;
    isFinished ? StopRequest(current) : FetchIncrement();
}
