#include "backend/challenges/ServerChallenge.h"
#include "career/GoalRewards.h"
#include "career/StageParams.h"
#include "engine/core/GameClock.h"
#include "foundation/analytics/Analytics.h"
#include "foundation/core/ConfigBase.h"
#include "match/recording/RecMatch.h"
#include "play/PoolGameType.h"
#include "play/PoolMatch.h"
#include "play/PoolStarter.h"
#include "play/stages/PoolChallenges.h"
#include "play/stages/WinScreenParams.h"
#include "records/FindOrMake.h"
#include "social/FriendProfilesManager.h"

#include <algorithm>

// A match of a player's challenge, from its parameters to the result.

using ChallengeEvent = Analytics::ServerChallengeEvent;

std::shared_ptr<PoolGameParams> ServerChallenge::GetPoolGameParameters() {
    if (!currentChallenge) return nullptr;
    const auto params = StageParams::ForStage(shared_from_this(), *this);
    params->matchRecorder = std::make_shared<KoruMatchRec::RecMatch>();
    params->recordMatch = true;
    params->isChangingCuesEnabled = ConfigBase::instance()->canChangeCuesMidGame;
    return params;
}

void ServerChallenge::PoolMatchStart(PoolMatch& match) {
    Change([](StageData& data) {
        data.lastPlayedTimestamp = GameClock::Current().LocalNow();
        FindOrMake(data.stats).timesPlayed++;
    });
    if (!stageData->isDownloadIncrementSent) SendDownloadIncrementRequest();
    ChallengeEvent(ChallengeEvent::EventType::Start, this, &match).Send();
}

ServerChallenge::MatchContinueOption ServerChallenge::PoolMatchEnd(const PoolMatchEndParameters& end) {
    PoolMatch& match = *end.match;
    const ChallengeScore score = match.gameType->GetChallengeScore();
    const bool isHighscore =
        end.isWon && ChallengeScore{stageData->points, stageData->secondsPlayed}.IsLEqual(score);
    Change([&](StageData& data) {
        auto& stats = FindOrMake(data.stats);
        stats.totalCashSpent += match.gameType->cashSpent();
        if (!isHighscore) return;
        data.points = score.points;
        data.secondsPlayed = score.secondsPlayed;
        stats.timesPlayedSinceScoreIncrease = 0;
    });
    if (!end.isWon) {
        ChallengeEvent(ChallengeEvent::EventType::Failed, this, &match).Send();
        return MatchContinueOption::Continue;
    }
    const auto result = ResultOf(match, shared_from_this());
    result->serverChallenge = shared_from_this();
    result->isHighscore = isHighscore;
    wantsRating = isHighscore && !stageData->isRated;
    result->sendUpdateToLeaderboard = isHighscore && IsApplicableForLeaderboard(score);
    if (result->sendUpdateToLeaderboard) ReportScore(score, match.starter->gameParams->matchRecorder.get());
    result->stars = GetStarCount(score);
    lastTimeRequested = 0; // the list has changed
    ChallengeEvent(ChallengeEvent::EventType::Won, this, &match).Send();
    StageResults::Show(StageResults::Screen::PoolWinScreenOnlineChallenges, result);
    return MatchContinueOption::StopExecution;
}

int ServerChallenge::GetStarCount(const ChallengeScore& score) const {
    if (!currentChallenge) return 1;
    return static_cast<int>(std::ranges::count_if(
        starScoreDescriptor.scores, [&](const ChallengeScore& star) { return score.points >= star.points; }));
}
int ServerChallenge::GetStarCount(const PoolGameType& attempt) const {
    return GetStarCount(attempt.GetChallengeScore());
}

int ServerChallenge::GetRewindCost(const RewindCostArguments&) const {
    return currentChallenge ? std::max(currentChallenge->rewindCost, 1) : 1;
}
int ServerChallenge::GetEnergyCost() const {
    return currentChallenge ? std::max(currentChallenge->energyRequired, 5) : 1;
}
std::optional<IStage::PlayerState> ServerChallenge::GetClosestPlayerToHuman(const PoolGameParams&) const {
    const FriendProfilesManager& known = *FriendProfilesManager::instance();
    return PlayerState{.name = known.PlayerName(), .url = known.myProfileImageUrl()};
}
