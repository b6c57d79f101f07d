#include "backend/events/OnlineEvents.h"

#include "backend/events/OnlineEvent.h"
#include "foundation/core/ConfigBase.h"
#include "foundation/requests/KoruServerRequestsBackend.h"
#include "records/FindOrMake.h"

#include <algorithm>

void OnlineEvents::GetOnlineEvents(
    std::function<void(const EventList*, const OnlineEventsRequest&)> onComplete) {
    const auto request = std::make_shared<OnlineEventsRequest>();
    request->includeOld = true;
    request->showUnpublished = ConfigBase::instance()->debug();
    const auto onAnswer = [onComplete = std::move(onComplete)](ServerRequest& done) {
        const auto& request = static_cast<OnlineEventsRequest&>(done);
        const auto answer = request.response();
        if (!answer) return onComplete(nullptr, request);
        EventList events;
        for (const auto& record : answer->eventsList)
            events.push_back(std::make_shared<OnlineEvent>(record, answer->serverTimeTimestamp));
        std::ranges::stable_sort(
            events, {}, [](const auto& event) { return std::pair(!event->isEnded(), event->startTime()); });
        onComplete(&events, request);
    };
    KoruServerRequestsBackend::instance()->ExecuteRequest(request, onAnswer);
}

void OnlineEvents::GetLeaderboard(const std::string& eventId,
                                  std::function<void(std::shared_ptr<LeaderboardsAdapter>)> onComplete) {
    KoruServerRequestsBackend::instance()->ExecuteRequestWithPid(
        std::make_shared<EventLeadRequest>(eventId),
        [onComplete = std::move(onComplete)](ServerRequest& request) {
            const auto answer = request.GetResponse<ProtoModels::EventLeads>();
            onComplete(answer ? std::make_shared<LeaderboardsAdapter>(*answer) : nullptr);
        });
}

const OnlineEvents::EventData* OnlineEvents::GetEventData(const std::string& eventId) const {
    const auto found =
        std::ranges::find_if(data->events, [&](const auto& event) { return event->id == eventId; });
    return found == data->events.end() ? nullptr : found->get();
}

OnlineEvents::EventData& OnlineEvents::FindOrMakeData(ProtoModels::OnlineEventsData& all,
                                                      const std::string& eventId) {
    return FindOrMake(all.events, &EventData::id, eventId, [] {});
}
