/*
 * Sorts the feats for display and turns experience into a place on the ladder of ranks, where 2.5
 * is halfway through rank 2.
 */
#include "profile/GameAchievementsConfig.h"

#include <algorithm>
#include <cmath>
#include <functional>

DESCRIBED(GameAchievementsConfig)

void GameAchievementsConfig::UpdateData() {
    // Stable, so feats of equal priority keep their listed order.
    std::ranges::stable_sort(achievements, std::greater{}, &GameAchievementBase::priority);
}

const GameAchievementsConfig::ProfileRankLevel* GameAchievementsConfig::GetProfileRankLevel(int lvl) const {
    if (profileRankLevels.empty()) return nullptr;
    const int last = static_cast<int>(profileRankLevels.size()) - 1;
    return &profileRankLevels[static_cast<size_t>(std::clamp(lvl, 0, last))];
}

int64_t GameAchievementsConfig::ExperienceToPass(int lvl) const {
    int64_t sum = 0;
    for (int i = 0; i <= lvl && i < std::ssize(profileRankLevels); i++)
        sum += profileRankLevels[static_cast<size_t>(i)].experience;
    return sum;
}

double GameAchievementsConfig::GetNewRankLevel(double rankLevel, int64_t expToAdd) const {
    if (!(rankLevel > 0)) rankLevel = 0; // a record from elsewhere may hold anything, even no number
    // An empty ladder gives -1, so the loop never indexes it.
    const auto last = static_cast<double>(profileRankLevels.size()) - 1;
    while (expToAdd > 0 && rankLevel < last) {
        const double rank = std::floor(rankLevel);
        const int experience = profileRankLevels[static_cast<size_t>(rank)].experience;
        // From 1.25 in a rank of 100, 75 are needed: adding 60 gives 1.85, adding 100 reaches 2
        // with 25 left over. A rank of 0 experience needs 0, so the division below is not reached.
        const auto need = static_cast<int64_t>(std::floor((rank + 1 - rankLevel) * experience));
        if (expToAdd < need) return rankLevel + static_cast<double>(expToAdd) / experience;
        expToAdd -= need;
        rankLevel = rank + 1;
    }
    return rankLevel;
}
