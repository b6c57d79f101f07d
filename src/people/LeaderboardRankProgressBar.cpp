#include "people/LeaderboardRankProgressBar.h"

#include "foundation/core/RealTime.h"
#include "social/LeaderboardPositionInfoManager.h"
#include "ui/tools/UITools.h"

#include <algorithm>
#include <cmath>

DESCRIBED(LeaderboardRankProgressBar)

namespace {

float ProgressIn(const LeaderboardsAdapter& boards) {
    return boards.firstSegmentedLeaderboard()->getPlayerRankStateByIndex().progress;
}

} // namespace

void LeaderboardRankProgressBar::Hide() {
    StopRoutines();
    before = nullptr;
    UITools::SetActive(content, false);
}

void LeaderboardRankProgressBar::ShowBeforeMatch() {
    const auto places = *LeaderboardPositionInfoManager::instance;
    const auto known = places ? places->KnownLeaderboards() : nullptr;
    Show(known ? std::make_shared<LeaderboardsAdapter>(*known) : nullptr);
}

void LeaderboardRankProgressBar::Show(Boards boards) {
    Hide();
    if (!boards || !boards->firstSegmentedLeaderboard()) return;
    before = std::move(boards);
    ShowProgress(*before, ProgressIn(*before));
    UITools::SetActive(content, true);
}

void LeaderboardRankProgressBar::FollowMatch() {
    if (before) Start(DoFollowMatch());
}

// What was known is forgotten when the match has counted. A match that doesn't count leaves the bar as it is.
Routine LeaderboardRankProgressBar::DoFollowMatch() {
    const auto places = *LeaderboardPositionInfoManager::instance;
    while (places && places->KnownLeaderboards())
        co_await NextFrame{};
    if (!places) co_return;
    places->FetchLeaderBoardSegmentedData([self = Ref(this), from = before](Boards now) {
        if (self && self->before == from) self->runProgressBar(std::move(now));
    });
}

void LeaderboardRankProgressBar::runProgressBar(Boards now) {
    if (before && now && now->firstSegmentedLeaderboard()) Start(DoAnimate(std::move(now)));
}

// Through every stage on the way, from its start to its end.
Routine LeaderboardRankProgressBar::DoAnimate(Boards now) {
    const float from = std::max(0.0f, ProgressIn(*before)), to = ProgressIn(*now);
    for (float time = 0; time < ProgressBarAnimationTime && from != to; co_await NextFrame{}) {
        time += RealTime::deltaTime();
        ShowProgress(*now, Lerp(from, to, Clamp01(time / ProgressBarAnimationTime)));
    }
    ShowProgress(*now, to);
}

void LeaderboardRankProgressBar::ShowProgress(const LeaderboardsAdapter& boards, float progress) {
    const float stage = std::floor(progress);
    UITools::SetFill(progressBar, progress - stage);
    Loc::ChangeText(progressLabel,
                    L10N(boards.firstSegmentedLeaderboard()->getStageName(static_cast<int>(stage))));
}
