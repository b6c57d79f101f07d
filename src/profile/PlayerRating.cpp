/*
 * Keeps the player's rating, experience and rank. UpdateEloRating moves the rating by the gap
 * between the actual and the expected score; AddExperience moves the rank along the ladder of
 * GameAchievementsConfig and broadcasts the gain. A player with matches but no experience is first
 * paid for those matches by CheckShouldGiveExperience, which AddExperience and GetRankInt call
 * before they read the rank.
 */
#include "profile/KoruPlayerSettings.h"

#include "base/ExactMaths.h"
#include "base/Log.h"
#include "engine/text/Format.h"
#include "foundation/core/KoruDebug.h"
#include "profile/GameAchievementsConfig.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr float unratedRating = 1200, lowestRating = 300, usualK = 30;

// A count of games pays by steps: each up to `until` what the step says.
struct Step {
    int64_t until, each;
};
template<size_t n> int64_t Owed(const Step (&steps)[n], int64_t games) {
    int64_t sum = 0, from = 0;
    for (const Step& step : steps) {
        // `until` is a running total, not the length of a step. For 12 wins the first 5 pay 10
        // each and the next 7 pay 15, together 155; later steps would come out negative and are
        // held at 0.
        sum += std::max<int64_t>(0, std::min(games, step.until) - from) * step.each;
        from = step.until;
    }
    return sum;
}

} // namespace

float KoruPlayerSettings::GetEloRating() {
    return model.Complete([](PlayerModel& player) {
        // 0 stands for a player without a rating, who starts at 1200 instead of being lifted to
        // the lowest rating, 300.
        if (player.eloRating == 0) player.eloRating = unratedRating;
        return player.eloRating = std::max(lowestRating, player.eloRating);
    });
}

int KoruPlayerSettings::GetDisplayEloRating(float eloRating) {
    return static_cast<int>(std::floor(eloRating));
}

int KoruPlayerSettings::GetLobbyEloRating() {
    return MultiplayerMatchesPlayed() < 4 ? GetDisplayEloRating() / 10 : GetDisplayEloRating();
}

void KoruPlayerSettings::UpdateEloRating(float score, float opponentEloRating) {
    if (!std::isfinite(opponentEloRating)) return; // comes from his device and must not cost us ours
    const float rating = GetEloRating();
    float k = usualK;
    if (const KFactorRange* range = KFactorRange::Choose(kFactorRanges, rating, MultiplayerMatchesPlayed())) {
        k = range->k;
        Log::Info(Text::Format("KFactor {0}", k));
    }
    // Equal ratings expect 0.5, so with k = 32 a score of 1 adds 16. Against an opponent 400
    // points higher about 0.09 is expected, and the same score adds about 29.
    const float expected = 1 / (1 + Exact::Pow(10, (opponentEloRating - rating) / 400));
    const float changed = rating + k * (score - expected);
    model.Change([&](PlayerModel& player) { player.eloRating = std::max(lowestRating, changed); });
    KoruDebug::DebugLog(Text::Format("SCORE {0} opponentELO {1} prevElo {2} newElo {3}", score,
                                     opponentEloRating, rating, changed));
}

bool KoruPlayerSettings::ShouldGiveExperience(int64_t rankExperience, double rankLevelDouble,
                                              int totalGamesPlayed) {
    // One match is enough to be owed at least 1, so the payment makes the experience nonzero and
    // isn't repeated.
    return rankExperience == 0 && totalGamesPlayed > 0 && rankLevelDouble == 0;
}

bool KoruPlayerSettings::shouldGiveExperience() const {
    return ShouldGiveExperience(model->rankExperienceLong, model->rankLevelDouble,
                                MultiplayerMatchesPlayed());
}

int64_t KoruPlayerSettings::GetExperienceToGive(int multiplayerWins, int multiplayerLoses) {
    static constexpr Step wins[] = {{5, 10}, {15, 15}, {25, 20}, {50, 25}, {150, 30}, {INT32_MAX, 35}};
    static constexpr Step losses[] = {{15, 1}, {25, 2}, {50, 3}, {150, 4}, {INT32_MAX, 5}};
    const int64_t owed = Owed(wins, multiplayerWins) + Owed(losses, multiplayerLoses);
    Log::Info("GIVING EXPERINENCE " + std::to_string(owed));
    return owed;
}

void KoruPlayerSettings::CheckShouldGiveExperience(bool save) {
    if (!shouldGiveExperience()) return;
    const auto give = [](PlayerModel& player) {
        player.rankExperienceLong = GetExperienceToGive(player.multiplayerWins, player.multiplayerLoses);
        player.rankLevelDouble = GameAchievementsConfig::instance()->GetNewRankLevel(
            player.rankLevelDouble, player.rankExperienceLong);
    };
    save ? model.Change(give) : model.Complete(give);
}

void KoruPlayerSettings::AddExperience(int exp) {
    // Comes first for two reasons: the earlier values noted below then include the back pay, and
    // once exp is added the experience is no longer 0, so the back pay would be lost.
    CheckShouldGiveExperience(true);
    RankChangedMessage message;
    message.prevRank = model->rankLevelDouble;
    message.prevExperinence = model->rankExperienceLong;
    model.Change([&](PlayerModel& player) {
        player.rankExperience += exp;
        player.rankExperienceLong += exp;
        player.rankLevelDouble =
            GameAchievementsConfig::instance()->GetNewRankLevel(player.rankLevelDouble, exp);
    });
    // The change above is made in any case, but only a real gain is announced.
    if (exp <= 0) return;
    message.currentRank = model->rankLevelDouble;
    message.experienceAdded = exp;
    message.currentExperience = model->rankExperienceLong;
    KoruNotificationCenter::instance()->BroadcastEvent(message);
}

int KoruPlayerSettings::GetRankInt() {
    CheckShouldGiveExperience(false);
    return static_cast<int>(std::floor(model->rankLevelDouble));
}
