/*
 * Shows lists of players' challenges, by tab, time range and page, or those of one player alone.
 * Every change of list goes through OpenTab, which sets the group and page, drops the running
 * request and then either asks the server or fills the list from the challenges already known. A
 * non-empty overridePlayerId switches the whole screen to one player: tabs and time ranges
 * disappear and the request ignores the group's filters. Only the answer to the current
 * activeRequest may fill the list, so clearing or replacing that pointer is how a request is given
 * up.
 */
#include "screens/online/ServerStagesScreen.h"

#include "backend/challenges/ServerChallenge.h"
#include "engine/core/Operations.h"
#include "engine/widgets/ScrollView.h"
#include "foundation/requests/KoruRequestLimitter.h"
#include "foundation/requests/KoruServerConstants.h"
#include "foundation/requests/KoruServerRequestsBackend.h"
#include "foundation/switches/KoruTest.h"
#include "multiplayer/ForeignText.h"
#include "screens/editor/MyStagesScreen.h"
#include "screens/online/ServerStageButton.h"
#include "table/MenuSceneController.h"
#include "ui/navigation/NavigationManager.h"
#include "ui/navigation/UITabButton.h"
#include "ui/tools/UITools.h"

#include <algorithm>

DESCRIBED(ServerStagesScreen)
DESCRIBED(ServerStagesEntry)

namespace {

constexpr int stagesOnPage = 15, levelsOnPage = 30;

L10NString NameOf(ServerStagesScreen::TimeRange range) {
    // The enum's value is the index, so the names must stay in the order of TimeRange.
    static constexpr const char* names[] = {"daily", "weekly", "monthly", "all time"};
    return L10N(names[static_cast<size_t>(range)]).ToTitle();
}

void SetCaption(const UITabButton& tab, const L10NString& text) {
    if (const auto* caption = tab.Owner().Find("Caption"))
        Loc::ChangeText(Ref<Label>(caption->Get<Label>()), text);
}

} // namespace

void ServerStagesEntry::ListOperations(OperationList& list) {
    list.Add("OpenStages", &ServerStagesEntry::OpenStages);
}

// The way in hides itself when there is no server address or the feature is switched off.
void ServerStagesEntry::OnEnabled() {
    if (KoruServerConstants::instance()->Address().empty() || !KoruTest::isUserChallengesEnabled())
        Owner().SetActive(false);
}

// ---- Ways in ----

void ServerStagesScreen::Open(bool createTab) {
    if (createTab) return MyStagesScreen::Open();
    ShowForPlayer("", "");
}

void ServerStagesScreen::ShowTab(const std::string& tabName) {
    auto* screen = NavigationManager::instance()->GetObject<ServerStagesScreen>();
    if (!screen) return;
    // Part of a tab's name is enough, and the first group that contains it wins. If none does, the
    // group that was active stays.
    const auto found = std::ranges::find_if(screen->stagesGroups, [&](const auto& group) {
        return group.tabName.find(tabName) != std::string::npos;
    });
    if (found != screen->stagesGroups.end()) {
        screen->activeGroup = static_cast<size_t>(found - screen->stagesGroups.begin());
        found->page = 0;
    }
    Open();
}

// An empty id stands for the challenges of all players. isAnew makes OnEnabled load the list again
// rather than keep the cards of the former one.
void ServerStagesScreen::ShowForPlayer(const std::string& playerId, const std::string& playerName) {
    auto* screen = NavigationManager::instance()->GetObject<ServerStagesScreen>();
    if (!screen) return;
    screen->overridePlayerId = playerId;
    screen->overridePlayerName = playerName;
    screen->pageOfPlayer = 0;
    screen->isAnew = true;
    // The screen is already open here, so its list is renewed directly instead of by navigation.
    if (NavigationManager::instance()->TopLayer() == &screen->Owner()) return screen->OnEnabled();
    NavigationManager::instance()->GoToOrPush(&screen->Owner());
}

void ServerStagesScreen::ListOperations(OperationList& list) {
    list.Add("Retry", &ServerStagesScreen::Retry);
    list.Add("OnPrevPressed", &ServerStagesScreen::OnPrevPressed);
    list.Add("OnNextPressed", &ServerStagesScreen::OnNextPressed);
    list.Add("GoBack", &ServerStagesScreen::GoBack);
}

void ServerStagesScreen::GoBack() {
    // Leaving one player's list takes two steps: the first goes back to everybody's list, and only
    // the next one closes the screen.
    if (overridePlayerId.empty()) return NavigationManager::instance()->Pop();
    overridePlayerId.clear(); // back from one player's stages to those of all
    isAnew = true;
    OnEnabled();
}

void ServerStagesScreen::OnEnabled() {
    for (auto& group : stagesGroups)
        if (!isInitialized) group.activeTimeRange = group.defaultTimeRange;
    isInitialized = true;
    // Holds for as long as the screen is shown; OnDisabled sets another limit.
    KoruRequestLimitter::instance()->requestLimit = 3;
    MenuSceneController::ShowEmptyTable();
    const bool isPlayedTab =
        overridePlayerId.empty() && Active().tabScreenType == TabScreenType::PlayedChallenges;
    ShowTabs();
    // The exchange stands first so that the flag is cleared even when another condition would have
    // been enough. The played tab is always rebuilt, since playing a stage changes its content and
    // order.
    if (std::exchange(isAnew, false) || isPlayedTab || buttonPool.usedCount() == 0)
        return OpenTab(activeGroup, Page());
    // Who comes back from a stage finds the list where he left it.
    for (const auto& card : buttonPool.UsedObjects())
        card->Get<ServerStageButton>()->Refresh();
}

void ServerStagesScreen::OnDisabled() {
    activeRequest = nullptr; // nobody waits for it
    if (auto* limitter = KoruRequestLimitter::instance()) limitter->requestLimit = 4;
}

// ---- Tabs ----

void ServerStagesScreen::ShowTabs() {
    const bool isOfOne = !overridePlayerId.empty();
    UITools::SetActive(titleLabel, isOfOne);
    Loc::ChangeText(titleLabel, Loc::Format("by {0}", ForeignText(overridePlayerName, 32)));
    tabPool.ClearPool(false);
    // Tabs are made in the order of the groups, which lets OpenTab mark the active one by
    // comparing its index with activeGroup.
    for (size_t i = 0; !isOfOne && i < stagesGroups.size(); i++) {
        auto* tab = tabPool.NextElement<UITabButton>();
        if (!tab) break;
        SetCaption(*tab, L10N(stagesGroups[i].tabName).ToTitle());
        tab->SetTabActive(i == activeGroup);
        tab->onSelected = [this, i](UITabButton&) { OpenTab(i, 0); };
    }
    tabPool.HideUnused();
}

void ServerStagesScreen::ShowTimeRanges() {
    timeRangePool.ClearPool(false);
    for (const TimeRange range : overridePlayerId.empty() ? Active().timeRanges : std::vector<TimeRange>()) {
        auto* tab = timeRangePool.NextElement<UITabButton>();
        if (!tab) break;
        SetCaption(*tab, NameOf(range));
        tab->SetTabActive(range == Active().activeTimeRange);
        tab->onSelected = [this, range](UITabButton&) {
            Active().activeTimeRange = range;
            OpenTab(activeGroup, 0);
        };
    }
    timeRangePool.HideUnused();
}

void ServerStagesScreen::OpenTab(size_t group, int page) {
    // The player's own rooms have a screen of their own. Leaving before activeGroup is changed
    // means that coming back finds the former tab still selected.
    if (overridePlayerId.empty() && stagesGroups[group].tabScreenType == TabScreenType::UserRooms)
        return MyStagesScreen::Open();
    activeGroup = group;
    Page() = page;
    for (size_t i = 0; i < tabPool.UsedObjects().size(); i++)
        tabPool.UsedObjects()[i]->Get<UITabButton>()->SetTabActive(i == activeGroup);
    ShowTimeRanges();
    // Needed above all for the played list, which makes no request: without this a late answer
    // would replace its cards.
    activeRequest = nullptr;
    if (overridePlayerId.empty() && Active().tabScreenType == TabScreenType::PlayedChallenges)
        return InitPlayedList();
    RequestStages();
}

// On the first page this stays at 0 and loads it again, which is why InitList labels the button
// "refresh" there.
void ServerStagesScreen::OnPrevPressed() { OpenTab(activeGroup, std::max(0, Page() - 1)); }
void ServerStagesScreen::OnNextPressed() { OpenTab(activeGroup, Page() + 1); }
void ServerStagesScreen::Retry() { OpenTab(activeGroup, 0); }

// ---- The list ----

void ServerStagesScreen::ShowOnly(const Ref<SceneObject>& part) {
    for (const auto& each : {loading, emptyList, error})
        UITools::SetActive(each, part && each == part);
    // A null part hides all three notices and keeps the cards. With a part given, the cards and
    // page buttons go too, so that a notice never stands over an old list.
    if (!part) return;
    buttonPool.ClearPool(true);
    UITools::SetActive(previousPage, false);
    UITools::SetActive(nextPage, false);
}

void ServerStagesScreen::RequestStages() {
    using SearchType = GetUserChallenges::SearchType;
    ShowOnly(loading);
    // A new object for each request, because its address is what tells a current answer from an
    // outdated one.
    activeRequest = std::make_shared<GetUserChallenges>();
    activeRequest->searchType = overridePlayerId.empty() ? Active().searchType : SearchType::LevelsForPlayer;
    activeRequest->overridePlayerId = overridePlayerId;
    activeRequest->orderBy = Active().orderBy;
    // Depends on the search type set above, so it has to come after it.
    activeRequest->limit = activeRequest->searchType == SearchType::Search ? stagesOnPage : levelsOnPage;
    activeRequest->filterTimeRange = overridePlayerId.empty() ? Active().activeTimeRange : TimeRange::AllTime;
    activeRequest->pageNumber = Page();
    KoruServerRequestsBackend::instance()->ExecuteRequestWithPid(
        activeRequest, [self = Ref(this)](ServerRequest& done) {
            if (self && self->activeRequest.get() == &done) // else another list is wanted by now
                self->InitList(self->activeRequest->response().get());
        });
}

void ServerStagesScreen::InitList(const ProtoModels::UserChallengeList* answer) {
    // No answer counts as a failure and shows the error; an answer with no challenges goes on and
    // ends in the notice for an empty list.
    if (!answer) return ShowOnly(error);
    buttonPool.ClearPool(false);
    const std::string own = KoruServerRequestsBackend::instance()->cachedPlayerId();
    const auto limit = static_cast<size_t>(activeRequest->limit);
    for (size_t i = 0; i < std::min(limit, answer->challenges.size()); i++) {
        const auto& challenge = answer->challenges[i];
        // Challenges with another status get no card but still count towards the page: 30 answers
        // with 2 skipped show 28 cards, and the next page is still offered.
        if (challenge->status != 0) continue;
        // The known backend gets the new copy before the card is filled, because the card reads
        // the player's runs and likes from there.
        if (const auto known = ServerChallenges::instance()->GetBackendForChallenge(*challenge))
            known->OnNewVersionFromServer(challenge, own);
        if (auto* card = buttonPool.NextElement<ServerStageButton>())
            card->Init(challenge, Get<ServerChallengesScreenshotsManager>());
    }
    EndList();
    const int page = Page();
    UITools::SetActive(previousPage, true);
    Loc::ChangeText(previousLabel, L10N(page < 1 ? "refresh" : "prev page").ToTitle());
    // A full page suggests that more follow. If the total is an exact multiple of the limit, the
    // last "load more" leads to an empty page.
    UITools::SetActive(nextPage, answer->challenges.size() >= limit);
    // Pages count from 0, so on the first one the button offers page 2.
    Loc::ChangeText(nextLabel, Loc::Format("load more (page {0})", page + 2).ToTitle());
}

// The latest first.
void ServerStagesScreen::InitPlayedList() {
    std::vector<std::shared_ptr<ServerChallenge>> played;
    std::ranges::copy_if(ServerChallenges::instance()->All(), std::back_inserter(played),
                         [](const auto& challenge) {
                             return challenge->isActive() && challenge->Data().stats &&
                                    challenge->Data().stats->timesPlayed >= 1;
                         });
    std::ranges::stable_sort(played, std::greater(),
                             [](const auto& challenge) { return challenge->Data().lastPlayedTimestamp; });
    buttonPool.ClearPool(false);
    for (const auto& challenge : played)
        if (auto* card = buttonPool.NextElement<ServerStageButton>())
            card->Init(challenge->Data().serverChallenge, Get<ServerChallengesScreenshotsManager>());
    EndList();
    UITools::SetActive(previousPage, false);
    UITools::SetActive(nextPage, false);
}

void ServerStagesScreen::EndList() {
    buttonPool.HideUnused();
    // Must come before the next line, as it also hides the empty notice that may then be shown.
    ShowOnly(nullptr);
    UITools::SetActive(emptyList, buttonPool.usedCount() == 0);
    // The list is scrolled by its first card, so there has to be one.
    if (buttonPool.usedCount() > 0)
        Start(UITools::DoAlignToLeftOnScroll(buttonPool.UsedObjects().front()->Get<Widget>(), scrollView, 24,
                                             4));
}
