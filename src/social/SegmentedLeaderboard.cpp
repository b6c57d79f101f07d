/*
 * Works out where each range of a segmented leaderboard begins and ends, and from that how far up
 * the stages the player stands or would stand with more coins. MakeDescriptors runs once, in the
 * constructor, and gives either boundaries that are all known or nothing; both getPlayerRankState
 * methods rest on them. Places grow downwards from 0, so the top of a range has the smaller index.
 * Ranges are listed from the best, stages are counted from the lowest, and
 * convertFromListIndex2StageLevel turns one into the other.
 */
#include "base/MathEx.h"
#include "base/Vector.h"
#include "engine/text/Numbers.h"
#include "social/LeaderboardsAdapter.h"

#include <algorithm>
#include <cmath>

using Segmented = LeaderboardsAdapter::SingleSegmentedLeaderboard;

namespace {

constexpr float nearlyWhole = 0.999f; // the best of a range does not stand in the next one

Segmented::RangeBoundary BoundaryAt(const LeaderboardsAdapter::Ranking& player) {
    constexpr int64_t most = 1'000'000'000'000'000;
    // Scores come as text. One that can't be read counts as 0 and marks the boundary as unknown;
    // the clamp keeps differences of two scores well inside int64_t.
    const auto score = Text::ToInt64(player.score.value_or(""));
    return {std::clamp(score.value_or(0), -most, most), LeaderboardsAdapter::PlaceOf(player),
            score.has_value()};
}

// The score of the first place, when the best that is known stands below it: up along the range's own slope.
Segmented::RangeBoundary FirstPlace(const Segmented::RangeBoundary& top,
                                    const Segmented::RangeBoundary& bottom) {
    Segmented::RangeBoundary first{top.score, 0, top.isKnown && (top.index == 0 || bottom.isKnown)};
    // With 800 at place 2 and 400 at place 10, the slope is 50 a place, so place 0 gets 900. A
    // single known player gives no slope and would divide by zero, so his score is kept.
    if (top.index != 0 && top.index != bottom.index) {
        const float rise = static_cast<float>(top.index) * static_cast<float>(top.score - bottom.score) /
                           static_cast<float>(bottom.index - top.index);
        first.score += std::llrint(rise);
    }
    return first;
}

} // namespace

// MakeDescriptors reads leaderboard, so that member must stay declared before descriptors.
Segmented::SingleSegmentedLeaderboard(std::shared_ptr<const Record> record)
    : leaderboard(std::move(record)), descriptors(MakeDescriptors()) {}

bool Segmented::isEmpty() const {
    return std::ranges::all_of(leaderboard->rankRange,
                               [](const auto& range) { return range->players.empty(); });
}

int Segmented::GetRankRangeIndexForPlayer(const std::string& playerId) const {
    const auto& ranges = leaderboard->rankRange;
    for (size_t i = 0; i < ranges.size(); i++)
        for (const auto& player : ranges[i]->players)
            if (player->playerId == playerId) return static_cast<int>(i);
    return -1;
}

std::optional<std::vector<Segmented::RankRangeDescriptor>> Segmented::MakeDescriptors() const {
    const auto& ranges = leaderboard->rankRange;
    if (!ranges.IsPresent()) return {};
    const int count = static_cast<int>(ranges.size());
    const int own = player() ? GetRankRangeIndexForPlayer(player()->playerId.value_or("")) : -1;
    // Without an own range this lies beyond every index, so each range takes its last player as
    // bottom. Otherwise ranges above his take their bottom from their last player, ranges below
    // take their top from their first, and his own is left for the neighbours to fill.
    const int playersRange = own < 0 ? count + 1 : own;

    std::vector<RankRangeDescriptor> list;
    for (int i = 0; i < count; i++) {
        const auto& players = ranges[static_cast<size_t>(i)]->players;
        // Ranges without players are left out, so a position in the list may differ from
        // rankRangeIndex; stages must be worked out from the latter.
        if (players.empty()) continue;
        RankRangeDescriptor& range = list.emplace_back();
        range.rankRangeIndex = i;
        const RangeBoundary top = BoundaryAt(*players[0]), bottom = BoundaryAt(*players.back());
        if (i == 0) range.topBoundary = FirstPlace(top, bottom);
        if (i < playersRange) range.bottomBoundary = bottom;
        if (i > playersRange) range.topBoundary = top;
        // The last range reaches down to score 0, whoever is listed in it.
        if (i == count - 1) range.bottomBoundary = {0, leaderboard->totalInLead, true};
    }
    // Ranges that are not known to an end reach to their neighbours.
    for (size_t i = 0; i < list.size(); i++) {
        RangeBoundary &top = list[i].topBoundary, &bottom = list[i].bottomBoundary;
        // A next range that starts at place 50 puts this bottom at 49, with the same score. The
        // step below does the reverse for a missing top.
        if (!bottom.isKnown && i + 1 < list.size() && list[i + 1].topBoundary.isKnown) {
            bottom = list[i + 1].topBoundary;
            bottom.index--;
        }
        if (!top.isKnown && i > 0 && list[i - 1].bottomBoundary.isKnown) {
            top = list[i - 1].bottomBoundary;
            top.index++;
        }
    }
    // One unknown end discards the whole list. With no players at all the list is present but
    // empty, which getPlayerRankStateByScore checks for.
    const bool isWhole = std::ranges::all_of(list, [](const RankRangeDescriptor& range) {
        return range.topBoundary.isKnown && range.bottomBoundary.isKnown;
    });
    return isWhole ? std::optional(std::move(list)) : std::nullopt;
}

float Segmented::RankRangeDescriptor::InverseLerpIndexPreferTop(float index) const {
    const float top = static_cast<float>(topBoundary.index);
    // From place 10 to 20, place 20 gives 0, 15 gives 0.5 and 10 gives 1. The comparison also
    // covers a range of one place, which has no width to divide by.
    return index <= top ? 1 : ::InverseLerp(static_cast<float>(bottomBoundary.index), top, index);
}

float Segmented::RankRangeDescriptor::InverseLerpScorePreferTop(int64_t score) const {
    return score >= topBoundary.score ? 1
                                      : MathEx::InverseLerp(bottomBoundary.score, topBoundary.score, score);
}

int Segmented::RankRangeDescriptor::LerpIndex(float t) const {
    // Rounds towards the better place: a quarter of the way from 20 up to 10 is 17.5, which
    // becomes 17.
    return static_cast<int>(
        std::floor(Lerp(static_cast<float>(bottomBoundary.index), static_cast<float>(topBoundary.index), t)));
}

bool Segmented::isCurrentPlayerRanked() const {
    return isPlayerRanked() && !player()->playerId.value_or("").empty();
}

int Segmented::getCurrentPlayerRankIndex() const {
    return player() && !player()->playerId.value_or("").empty() ? PlaceOf(*player()) : -1;
}

LeaderboardsAdapter::PlayerRankState Segmented::StateIn(const RankRangeDescriptor& range, float fraction,
                                                        int place) const {
    const int level = convertFromListIndex2StageLevel(range.rankRangeIndex);
    // In the best of three ranges the level is 2, and a fraction of 1 gives 2.999, so stageLevel
    // still says 2.
    return {static_cast<float>(level) + Lerp(0.0f, nearlyWhole, fraction), true, place};
}

LeaderboardsAdapter::PlayerRankState Segmented::getPlayerRankStateByIndex() const {
    const int place = getCurrentPlayerRankIndex();
    if (isCurrentPlayerRanked() && descriptors)
        for (const RankRangeDescriptor& range : *descriptors)
            if (range.Holds(place))
                return StateIn(range, range.InverseLerpIndexPreferTop(static_cast<float>(place)), place);
    // Also reached when his place falls in none of the ranges; the place shown is then the total.
    return {-1, false, leaderboard->totalInLead};
}

std::optional<LeaderboardsAdapter::PlayerRankState>
Segmented::getPlayerRankStateByScore(int64_t additionalCoins) const {
    if (!descriptors || descriptors->empty()) return {};
    // An unranked player starts from score 0.
    const RangeBoundary now = isCurrentPlayerRanked() ? BoundaryAt(*player()) : RangeBoundary();
    const int64_t total = now.score + additionalCoins;
    const int place = getCurrentPlayerRankIndex();
    const auto own = std::ranges::find_if(
        *descriptors, [&](const RankRangeDescriptor& range) { return place >= 0 && range.Holds(place); });
    // Ranges run from the best down, so the first whose bottom he reaches is the highest he can
    // claim.
    const auto next = std::ranges::find_if(
        *descriptors, [&](const RankRangeDescriptor& range) { return range.bottomBoundary.score <= total; });
    if (next == descriptors->end()) return PlayerRankState{-1, false, leaderboard->totalInLead};
    // When he stands in no range, own is the end and differs from next, which was checked above.
    // So own is read below only when it is a real range.
    if (next != own) {
        const float fraction = next->InverseLerpScorePreferTop(total);
        return StateIn(*next, fraction, next->LerpIndex(fraction));
    }
    // Within his own range he rises from where he is.
    const int64_t from = std::max(now.score, own->bottomBoundary.score);
    const float t =
        place == own->topBoundary.index ? 1 : MathEx::InverseLerp(from, own->topBoundary.score, total);
    // From place 20 with 100 points, in a range topped by place 10 with 200, a total of 150 gives
    // t = 0.5 and place 15. If the range ends at place 30, that is 0.75 of the stage.
    const float reached = Lerp(static_cast<float>(place), static_cast<float>(own->topBoundary.index), t);
    return StateIn(*own, own->InverseLerpIndexPreferTop(reached), static_cast<int>(std::floor(reached)));
}

int Segmented::convertFromListIndex2StageLevel(int listIndex) const {
    const int count = static_cast<int>(leaderboard->rankRange.size());
    // Of five ranges, the first in the list is stage 4 and the last is stage 0.
    return leaderboard->rankRange.IsPresent() ? count - 1 - listIndex : 0;
}

std::string Segmented::getStageName(int stageIndex) const {
    const int count = static_cast<int>(leaderboard->rankRange.size());
    // Takes in the -1 that stageLevel gives for a player without a rank.
    if (stageIndex < 0 || stageIndex >= count) return "Not Ranked";
    return leaderboard->rankRange[static_cast<size_t>(count - 1 - stageIndex)]->name.value_or("");
}
