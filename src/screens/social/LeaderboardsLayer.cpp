/*
 * Shows the weekly leaderboards: tabs, the list of places, the player's own standing and the time
 * left. Answers pass through LeaderboardSet, whether handed to Open, fetched by Retry through Ask,
 * or made up by Test. It keeps the answer in cachedLead, settles the end time and the active tab,
 * and then redraws everything from them. A null answer is a state of its own, drawn as unavailable
 * with a retry button. While the list is built, Lines remembers the next place, so that places
 * left out appear as gaps; places count from 0 inside and from 1 on screen.
 */
#include "screens/social/LeaderboardsLayer.h"

#include "engine/core/GameClock.h"
#include "engine/core/Operations.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/ScrollView.h"
#include "foundation/core/KoruFormat.h"
#include "foundation/core/KoruSupportMenu.h"
#include "foundation/requests/CompetitionRequests.h"
#include "foundation/requests/KoruServerRequestsBackend.h"
#include "multiplayer/LocalPlayerMultiplayerProfileData.h"
#include "people/AvatarDisplay.h"
#include "profile/KoruPlayerSettings.h"
#include "screens/menus/MultiplayerProfileDialog.h"
#include "screens/social/LeaderboardEntry.h"
#include "social/Introduction.h"
#include "ui/navigation/BrisaDialog.h"
#include "ui/navigation/NavigationManager.h"
#include "ui/navigation/UITabButton.h"
#include "ui/tools/UITools.h"

DESCRIBED(LeaderboardsLayer)

// ---- What is shown ----

void LeaderboardsLayer::Open(std::shared_ptr<LeaderboardsAdapter> answer) {
    auto* screen = NavigationManager::instance()->GetObject<LeaderboardsLayer>();
    if (!screen) return;
    // Set before the push, so that OnEnabled finds an answer and leaves the server alone. A null
    // answer drops what an earlier visit left behind, and OnEnabled then asks anew.
    screen->cachedLead = answer;
    NavigationManager::instance()->Push(screen, true);
    if (answer) screen->LeaderboardSet(std::move(answer));
}

void LeaderboardsLayer::ListOperations(OperationList& list) {
    list.Add("Retry", &LeaderboardsLayer::Retry);
    list.Add("ShowInfo", &LeaderboardsLayer::ShowInfo);
    list.Add("ShowOwnProfile", &LeaderboardsLayer::ShowOwnProfile);
    list.Add("Test", &LeaderboardsLayer::Test);
    UILayer::ListOperations(list);
}

void LeaderboardsLayer::OnEnabled() {
    if (avatar) avatar->Show(LocalPlayerMultiplayerProfileData());
    if (!cachedLead) Retry(); // back from a profile it is still there
}

void LeaderboardsLayer::Retry() {
    if (dataProvider == DataProvider::Test) return Test();
    // Ask takes an answer only while cachedLead is empty, so the old one has to go first. This
    // also draws the unavailable state and returns to the first tab.
    LeaderboardSet(nullptr);
    if (!KoruSupportMenu::instance()->isNetworkConnected()) {
        BrisaDialog::instance()->ShowOk(L10N("no internet connection").ToTitle(),
                                        L10N("You need to be connected to Internet for leaderboards. "
                                             "Please check your internet connection and try again!"),
                                        L10N("ok").ToTitle(), [](bool) {
                                            // The dialog lies on top and goes first; the second
                                            // pop closes the screen beneath it.
                                            NavigationManager::instance()->Pop(false, true); // the dialog
                                            NavigationManager::instance()->Pop(false, true);
                                        });
        return;
    }
    // Must follow LeaderboardSet(nullptr), which writes its own texts into the same labels and
    // shows the retry button that ShowMessage hides here.
    Loc::ChangeText(leagueNameLabel, L10N("League Loading"));
    ShowMessage(L10N("Loading..."), false);
    if (dataProvider == DataProvider::Segmented)
        Ask<SegmentedLeaderboardsRequest, ProtoModels::CombinationLeads>();
    else
        Ask<LeaderboardsRequest, ProtoModels::Lead>();
}

// Sends the request for the player's level and country, and turns the answer into an adapter. The
// answer comes later, so the callback tests self and drops the answer if another has been set
// meanwhile: of two requests on their way, the first to bring a board wins. A failed one passes
// null on, which offers the retry.
template<class Request, class Answer> void LeaderboardsLayer::Ask() {
    const Introduction player = Introduction::OfPlayer();
    KoruServerRequestsBackend::instance()->ExecuteRequestWithPid(
        std::make_shared<Request>(KoruPlayerSettings::instance()->Level(), player.country),
        [self = Ref(this)](ServerRequest& done) {
            const auto answer = done.GetResponse<Answer>();
            if (self && !self->cachedLead)
                self->LeaderboardSet(answer ? std::make_shared<LeaderboardsAdapter>(*answer) : nullptr);
        });
}

void LeaderboardsLayer::Test() {
    LeaderboardSet(
        std::make_shared<LeaderboardsAdapter>(LeaderboardsAdapter::CreateTestSegmentedLeaderboard()));
}

void LeaderboardsLayer::LeaderboardSet(std::shared_ptr<LeaderboardsAdapter> answer) {
    cachedLead = std::move(answer);
    // Cleared first, so that a null answer leaves no end time: UpdateTimer reads cachedLead only
    // behind compEnd.
    compEnd.reset();
    if (cachedLead) compEnd = KoruServerRequestsBackend::GetDateTimeCompEnd(cachedLead->compEndTimestamp);
    // ShowLeaderboard uses activeTabId as an index without a check of its own, so it is put in
    // range before anything is drawn. With tab 2 active and a new answer of two boards it falls
    // back to 0; tab 1 would stay.
    if (!cachedLead || activeTabId >= cachedLead->leaderboards.size()) activeTabId = 0;
    ShowTabs();
    ShowLeaderboard();
    UpdateTimer();
}

void LeaderboardsLayer::ShowMessage(const L10NString& text, bool canRetry) {
    Loc::ChangeText(loadingText, text);
    // An empty text hides the label, which is how ShowLeaderboard takes away the loading message.
    UITools::SetActive(loadingText, !text.ToString().empty());
    UITools::SetActive(retryButton, canRetry);
}

// ---- Several leaderboards: their names stand on tabs in place of the title ----

void LeaderboardsLayer::ShowTabs() {
    tabs.ClearPool(false);
    const size_t count = cachedLead ? cachedLead->leaderboards.size() : 0;
    // A single board gets no tab. Its name stands in the title instead, which is also shown for no
    // board at all, so that it can say so.
    for (size_t i = 0; count > 1 && i < count; i++) {
        auto* tab = tabs.NextElement<UITabButton>();
        if (!tab) break;
        const auto* caption = tab->Owner().Find("Caption");
        if (caption)
            Loc::ChangeText(Ref<Label>(caption->Get<Label>()), L10N(cachedLead->leaderboards[i]->name()));
        tab->SetTabActive(i == activeTabId);
        // The button keeps only its index. The answer may have been replaced by the time it is
        // pressed, so OnTabButtonClick checks the index again.
        tab->onSelected = [this, i](auto&) { OnTabButtonClick(i); };
    }
    tabs.HideUnused();
    UITools::SetActive(leagueNameLabel, count < 2);
}

void LeaderboardsLayer::OnTabButtonClick(size_t newActiveTabId) {
    if (!cachedLead || newActiveTabId >= cachedLead->leaderboards.size()) return;
    activeTabId = newActiveTabId;
    // ShowTabs hands out the tabs in the order of the boards, so a position among the used objects
    // is also the index of a board.
    for (size_t i = 0; i < tabs.UsedObjects().size(); i++)
        tabs.UsedObjects()[i]->Get<UITabButton>()->SetTabActive(i == activeTabId);
    ShowLeaderboard();
}

// ---- The list ----

namespace {
// Given to lines that show no prize of their own.
const LeaderboardsAdapter::ClientPrize noPrize(nullptr);
}

// Writes the lines from the top down and keeps count of the places covered. After places 0 to 2
// next is 3; if place 10 follows, AddGap writes a line for 7 players, and the player's line then
// sets next to 11.
struct LeaderboardsLayer::Lines {
    UIElementPool& pool;
    std::string playerId;
    int next = 0; // the place that follows the last line
    Ref<SceneObject> playerItem;

    void AddGap(int upTo) {
        // Nothing is left out when the place follows directly or has been passed already.
        if (upTo <= next) return;
        if (auto* line = pool.NextElement<LeaderboardEntry>())
            line->InitGap(Loc::Format(Loc::StrPlural("{0} player", upTo - next, "{0} players"),
                                      KoruFormat::FormatScore(upTo - next)));
        next = upTo;
    }
    void AddPlayer(const std::shared_ptr<const LeaderboardEntry::Ranking>& ranking,
                   const LeaderboardsAdapter::ClientPrize& paid) {
        const int place = LeaderboardsAdapter::PlaceOf(*ranking);
        AddGap(place);
        // An empty id means that the own entry is unknown, and must not match an entry whose id is
        // empty too.
        const bool isPlayer = !playerId.empty() && ranking->playerId == playerId;
        auto* line = pool.NextElement<LeaderboardEntry>();
        // Without a line next stays at this place, so the following gap counts the player among
        // those left out.
        if (!line) return;
        line->InitEntry(ranking, isPlayer, paid);
        if (isPlayer) playerItem = &line->Owner();
        next = place + 1;
    }
};

void LeaderboardsLayer::AddPlaces(const LeaderboardsAdapter::SingleNonSegmentedLeaderboard& board,
                                  Lines& lines) {
    const auto prizes = board.prizes();
    for (const auto& ranking : board.leaderboard->rankings) {
        const auto place = static_cast<size_t>(ranking->leaderboardIndex);
        // Prizes stand beside the first three names, and only if the board has at least three:
        // index 2 gets prizes[2], index 3 gets none, and with two prizes nobody gets one. The cast
        // turns a negative index into a huge number, which fails the test as well.
        lines.AddPlayer(ranking, prizes.size() > 2 && place < 3 ? prizes[place] : noPrize);
    }
}

void LeaderboardsLayer::AddRanges(const LeaderboardsAdapter::SingleSegmentedLeaderboard& board,
                                  Lines& lines) {
    for (const auto& range : board.leaderboard->rankRange) {
        // The first player is read below, so an empty range has to be skipped. Its places fall
        // into the next gap.
        if (range->players.empty()) continue;
        // The prize of a single place stands beside the name.
        const bool isOnePlace = range->players.size() == 1 && range->players[0]->leaderboardIndex < 3;
        // isOnePlace goes by the players listed. A lone player at index 1 has the prize beside his
        // name, while a lone player at index 7 still gets a heading above him.
        if (range->prizes && !isOnePlace) {
            // The gap belongs above the heading. The AddGap inside AddPlayer then finds nothing
            // left to write for the first player, as the heading itself takes no place.
            lines.AddGap(LeaderboardsAdapter::PlaceOf(*range->players[0]));
            if (auto* line = leadItems.NextElement<LeaderboardEntry>()) line->InitRange(*range);
        }
        const LeaderboardsAdapter::ClientPrize each(range->prizes);
        for (const auto& ranking : range->players)
            lines.AddPlayer(ranking, isOnePlace ? each : noPrize);
    }
}

void LeaderboardsLayer::ShowLeaderboard() {
    using Segmented = LeaderboardsAdapter::SingleSegmentedLeaderboard;
    using NonSegmented = LeaderboardsAdapter::SingleNonSegmentedLeaderboard;
    // Null without an answer and also for an answer without boards. cachedLead owns the board, so
    // the pointer holds as long as the answer is not replaced.
    const auto* board = cachedLead && !cachedLead->leaderboards.empty()
                            ? cachedLead->leaderboards[activeTabId].get()
                            : nullptr;
    const auto own = board ? board->player() : nullptr;
    Lines lines{leadItems, own ? own->playerId.value_or("") : "", 0, {}};
    int total = 0;
    leadItems.ClearPool(false);
    // A cast of a null board gives null, so both branches are skipped, the list stays empty and
    // total stays 0.
    if (const auto* segmented = dynamic_cast<const Segmented*>(board)) {
        AddRanges(*segmented, lines);
        total = segmented->leaderboard->totalInLead;
    } else if (const auto* list = dynamic_cast<const NonSegmented*>(board)) {
        AddPlaces(*list, lines);
        total = list->leaderboard->totalInLead;
    }
    // Whoever comes after the last line is summed up: with 500 in all and place 99 shown last,
    // next is 100 and the line tells of 400 more. An empty list gets no such line, since its
    // message depends on no line being used.
    if (leadItems.usedCount() > 0 && total > lines.next)
        if (auto* line = leadItems.NextElement<LeaderboardEntry>())
            line->InitGap(Loc::Format("{0} more players", KoruFormat::FormatScore(total - lines.next)));
    leadItems.HideUnused();

    ShowOwnPlace(board, total);
    Loc::ChangeText(leagueNameLabel, board
                                         ? Loc::Format("{0:chart_name} league", L10N(board->name())).ToTitle()
                                         : L10N("league unavailable").ToTitle());
    // Without a board a retry may help. An empty list below is a real answer, so it comes without
    // the button.
    if (!board)
        return ShowMessage(L10N("The leaderboards can't be reached now. Play on, and look in again later."),
                           true);
    if (leadItems.usedCount() == 0)
        return ShowMessage(Loc::Format("{0}\n{1}", L10N("leaderboard empty").ToTitle(),
                                       L10N("Win a match for coins and you lead.")),
                           false);
    ShowMessage(Loc::StrNotLoc(""), false);
    // Scrolls to the player's own line, or to the first one if he is not listed. The list is known
    // to have a line here, because the empty case has returned above.
    view.MoveTo(lines.playerItem ? lines.playerItem : leadItems.UsedObjects().front());
}

void LeaderboardsLayer::ShowOwnPlace(const LeaderboardsAdapter::SingleLeaderboardAdapter* board, int total) {
    // Null counts as not ranked, so past the early return below the board is there.
    const bool isRanked = board && board->isPlayerRanked();
    UITools::SetActive(ranked, isRanked);
    UITools::SetActive(notRanked, !isRanked);
    UITools::SetActive(ofLabel, isRanked);
    Loc::ChangeText(ratingLabel,
                    Loc::Format("Rating {0}", KoruPlayerSettings::instance()->GetDisplayEloRating()));
    if (!isRanked) return Loc::ChangeText(placeLabel, L10N("not ranked").ToTitle());
    const auto player = board->player();
    const auto winnings = board->winnings();
    // Places count from 0, so place 0 is given out as number 1.
    Loc::ChangeText(placeLabel, Loc::Format("{0} place", Loc::GetOrdinalNumber(
                                                             LeaderboardsAdapter::PlaceOf(*player) + 1)));
    Loc::ChangeText(ofLabel, Loc::Format(Loc::StrPlural("of {0} player", total, "of {0} players"),
                                         KoruFormat::FormatScore(total)));
    UITools::ChangeText(coinsLabel, LeaderboardEntry::FormatScore(*player));
    const std::string amounts = winnings ? LeaderboardEntry::FormatPrize(*winnings) : "";
    UITools::ChangeText(prizeLabel, amounts.empty() ? "0" : amounts);
}

// ---- Around it ----

void LeaderboardsLayer::UpdateTimer() {
    // cachedLead is read only once compEnd is known to be set.
    UITools::SetActive(timerObject, compEnd && !cachedLead->leaderboards.empty());
    if (!compEnd) return;
    // Both times are local. The text changes over as soon as nothing is left, at exactly 0 too.
    const TimeSpan left{*compEnd - GameClock::Current().LocalNow()};
    Loc::ChangeText(timerLabel,
                    left.ticks <= 0
                        ? L10N("competition ended").ToSentence()
                        : Loc::Format("ends in: {0:time_period}",
                                      KoruFormat::FormatTimeSpanHuman(left, "h", "m", "s", false, " ", 10))
                              .ToSentence());
}

void LeaderboardsLayer::OnFrame(float seconds) {
    UILayer::OnFrame(seconds);
    UpdateTimer();
    view.Update(leadItems, leadView, seconds);
}

void LeaderboardsLayer::ShowInfo() {
    BrisaDialog::instance()->Tell(
        L10N("leaderboard info").ToTitle(),
        L10N("- Ranking is based on total weekly winnings\n- Rematch winnings do not count towards the total "
             "weekly "
             "winnings\n- Open the app at the end of the week to check if you won a prize!"));
}

void LeaderboardsLayer::ShowOwnProfile() { MultiplayerProfileDialog::Open(nullptr); }
