/*
 * Shows the online events as a row of pages and holds the component that leads there from a
 * button. OnEnabled loads the list through Retry when the screen was opened from elsewhere or has
 * no pages; otherwise it keeps the pages and asks for new places. Answers and pictures arrive
 * later, so the callbacks hold a Ref and test it before they touch the item or screen. An item
 * refreshes its state every frame, because countdowns run and events begin and end while one
 * looks, but its places change when an answer comes. Opening an event and playing it directly both
 * pass MayOpen first.
 */
#include "screens/online/OnlineEventsListScreen.h"

#include "backend/events/OnlineEvent.h"
#include "engine/core/GameClock.h"
#include "engine/widgets/Label.h"
#include "foundation/core/KoruFormat.h"
#include "foundation/requests/KoruServerConstants.h"
#include "foundation/switches/KoruTest.h"
#include "multiplayer/ForeignText.h"
#include "play/stages/PoolChallenges.h"
#include "profile/KoruPlayerSettings.h"
#include "screens/online/OnlineEventScreen.h"
#include "screens/online/OnlineEventsProfileDialog.h"
#include "screens/online/PageRow.h"
#include "screens/online/ServerStagesScreen.h"
#include "screens/social/LeaderboardEntry.h"
#include "screens/social/SocialLogin.h"
#include "table/MenuSceneController.h"
#include "ui/navigation/BrisaDialog.h"
#include "ui/navigation/NavigationManager.h"
#include "ui/navigation/UpdateDialog.h"
#include "ui/tools/UITools.h"
#include "ui/widgets/UITexture.h"

#include <algorithm>

DESCRIBED(OnlineEventPlace)
DESCRIBED(OnlineEventsListItem)
DESCRIBED(OnlineEventsListScreen)
DESCRIBED(OnlineEventsEntry)

namespace {

std::string TimeUntil(Ticks time) {
    // A moment already past counts as zero, so a row drawn just after the start, before the
    // event's state has changed, shows no negative time.
    const TimeSpan left{std::max<Ticks>(0, time - GameClock::Current().LocalNow())};
    return KoruFormat::FormatTimeSpanHuman(left, "h", "m", "s", false, " ", 2);
}

} // namespace

// ---- One event ----

void OnlineEventsListItem::ListOperations(OperationList& list) {
    list.Add("OnClick", &OnlineEventsListItem::OnClick);
    list.Add("PlayEvent", &OnlineEventsListItem::Play);
}

// Can be called again with another event when the list is reloaded, so whatever the last one left
// is hidden, replaced or emptied here. Two pictures are asked for, one of the table and perhaps
// one the event brings along.
void OnlineEventsListItem::Init(std::shared_ptr<OnlineEvent> event,
                                ServerChallengesScreenshotsManager* pictures) {
    myEvent = std::move(event);
    Loc::ChangeText(title, myEvent->GetL10NStageName());
    Loc::ChangeText(subtitle, myEvent->L10NTagline());
    UITools::SetActive(mainImage, false);
    if (pictures && myEvent->GetChallenge())
        picture = pictures->AddRequest(myEvent->GetChallenge(), myEvent->ArenaIndex(),
                                       [self = Ref(this)](std::shared_ptr<Texture> taken) {
                                           if (self) self->ShowPicture(std::move(taken));
                                       });
    // Its makers may have sent something better to look at, in the shape of this place.
    const std::string url = ForeignPictureUrl(myEvent->model->imageUrl.value_or(""));
    const auto& downloads = *ImageDownloads::current;
    // Without an address or a downloader this becomes null, which also lets go of a download begun
    // for the event shown here before.
    ownPicture = url.empty() || !downloads
                     ? nullptr
                     : downloads->Begin(url, ImageDownloads::EncodingType::Bytes,
                                        [self = Ref(this)](std::shared_ptr<Texture> sent) {
                                            // A failed download arrives as null and changes
                                            // nothing, so the table's picture stays. When the
                                            // image did come, it takes precedence, and the item
                                            // gives up its request for the table.
                                            if (!self || !sent) return;
                                            self->picture = nullptr;
                                            self->ShowPicture(std::move(sent));
                                        });
    ShowState();
    // Empties the rows of the former event at once. AskPlaces does not do that itself, so that a
    // mere refresh keeps the old places in view.
    ShowPlaces(nullptr);
    AskPlaces();
}

// Events that have not started are not asked about. The answer counts if the item still shows the
// event it was asked for: after a reload the same item may hold another one, whose places these
// are not.
void OnlineEventsListItem::AskPlaces() {
    if (!myEvent || !myEvent->isStarted()) return;
    myEvent->GetLeaderboards([self = Ref(this), asked = myEvent](auto boards) {
        if (self && self->myEvent == asked && boards) self->ShowPlaces(boards.get());
    });
}

void OnlineEventsListItem::ShowPicture(std::shared_ptr<Texture> shown) {
    if (mainImage) mainImage->SetMainTexture(std::move(shown));
    UITools::SetActive(mainImage, true);
}

// Runs every frame, and before Init there is no event to tell about. Because the buttons are set
// here too, they change by themselves when the event starts or ends.
void OnlineEventsListItem::ShowState() {
    if (!myEvent) return;
    const bool isActive = myEvent->isActive();
    UITools::SetActive(playButton, myEvent->IsOpen() && myEvent->CanBePlayed());
    UITools::SetActive(resultsButton, myEvent->isEnded());
    OnlineEventScreen::ShowEnergy(*myEvent, energyLabel, energy);
    // Ended is tested first and active second. Whatever is neither counts as coming and shows the
    // time to its start.
    Loc::ChangeText(timeLabel,
                    myEvent->isEnded() ? L10N("ended").ToTitle()
                    : isActive ? Loc::Format("ends in {0}", TimeUntil(myEvent->endTime())).ToSentence()
                               : Loc::Format("starts in {0}", TimeUntil(myEvent->startTime())).ToSentence());
    UITools::ChangeStyle(Ref<Widget>(timeLabel.Get()), isActive ? "Text.Accent" : "Text.Second");

    const OnlineEvent::Score best = myEvent->GetScore();
    const std::string rank = myEvent->GetRank();
    // The first case that fits wins, so the order matters: not started, ended, ranked, scored, and
    // last the invitation. A player who has both a rank and a score sees the rank.
    if (!myEvent->isStarted())
        Loc::ChangeText(bottomLabel, L10N("starts soon!").ToTitle());
    else if (myEvent->isEnded())
        Loc::ChangeText(bottomLabel, L10N("Check out the [FFFF00]results[-]!"));
    else if (!rank.empty())
        Loc::ChangeText(bottomLabel, Loc::Format("Your score ranking - [FF7FFF]{0}", L10N(rank)));
    else if (best.score > 0)
        Loc::ChangeText(bottomLabel,
                        Loc::Format("Your best score: [ffff00]{0}pts {1}[-]", best.score,
                                    KoruFormat::FormatTimeSpan(TimeSpan::FromSeconds(best.score2))));
    else
        Loc::ChangeText(bottomLabel, L10N("- play now! -").ToTitle());
}

// The first three ranges; the player's own stands in for the last of them when he is further down.
void OnlineEventsListItem::ShowPlaces(const LeaderboardsAdapter* boards) {
    // Fills up to three rows from the first segmented leaderboard. Null stands for no answer yet:
    // the total is then 0, the player count is hidden and no row is left.
    placePool.ClearPool(false);
    const auto* board = boards ? boards->firstSegmentedLeaderboard() : nullptr;
    const int total = board ? board->leaderboard->totalInLead : 0;
    UITools::SetActive(players, total > 0);
    Loc::ChangeText(playersLabel, Loc::Format(Loc::StrPlural("{0} player", total, "{0} players"),
                                              KoruFormat::FormatScore(total)));
    if (!board) return placePool.HideUnused();
    const std::string own = board->player() ? board->player()->playerId.value_or("") : "";
    // An empty id means that the player is not on this board. It must match nobody, not even an
    // entry whose id is empty too.
    const auto isOwn = [&](const auto& ranking) { return !own.empty() && ranking->playerId == own; };
    std::vector<const ProtoModels::Lead::SegmentedLeaderboard::RankRange*> shown;
    for (const auto& range : board->leaderboard->rankRange) {
        // Ranges without players are passed over. The code below relies on that when it reads the
        // first player of a range.
        if (range->players.empty()) continue;
        if (shown.size() < 3)
            shown.push_back(range.get());
        else if (std::ranges::any_of(range->players, isOwn))
            shown.back() = range.get();
    }
    for (const auto* range : shown) {
        auto* place = placePool.NextElement<OnlineEventPlace>();
        if (!place) break;
        const LeaderboardsAdapter::ClientPrize prize(range->prizes);
        const auto mine = std::ranges::find_if(range->players, isOwn);
        Loc::ChangeText(place->rangeLabel, L10N(range->name.value_or("")));
        UITools::ChangeStyle(Ref<Widget>(place->rangeLabel.Get()),
                             range == shown.front() ? "Text.Accent" : "Text");
        // A literal label shows brackets as they are. Names need that, or a player could colour
        // the row through his name, while the text for the own place carries a colour mark that
        // must work.
        if (place->leaderLabel)
            place->leaderLabel->isLiteral = mine == range->players.end(); // players wrote it
        // PlaceOf counts from 0, so the leader's 0 becomes 1 before it is turned into an ordinal.
        if (mine != range->players.end())
            Loc::ChangeText(place->leaderLabel,
                            Loc::Format("your place: [F7F0E3]{0}[-]",
                                        Loc::GetOrdinalNumber(LeaderboardsAdapter::PlaceOf(**mine) + 1)));
        else {
            std::string names = LeaderboardEntry::NameOf(*range->players[0], false);
            // A range led by others names its first two players, or one if there is no second.
            if (range->players.size() > 1)
                names += ", " + LeaderboardEntry::NameOf(*range->players[1], false);
            UITools::ChangeText(place->leaderLabel, names);
        }
        UITools::ChangeText(place->prizeLabel, prize.coins > 0 ? KoruFormat::FormatScore(prize.coins) : "");
        UITools::SetActive(place->coin, prize.coins > 0);
    }
    placePool.HideUnused();
}

// Asks in this order for the login, the version and the start, and the first that fails shows its
// dialog and ends the matter, so two dialogs do not pile up.
bool OnlineEventsListItem::MayOpen() const {
    if (needFacebookToPlay && !KoruPlayerSettings::instance()->Model().hasLoggedIntoFacebook) {
        BrisaDialog::instance()->ShowYesNo(L10N("You have to be logged in to facebook to play this event"),
                                           L10N("This is a pro event and we don't allow anonymous entries."),
                                           L10N("login to facebook").ToTitle(), L10N("cancel").ToTitle(),
                                           [](bool isYes) {
                                               // The question is closed for either answer, and
                                               // before the login begins, so that Pop takes away
                                               // this dialog and not something the login has
                                               // opened.
                                               NavigationManager::instance()->Pop();
                                               if (isYes) SocialLogin::StartLoginWithNotice();
                                           });
        return false;
    }
    if (myEvent->NeedsUpdate()) {
        OfferUpdate(L10N("You can not play this event"),
                    L10N("You need to upgrate the game to play this event"), L10N("upgrade").ToTitle(),
                    L10N("later").ToTitle());
        return false;
    }
    // Ended events pass as well, because their results can still be looked at. IsOpen lets in
    // those that can be entered although they do not count as started.
    if (myEvent->isStarted() || myEvent->IsOpen()) return true;
    BrisaDialog::instance()->Tell(L10N("still not started!").ToSentence(),
                                  myEvent->GetL10NStageName() + " " +
                                      Loc::Format("starts in {0} !", TimeUntil(myEvent->startTime())));
    return false;
}

void OnlineEventsListItem::OnClick() {
    if (myEvent && MayOpen()) OnlineEventScreen::Open(myEvent);
}

// Skips the event's own page. An ended event gets past MayOpen, but the static Play then returns
// without a match.
void OnlineEventsListItem::Play() {
    if (myEvent && MayOpen()) OnlineEventScreen::Play(*myEvent);
}

// ---- All of them ----

void OnlineEventsEntry::OnEnabled() {
    if (KoruServerConstants::instance()->Address().empty()) Owner().SetActive(false);
}

void OnlineEventsListScreen::Open() {
    // The mark is set before the screen opens, because OnEnabled reads and clears it.
    if (auto* screen = NavigationManager::instance()->GetObject<OnlineEventsListScreen>())
        screen->isAnew = true;
    NavigationManager::Open<OnlineEventsListScreen>();
}

void OnlineEventsListScreen::ListOperations(OperationList& list) {
    list.Add("Retry", &OnlineEventsListScreen::Retry);
    UILayer::ListOperations(list);
    list.Add("ShowProfile", &OnlineEventsListScreen::ShowProfile);
    list.Add("ShowCommunityStages", &OnlineEventsListScreen::ShowCommunityStages);
}

void OnlineEventsListScreen::ShowProfile() { OnlineEventsProfileDialog::ShowLocalPlayer(); }
void OnlineEventsListScreen::ShowCommunityStages() { ServerStagesScreen::Open(); }

void OnlineEventsListScreen::OnEnabled() {
    MenuSceneController::ShowEmptyTable();
    UITools::SetActive(communityStagesButton, KoruTest::isUserChallengesEnabled());
    // The exchange stands first so that the mark is cleared whatever the other conditions say;
    // otherwise a later return from an event would reload the list. No used pages means that the
    // last load failed or brought nothing, so it is tried again.
    if (std::exchange(isAnew, false) || !events || events->pages.usedCount() == 0) return Retry();
    // Who comes back from an event finds the list as he left it, with his new place.
    for (const auto& page : events->pages.UsedObjects())
        page->Get<OnlineEventsListItem>()->AskPlaces();
}

void OnlineEventsListScreen::Retry() {
    UITools::SetActive(loading, true);
    UITools::SetActive(error, false);
    UITools::SetActive(noEvents, false);
    // Puts the plain title back, since OnEventsLoaded changes it when something is live and
    // otherwise leaves it alone.
    Loc::ChangeText(titleLabel, L10N("online events").ToUpper());
    OnlineEvents::instance()->GetOnlineEvents([self = Ref(this)](const auto* list, const auto&) {
        if (!self || !self->IsActive()) return;
        UITools::SetActive(self->loading, false);
        // Null means failure and an empty list means that there are no events, so one of the two
        // notices appears at most. Either way an empty list goes on to OnEventsLoaded, which
        // removes the old pages and so makes the next OnEnabled load again.
        UITools::SetActive(self->error, !list);
        UITools::SetActive(self->noEvents, list && list->empty());
        self->OnEventsLoaded(list ? *list : OnlineEvents::EventList());
    });
}

// Those that have ended come first. In the middle stands the first that has not, or the latest of all.
void OnlineEventsListScreen::OnEventsLoaded(const std::vector<std::shared_ptr<OnlineEvent>>& list) {
    if (!events) return;
    events->Clear();
    for (const auto& event : list)
        if (auto* item = events->NextPage<OnlineEventsListItem>())
            item->Init(event, Get<ServerChallengesScreenshotsManager>());
    // Relies on the ended events coming first. For ended, ended, running, coming the index is 2.
    // If all have ended, the search stops at the end and the index equals the number of events, so
    // Show must cope with one past the last page.
    const auto first = std::ranges::find_if(list, [](const auto& event) { return !event->isEnded(); });
    events->Show(static_cast<int>(first - list.begin()));
    const auto live = std::ranges::count_if(list, [](const auto& event) { return event->isActive(); });
    if (live == 0) return;
    std::string title = Loc::Format("online events ({0} live now!)", live).ToUpper().ToString();
    // Breaks the title before the bracket, so that "ONLINE EVENTS" and "(2 LIVE NOW!)" stand on
    // two lines. A translation without a space and bracket stays on one.
    if (const size_t second = title.find(" ("); second != title.npos) title[second] = '\n';
    UITools::ChangeText(titleLabel, title);
}
