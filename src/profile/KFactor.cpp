/*
 * Picks the range that applies to a player: the fitting one of highest priority, else the first
 * marked as default, else the first in the list. The result points into the caller's vector, so it
 * must not outlive that vector's elements.
 */
#include "profile/KFactor.h"

#include <algorithm>

bool KFactorRange::Fits(float rating, int matchesPlayed) const {
    return rating >= minRating && rating <= maxRating &&
           (!useMultiplayerMatchesRange ||
            (matchesPlayed >= minMatchesPlayed && matchesPlayed <= maxMatchesPlayed));
}

const KFactorRange* KFactorRange::Choose(const std::vector<KFactorRange>& ranges, float rating,
                                         int matchesPlayed) {
    const KFactorRange* best = nullptr;
    for (const KFactorRange& range : ranges)
        if (range.Fits(rating, matchesPlayed) && (!best || range.priority > best->priority)) best = &range;
    if (best || ranges.empty()) return best;
    const auto standard = std::ranges::find(ranges, true, &KFactorRange::isDefault);
    return standard == ranges.end() ? &ranges.front() : &*standard;
}
