// Online events and players' challenges, as a server sends them. Run `build/bin/test_backend` beside it and
// give its address in POOL_SERVER; without one the pictures show how that looks.

#include "backend/Backend.h"
#include "backend/events/OnlineEvent.h"
#include "engine/data/SceneTemplate.h"
#include "match/recording/RecMatch.h"
#include "pictures/MatchMoment.h"
#include "pictures/Pictures.h"
#include "play/stages/WinScreenParams.h"
#include "screens/online/DifficultyRatingDialog.h"
#include "screens/online/OnlineEventScreen.h"
#include "screens/online/OnlineEventsListScreen.h"
#include "screens/online/OnlineEventsProfileDialog.h"
#include "screens/online/ServerChallengeScreen.h"
#include "screens/online/ServerStagesScreen.h"

namespace {

void LoadOnline() {
    ConnectBackend();
    Scenes::Load("Main");
}

const RegisteredPicture onlineEvents("events", [](Scene&) {
    LoadOnline();
    OnlineEventsListScreen::Open();
});
const RegisteredPicture oneEvent("event", [](Scene&) {
    LoadOnline();
    OnlineEvents::instance()->GetOnlineEvents([](const auto* list, const auto&) {
        for (const auto& each : list ? *list : OnlineEvents::EventList())
            if (each->isActive()) return OnlineEventScreen::Open(each);
    });
});
const RegisteredPicture eventResult("event-result", [](Scene&) {
    ConnectBackend();
    ShowMatch(0, [](PoolMatch&) {
        OnlineEvents::instance()->GetOnlineEvents([](const auto* list, const auto&) {
            const auto event = list ? (*list)[1] : nullptr; // the one that runs
            if (!event) return;
            auto result = std::make_shared<WinScreenParams>();
            result->stageInterface = result->onlineEvent = event;
            result->score = {5, 38};
            result->stars = 3;
            const KoruMatchRec::RecMatch recording;
            event->report = std::make_shared<EventScoreReport>(event, result->score, &recording);
            event->report->Send();
            StageResults::Show(StageResults::Screen::PoolWinScreenOnline, result);
        });
    });
});
const RegisteredPicture eventProfile("event-profile", [](Scene&) {
    LoadOnline();
    OnlineEventsProfileDialog::ShowLocalPlayer();
});
const RegisteredPicture playerStages("player-stages", [](Scene&) {
    LoadOnline();
    ServerStagesScreen::Open();
});
const RegisteredPicture playerStage("player-stage", [](Scene&) {
    LoadOnline();
    ServerChallengeScreen::OpenScreen("1", "");
});
const RegisteredPicture stageRating("rate-stage", [](Scene&) {
    LoadOnline();
    DifficultyRatingDialog::Show({});
});

} // namespace
