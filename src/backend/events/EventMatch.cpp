/*
 * Prepares a match of the event and deals with its end. GetPoolGameParams builds the parameters
 * and a fresh recorder, which the event keeps too. PoolMatchEnd then makes the result, hands that
 * recorder to a score report and opens the win screen.
 */
#include "backend/events/OnlineEvent.h"
#include "career/GoalRewards.h"
#include "career/StageParams.h"
#include "foundation/analytics/Analytics.h"
#include "match/recording/RecMatch.h"
#include "play/PoolGameType.h"
#include "play/PoolMatch.h"
#include "play/PoolStarter.h"
#include "play/stages/PoolChallenges.h"
#include "play/stages/WinScreenParams.h"

// A match of an online event, from its parameters to the score that is sent.

std::shared_ptr<PoolGameParams> OnlineEvent::GetPoolGameParams() {
    if (!CanBePlayed()) return nullptr;
    const auto params = StageParams::ForStage(shared_from_this(), *this);
    params->controlsIndex = 1;
    params->arenaIndex = stage.arenaIndex;
    params->isEliteMode = stage.isElite;
    params->isSuperEliteMode = stage.isSuperElite;
    if (stage.isElite) params->shotsTillDotDissapears = stage.numShotsBeforeSuperelite;
    // Match and event share this recorder: the one writes it, and PoolMatchEnd passes it on to the
    // report.
    params->matchRecorder = matchRecorder = std::make_shared<KoruMatchRec::RecMatch>();
    return params;
}

int OnlineEvent::GetStarCount(const ChallengeScore& score) const {
    return challenge ? challenge->GetStarCount(score) : 0;
}
int OnlineEvent::GetStarCount(const PoolGameType& attempt) const {
    return challenge ? challenge->GetStarCount(attempt) : 0;
}

void OnlineEvent::PoolMatchStart(PoolMatch& match) {
    using Event = Analytics::OnlineEventsEvent;
    Event(Event::EventType::Start, this, &match).Send();
}

OnlineEvent::MatchContinueOption OnlineEvent::PoolMatchEnd(const PoolMatchEndParameters& end) {
    using Event = Analytics::OnlineEventsEvent;
    PoolMatch& match = *end.match;
    // A lost match is only counted. It makes no report and leaves that of an earlier match in
    // place.
    if (!end.isWon) {
        Event(Event::EventType::Failed, this, &match).Send();
        return MatchContinueOption::Continue;
    }
    const auto result = ResultOf(match, shared_from_this());
    result->onlineEvent = shared_from_this();
    result->stars = GetStarCount(result->score);

    const Score best = GetScore();
    const ChallengeScore before{static_cast<int>(best.score), static_cast<float>(best.score2)};
    // The report is made even if the score is no better. It then stays NotSent, with the text that
    // the higher score stands.
    report = std::make_shared<EventScoreReport>(shared_from_this(), result->score, matchRecorder.get());
    if (result->score.IsGreater(before)) report->Send();
    if (result->stars > 0) FinishGoals(match.starter->gameParams->stageChallenges, *result, 0);
    Event(Event::EventType::Won, this, &match).Send();
    // Comes last, so that the report exists and the goals are settled when the screen opens.
    StageResults::Show(StageResults::Screen::PoolWinScreenOnline, result);
    return MatchContinueOption::StopExecution;
}
