#pragma once

#include "foundation/core/Singleton.h"
#include "foundation/records/Kept.h"
#include "foundation/requests/EventRequests.h"
#include "records/models/server/OnlineEvent.h"
#include "social/LeaderboardsAdapter.h"

class OnlineEvent;

// Events: a challenge each that everybody may play while it runs, as often as they like. The best of each
// player counts.
class OnlineEvents : public Singleton<OnlineEvents> {
public:
    using EventData = ProtoModels::OnlineEventsData::OnlineEventData;
    // First those that have ended, then by their start. None when there is no answer; the request says why.
    using EventList = std::vector<std::shared_ptr<OnlineEvent>>;
    void GetOnlineEvents(std::function<void(const EventList*, const OnlineEventsRequest&)> onComplete);

    // None after a failure.
    void GetLeaderboard(const std::string& eventId,
                        std::function<void(std::shared_ptr<LeaderboardsAdapter>)> onComplete);

    // What this device knows of the player's part in an event.
    const EventData* GetEventData(const std::string& eventId) const; // none yet
    template<class Edit> void Change(const std::string& eventId, Edit edit) {
        data.Change([&](ProtoModels::OnlineEventsData& all) { edit(FindOrMakeData(all, eventId)); });
    }

private:
    static EventData& FindOrMakeData(ProtoModels::OnlineEventsData& all, const std::string& eventId);

    Kept<ProtoModels::OnlineEventsData> data{"testFilename.bytes"}; // so for ever: players have it
};
