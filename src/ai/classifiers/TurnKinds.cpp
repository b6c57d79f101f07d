#include "ai/classifiers/ShotView.h"

#include "play/GameRecord.h"
#include "play/PoolGameType.h"
#include "play/PoolPlayerBase.h"
#include "play/PoolStarter.h"
#include "rules/framework/TableStateCheck.h"
#include "table/PoolBall.h"

#include <algorithm>

using Answer = ShotKind::Answer;
using Type = CollisionEvent::Type;

namespace {

Answer If(bool isOfKind) { return isOfKind ? Answer(nullptr) : std::nullopt; }

Answer FindSeveralPots(const ShotView& shot) {
    return If(shot.IsFairAndNoBreak() && shot.Pots(true).size() > 1);
}

Answer FindRun(const ShotView& shot) {
    return If(shot.IsFairAndNoBreak() && shot.hit.playerBreak.numShots() >= shot.limits.potsInARowThreshold);
}

// -- In the jaws

template<class Condition> Answer FirstBallInGame(const ShotView& shot, Condition isOfKind) {
    for (const BallState& state : shot.hit.stateAtStart.state)
        if (state.isInGame && state.ball && isOfKind(shot.EventsOf(*state.ball, false)))
            return state.ball.Get();
    return std::nullopt;
}

Answer FindRattle(const ShotView& shot) {
    return FirstBallInGame(shot, [](const ShotView::Events& events) {
        int run = 0;
        return std::ranges::any_of(events, [&](const CollisionEvent* event) {
            run = ShotView::IsJaw(*event) ? run + 1 : 0;
            return run >= 2;
        });
    });
}
Answer FindRattleAndOut(const ShotView& shot) {
    return FirstBallInGame(shot, [](const ShotView::Events& events) {
        return events.size() > 2 &&
               std::any_of(events.begin() + 2, events.end(), [](const CollisionEvent* event) {
                   return !ShotView::IsJaw(*event) && event->type != Type::BallPotted;
               });
    });
}
Answer FindRattleAndNoPot(const ShotView& shot) { return If(FindRattle(shot) && shot.Pots().empty()); }

// -- What went wrong

// The cue ball went in after it had touched something, not straight off the cue.
Answer FindScratch(const ShotView& shot) {
    if (shot.match.isRussiaPool()) return std::nullopt; // it counts like any other
    const ShotView::Events events = shot.EventsOf(*shot.cueBall, true);
    return If(events.size() > 1 && events.back()->type == Type::BallPotted &&
              std::any_of(events.begin(), events.end() - 1,
                          [](const CollisionEvent* event) { return !ShotView::IsJaw(*event); }));
}

Answer FindMissedEasy(const ShotView& shot) {
    const bool isMiss = !shot.hit.startTurnParams.isFirstBreak && !shot.TurnGoesOn() && shot.Pots().empty();
    return isMiss ? FindEasyShot(shot) : std::nullopt;
}

Answer FindMissedAfterLongBreak(const ShotView& shot) {
    const int seat = shot.Seat();
    const PoolBallType group = shot.hit.PoolBallGroupForPlayer(seat);
    int64_t pots = 0;
    for (const auto& earlier : shot.game.gameScore.GetLastBreakForPlayer(seat))
        if (!earlier->isReplayed && !earlier->isFoul)
            pots += std::ranges::count_if(earlier->potted, [=](const auto& ball) {
                return GetBallGroupForPoolType(ball.pottedType) == group;
            });
    return If(pots >= shot.limits.breakLengthThreshold && !shot.TurnGoesOn());
}

Answer FindOpponentsBall(const ShotView& shot);
bool IsOpponentsBall(const ShotView& shot, const CollisionEvent& pot) {
    const PoolPlayerBase* other = shot.match.GetOtherPlayer(shot.Seat());
    return other && shot.hit.isNominatedBallTypeDefined() &&
           shot.hit.PoolBallGroupForPlayer(*other) == GetBallGroupForPoolType(pot.ball1->myType);
}
Answer FindOpponentsBall(const ShotView& shot) {
    return If(std::ranges::any_of(shot.Pots(), [&](const auto* pot) { return IsOpponentsBall(shot, *pot); }));
}

// -- What the striker left himself

// On at the next strike.
PoolBalls Available(const ShotView& shot, PoolPlayerBase& player) {
    const std::shared_ptr<HitInfo> next = shot.hit.Clone();
    next->stateAtStart.RecordStatesFromMatch(shot.match);
    PlayerTurn& turn = next->playerBreak.turns.emplace_back();
    turn.isFreeBall = shot.hit.isFreeBall;
    for (const CollisionEvent* pot : shot.Pots(true))
        turn.AddPottedBall(*pot->ball1);
    PoolBalls balls;
    shot.game.FillAvailableBalls(balls, *next, &player);
    return balls;
}

Answer FindSelfSnookered(const ShotView& shot) {
    return If(shot.TurnGoesOn() && TableStateCheck::IsSnookered(Available(shot, shot.Striker()),
                                                                *shot.cueBall, *shot.match.world, 6));
}

Answer FindNoPottable(const ShotView& shot) {
    if (!shot.TurnGoesOn()) return std::nullopt;
    TableStateCheck check;
    check.FillBallPocketStates2(Available(shot, shot.Striker()), *shot.cueBall, *shot.config.table);
    check.FindPottableBalls(check.ballPocketStates, shot.cueBall->body(),
                            shot.cueBall->body().currentTransform.position, *shot.match.world, 1);
    return If(check.pottableBalls.empty());
}

// How hard the ball is that would win the frame; none while others stand before it.
std::optional<float> FinalBall(const ShotView& shot) {
    const PoolBallType last = GameRecord::Of(*shot.match.starter->gameParams).decidingBall;
    const PoolBalls balls = Available(shot, shot.Striker());
    if (!shot.TurnGoesOn() || balls.size() != 1) return std::nullopt;
    if (last == PoolBallType::UnknownType) return std::nullopt;
    const bool isLastLeft = std::ranges::any_of(
        shot.match.balls, [=](const Ref<PoolBall>& ball) { return ball->myType == last && ball->inGame; });
    if (isLastLeft && balls[0]->myType != last) return std::nullopt;
    TableStateCheck check;
    check.FillBallPocketStates2(balls, *shot.cueBall, *shot.config.table);
    float easiest = INFINITY;
    for (const BallPocketState& state : check.ballPocketStates)
        easiest = std::min(easiest, shot.Difficulty(state));
    return easiest;
}
Answer FindEasyFinalBall(const ShotView& shot) {
    const auto difficulty = FinalBall(shot);
    return If(difficulty && *difficulty < shot.limits.easyFinalBallThreshold);
}
Answer FindDifficultFinalBall(const ShotView& shot) {
    const auto difficulty = FinalBall(shot);
    return If(difficulty && *difficulty > shot.limits.difficultFinalBallThreshold);
}

} // namespace

const std::vector<ShotKind> turnKinds = {
    {ClassifierType::BreakUpShot},
    {ClassifierType::NiceCueShot},
    {ClassifierType::PotMultipleShot, FindSeveralPots},
    {ClassifierType::XInARowShot, FindRun},
    {ClassifierType::PocketRattle, FindRattle},
    {ClassifierType::PocketRattleAndOut, FindRattleAndOut},
    {ClassifierType::PocketRattleAndNoPot, FindRattleAndNoPot},
    {ClassifierType::ScratchUnintended, FindScratch},
    {ClassifierType::MissedEasyShot, FindMissedEasy},
    {ClassifierType::MissedAfterLongBreak, FindMissedAfterLongBreak},
    {ClassifierType::SelfSnookered, FindSelfSnookered},
    {ClassifierType::NoPottableBalls, FindNoPottable},
    {ClassifierType::EasyFinalBall, FindEasyFinalBall},
    {ClassifierType::DifficultFinalBall, FindDifficultFinalBall},
    {ClassifierType::PotOpponentBalls, FindOpponentsBall, IsOpponentsBall},
};
