#include "people/LeaderboardPositionDisplay.h"

#include "foundation/core/KoruFormat.h"
#include "foundation/localisation/L10NString.h"
#include "social/LeaderboardsAdapter.h"
#include "ui/tools/UITools.h"

DESCRIBED(LeaderboardPositionDisplay)

L10NString LeaderboardPositionDisplay::NameOf(
    const LeaderboardPositionInfoManager::PlayerPosition::LeadPosition& place) {
    const std::string prize = place.prize ? place.prize->name.value_or("") : "";
    return prize.empty()
               ? Loc::Format("{0} place", Loc::GetOrdinalNumber(LeaderboardsAdapter::PlaceOf(place) + 1))
               : L10N(prize);
}

void LeaderboardPositionDisplay::Hide() {
    StopRoutines();
    before = nullptr;
    pid.clear();
    UITools::SetActive(content, false);
}

void LeaderboardPositionDisplay::ShowBeforeMatch(const std::string& player) {
    Hide();
    pid = player;
    const auto places = *LeaderboardPositionInfoManager::instance;
    if (!places) return;
    before = places->TryGetPlayerFromCachedList(pid);
    changesBefore = places->timesCleared();
    Show(before);
}

void LeaderboardPositionDisplay::FollowMatch() {
    if (!pid.empty()) Start(DoFollowMatch());
}

// What was known is forgotten when the match has counted.
Routine LeaderboardPositionDisplay::DoFollowMatch() {
    const auto places = *LeaderboardPositionInfoManager::instance;
    while (places && places->timesCleared() == changesBefore)
        co_await NextFrame{};
    if (!places) co_return;
    places->GetPlayerPostion(pid, [self = Ref(this), asked = pid](const Position& now) {
        if (self && now && self->pid == asked) self->Show(now);
    });
}

// Whoever was there without a place comes from the last one.
void LeaderboardPositionDisplay::Show(const Position& position) {
    const bool isRanked = position && !position->leadPositions.empty();
    UITools::SetActive(content, isRanked);
    if (!isRanked) return;
    const auto& now = *position->leadPositions[0];
    Loc::ChangeText(myLabel, NameOf(now));
    const int64_t from = !before                         ? now.leaderboardIndex
                         : before->leadPositions.empty() ? int64_t{now.totalInLead} - 1
                                                         : before->leadPositions[0]->leaderboardIndex;
    const int64_t gained = from - now.leaderboardIndex;
    UITools::SetActive(leadPosChangeObject, gained > 0);
    UITools::ChangeText(leadPosChangeLabel, "+" + KoruFormat::FormatScore(gained));
}
