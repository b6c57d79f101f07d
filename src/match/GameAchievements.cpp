#include "match/GameAchievements.h"

#include "multiplayer/MultiplayerGameComplete.h"
#include "multiplayer/RoomInfo.h"
#include "play/PoolMatch.h"
#include "profile/GameAchievementsConfig.h"
#include "rules/snooker/SnookerTableGameType.h"
#include "social/LeaderboardPrizeEvent.h"
#include "table/PoolBall.h"

#include <algorithm>
#include <functional>
#include <numeric>

DESCRIBED(GameAchievements)

namespace {

using Kind = GameAchievementBase::Kind;

// The table is empty, and the other has not made a point.
bool IsDomination(const PoolMatch& match, const SnookerTableGameType& frame) {
    const bool isCleared = std::ranges::none_of(match.balls, [&](const auto& ball) {
        return ball && ball.Get() != match.cueBall.Get() && ball->inGame &&
               ball->myType != PoolBallType::DontTouchType;
    });
    return isCleared && frame.GetScoreForPlayer(1) < 1;
}

bool IsPerfectBreak(const PoolMatch& match, const SnookerScore& score, bool needsAllBalls) {
    const PlayerBreak* last = score.lastBreak();
    if (!last || last->isFoul) return false;
    const auto judged = last->IsPerfectBreak(match.allBallTypes());
    return judged.isPerfect && (judged.isComlete || !needsAllBalls);
}

int SnookersEscaped(const SnookerScore& score) {
    return std::accumulate(
        score.playerBreaks.begin(), score.playerBreaks.end(), 0,
        [](int sum, const PlayerBreak& visit) { return sum + visit.numberOfSnookersEscaped(); });
}

bool IsExcluded(const GameAchievementBase& feat, const MultiplayerGameComplete& played) {
    return played.roomInfo && std::ranges::count(feat.excludedRooms, EnumText(played.roomInfo->room)) > 0;
}

} // namespace

void GameAchievements::OnCreated() {
    events.AssignListener<MultiplayerGameComplete>(this, &GameAchievements::OnMatchPlayed);
    events.AssignListener<LeaderboardPrizeEvent>(this, &GameAchievements::OnPrize);
    KoruNotificationCenter::instance()->AddEventDispatcher(events);
}

void GameAchievements::OnMatchPlayed(const MultiplayerGameComplete& played) {
    const auto* frame = dynamic_cast<const SnookerTableGameType*>(played.gameType);
    for (const GameAchievementBase& achievement : GameAchievementsConfig::instance()->achievements) {
        if (achievement.kind == Kind::WinStreak) {
            if (played.isWon)
                achievement.AddSteps(1);
            else
                achievement.StartAgain();
        }
        if (!frame || IsExcluded(achievement, played)) continue; // all others are feats of snooker
        const SnookerScore& own = frame->GetScores()[0];
        if (achievement.kind == Kind::SnookerEscape) achievement.AddSteps(SnookersEscaped(own));
        if (!played.isWon) continue;
        if (achievement.kind == Kind::Domination && IsDomination(*frame->match, *frame))
            achievement.Complete();
        if (achievement.kind == Kind::PerfectBreak &&
            IsPerfectBreak(*frame->match, own, achievement.allBallsNeedToBePotted))
            achievement.Complete();
    }
}

void GameAchievements::OnPrize(const LeaderboardPrizeEvent& event) {
    const std::string prize = event.prize.name();
    for (const GameAchievementBase& achievement : GameAchievementsConfig::instance()->achievements)
        if (achievement.kind == Kind::LeaguePlace && !prize.empty() &&
            (achievement.leaderboardPrizeName == prize ||
             std::ranges::count(achievement.betterPrizeNames, prize) > 0))
            achievement.Complete();
}
