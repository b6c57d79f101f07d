/*
 * Carries the prizes of a finished competition from the backend to the player. On start it
 * subscribes to later finishes, then handles prizes that are already waiting, or made-up ones in
 * test mode, or else asks the backend. These ways meet in DisplayWinnings, which applies the
 * winnings before anything is shown and ends by asking for prizes again.
 */
#include "backend/competitions/WinningsCaller.h"

#include "backend/competitions/KoruPrizesBackend.h"
#include "foundation/requests/KoruServerConstants.h"
#include "social/Introduction.h"
#include "social/LeaderboardPrizeEvent.h"

#include <algorithm>

DESCRIBED(WinningsCaller)

void WinningsCaller::OnStarted() {
    if (KoruServerConstants::instance()->Address().empty()) return;
    KoruPrizesBackend& prizes = *KoruPrizesBackend::instance();
    prizes.onCompFinished.Add(this, &WinningsCaller::DisplayWinnings);
    // Returning here skips the question below, because DisplayWinnings ends with the same one.
    if (const auto winnings = prizes.GetPrizesIfCompFinished()) return DisplayWinnings(*winnings);
    if (test) return DisplayWinnings(LeaderboardsAdapter::CreateTestSegmentedLeaderboard());
    const Introduction player = Introduction::OfPlayer();
    prizes.CheckPrizes(player.rating, player.country);
}

void WinningsCaller::DisplayWinnings(const LeaderboardsAdapter& winnings) {
    KoruPrizesBackend::instance()->ApplyWinnings(winnings);
    const bool isRanked = std::ranges::any_of(
        winnings.leaderboards, [](const auto& leaderboard) { return leaderboard->isPlayerRanked(); });
    if (isRanked) {
        for (const auto& leaderboard : winnings.leaderboards)
            if (const auto prize = leaderboard->winnings())
                KoruNotificationCenter::instance()->BroadcastEvent(LeaderboardPrizeEvent(*prize));
        // The callback may run long after this call, so it owns a copy of the winnings and the
        // flag as it stood now.
        Show(winnings,
             [=, shown = displayLeaderboard, all = std::make_shared<LeaderboardsAdapter>(winnings)] {
                 if (shown) ShowLeaderboard(all);
             });
    }
    const Introduction player = Introduction::OfPlayer();
    KoruPrizesBackend::instance()->CheckPrizes(player.rating, player.country);
}
