#include "screens/online/OnlineEventsListScreen.h"

#include "backend/events/OnlineEvent.h"
#include "engine/core/GameClock.h"
#include "engine/widgets/Label.h"
#include "foundation/core/KoruFormat.h"
#include "foundation/requests/KoruServerConstants.h"
#include "play/PoolStarter.h"
#include "play/StageEnergy.h"
#include "screens/match/PoolGameScreen.h"
#include "table/MenuSceneController.h"
#include "ui/navigation/NavigationManager.h"
#include "ui/tools/UITools.h"

#include <algorithm>

DESCRIBED(OnlineEventPlace)
DESCRIBED(OnlineEventsListItem)
DESCRIBED(OnlineEventsListScreen)
DESCRIBED(OnlineEventsEntry)

namespace {

std::string TimeUntil(Ticks time) {
    const TimeSpan left{std::max<Ticks>(0, time - GameClock::Current().LocalNow())};
    return KoruFormat::FormatTimeSpanHuman(left, "h", "m", "s", false, " ", 2);
}

using SendState = EventScoreReport::State;

} // namespace

// ---- One event ----

void OnlineEventsListItem::ListOperations(OperationList& list) {
    list.Add("OnClick", &OnlineEventsListItem::OnClick);
    list.Add("Retry", &OnlineEventsListItem::Retry);
}

void OnlineEventsListItem::Init(std::shared_ptr<OnlineEvent> event) {
    myEvent = std::move(event);
    Loc::ChangeText(title, myEvent->GetL10NStageName());
    Loc::ChangeText(subtitle, myEvent->L10NTagline());
    UITools::ChangeText(energyLabel, std::to_string(std::max(1, myEvent->GetEnergyCost())));
    ShowState();
    ShowPlaces(nullptr);
    if (!myEvent->isStarted()) return;
    myEvent->GetLeaderboards([self = Ref(this), asked = myEvent](auto boards) {
        if (self && self->myEvent == asked) self->ShowPlaces(boards.get());
    });
}

void OnlineEventsListItem::ShowState() {
    if (!myEvent) return;
    const bool isActive = myEvent->isActive();
    const EventScoreReport* report = myEvent->report.get();
    UITools::SetActive(playButton, isActive && myEvent->CanBePlayed());
    UITools::SetActive(retryButton, report && (report->state == SendState::SendingFailed ||
                                               report->state == SendState::UploadFailed));
    UITools::SetAlpha(mainWidget, isActive ? 1.0f : 0.7f);
    Loc::ChangeText(timeLabel,
                    myEvent->isEnded() ? L10N("ended").ToTitle()
                    : isActive ? Loc::Format("ends in {0}", TimeUntil(myEvent->endTime())).ToSentence()
                               : Loc::Format("starts in {0}", TimeUntil(myEvent->startTime())).ToSentence());

    const OnlineEvent::Score best = myEvent->GetScore();
    const std::string rank = myEvent->GetRank();
    if (report && report->state != SendState::NotSent && !report->message.ToString().empty())
        Loc::ChangeText(bottomLabel, report->message);
    else if (!rank.empty())
        Loc::ChangeText(bottomLabel, Loc::Format("Your score ranking - [FF7FFF]{0}", L10N(rank)));
    else if (best.score > 0)
        Loc::ChangeText(bottomLabel,
                        Loc::Format("Your best score: [ffff00]{0}pts {1}[-]", best.score,
                                    KoruFormat::FormatTimeSpan(TimeSpan::FromSeconds(best.score2))));
    else
        Loc::ChangeText(bottomLabel, isActive ? L10N("- play now! -").ToTitle() : Loc::Empty());
}

void OnlineEventsListItem::ShowPlaces(const LeaderboardsAdapter* boards) {
    placePool.ClearPool(false);
    if (const auto* board = boards ? boards->firstSegmentedLeaderboard() : nullptr)
        for (const auto& range : board->leaderboard->rankRange) {
            if (range->players.empty() || placePool.usedCount() == 3) continue;
            auto* place = placePool.NextElement<OnlineEventPlace>();
            if (!place) break;
            const auto& best = *range->players[0];
            const LeaderboardsAdapter::ClientPrize prize(range->prizes);
            Loc::ChangeText(place->rangeLabel, L10N(range->name.value_or("")));
            if (place->leaderLabel) place->leaderLabel->isLiteral = true; // players wrote it
            UITools::ChangeText(place->leaderLabel, best.name.value_or("") + ", " + best.score.value_or(""));
            UITools::ChangeText(place->prizeLabel, prize.coins > 0 ? std::to_string(prize.coins) : "");
        }
    placePool.HideUnused();
    UITools::SetActive(places, placePool.usedCount() > 0);
}

void OnlineEventsListItem::Retry() {
    if (myEvent && myEvent->report) myEvent->report->Retry();
}

void OnlineEventsListItem::OnClick() {
    if (!myEvent || !myEvent->isActive() || !myEvent->CanBePlayed()) return;
    StageEnergy* energy = *StageEnergy::keeper;
    if (energy && !energy->HasEnoughFor(*myEvent)) return energy->ShowDialog(*myEvent);
    if (auto* match = NavigationManager::instance()->GetObject<PoolGameScreen>())
        match->Show(myEvent->GetPoolGameParams());
}

// ---- All of them ----

void OnlineEventsEntry::OnEnabled() {
    if (KoruServerConstants::instance()->Address().empty()) Owner().SetActive(false);
}

void OnlineEventsListScreen::Open() {
    auto* screen = NavigationManager::instance()->GetObject<OnlineEventsListScreen>();
    if (!screen) return;
    screen->events.clear();
    NavigationManager::instance()->Push(screen, true);
}

void OnlineEventsListScreen::ListOperations(OperationList& list) {
    list.Add("Retry", &OnlineEventsListScreen::Retry);
    list.Add("GoBack", &OnlineEventsListScreen::GoBack);
}

void OnlineEventsListScreen::GoBack() { NavigationManager::instance()->Pop(); }

void OnlineEventsListScreen::OnEnabled() {
    if (auto* menu = MenuSceneController::instance()) {
        menu->starter->DestroyCreatedObjects();
        menu->ShowPerspectiveCamera(MenuCameraPosition::StageMenu, true);
    }
    events.empty() ? Retry() : ShowEvents(); // back from a match its result is still on the way
}

void OnlineEventsListScreen::Retry() {
    UITools::SetActive(loading, true);
    UITools::SetActive(error, false);
    listElementPool.ClearPool(true);
    OnlineEvents::instance()->GetOnlineEvents([self = Ref(this)](const auto* list, const auto&) {
        if (!self || !self->IsActive()) return;
        UITools::SetActive(self->loading, false);
        UITools::SetActive(self->error, !list || list->empty());
        if (!list) return;
        self->events = *list;
        self->ShowEvents();
    });
}

// The last that has ended, what runs, and what comes: as many as there is room for.
void OnlineEventsListScreen::ShowEvents() {
    const auto first = std::ranges::find_if(events, [](const auto& event) { return !event->isEnded(); });
    listElementPool.ClearPool(false);
    for (auto event = first == events.begin() ? first : first - 1; event != events.end(); ++event) {
        if (listElementPool.usedCount() == 3) break;
        if (auto* item = listElementPool.NextElement<OnlineEventsListItem>()) item->Init(*event);
    }
    listElementPool.HideUnused();
}
