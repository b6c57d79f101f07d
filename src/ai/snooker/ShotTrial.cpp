#include "ai/snooker/ShotTrial.h"

#include "base/Vector3Ex.h"
#include "play/PoolGameType.h"
#include "play/PoolMatch.h"
#include "play/PoolStarter.h"
#include "rules/framework/Judge.h"
#include "rules/framework/MatchBalls.h"
#include "rules/framework/ShotFacts.h"
#include "rules/snooker/NominatedColor.h"
#include "table/BallTable.h"
#include "table/PoolBall.h"

#include <algorithm>

using KoruPhysics::PhysicsBody;
using Type = CollisionEvent::Type;

void ShotTrial::Begin(PoolMatch& playedMatch, const PotDifficulty& potDifficulty) {
    match = &playedMatch;
    difficulty = potDifficulty;
    table.CopyFrom(*match->world);
    currentHit = match->gameType->currentHit->Clone();
    currentHit->startTurnParams = match->gameType->currentHit->startTurnParams;
    nextHit = currentHit->Clone();
    nextHit->isFreeBall = false;
}

Routine ShotTrial::Try(KoruPhysics::MotionParams motion, SymResult& result) {
    const PoolBall& cueBall = *match->cueBall;
    table.Strike(cueBall, cueBall.body().currentTransform.position, motion, *currentHit);
    while (table.Roll())
        co_await NextFrame{};
    Judge(result);
}

void ShotTrial::Judge(SymResult& result) {
    const PoolBall* cue = match->cueBall.Get();
    result.isFoul = IsFoul();
    result.isAnyBallPotted = !currentHit->GetEventsOfType(Type::BallPotted, true).empty();
    result.cueHitBalls =
        static_cast<int>(currentHit->GetEventsOfTypeInvolvingBall(Type::BallHitBall, cue, true).size());
    if (const CollisionEvent* first = currentHit->GetFirstEventOfTypeInvolvingBall(Type::BallHitBall, cue))
        result.firstBall = first->GetOtherBall(cue);

    HitInfo& next = PrepareNextHit(result.isAnyBallPotted && !result.isFoul);
    result.cuePos = table.BodyOf(*cue)->currentTransform.position;
    if (const BallState* hit = result.firstBall ? next.stateAtStart.GetBallState(result.firstBall) : nullptr)
        result.objectPos = hit->transform.position;
    FindNextPot(next, result);
}

ShotTrial::LipsAndSides ShotTrial::GetLipsAndSides(const PoolBall* ball) {
    LipsAndSides count;
    for (const CollisionEvent* event :
         currentHit->GetEventsOfTypeInvolvingBall(Type::BallHitSide, ball, true))
        ++(event->staticBody->tag == PoolGameType::LipTag ? count.lips : count.sides);
    return count;
}

// -- The verdict

bool ShotTrial::IsFoul() {
    return currentHit->GetFirstEventOfTypeInvolvingBall(Type::BallPotted, match->cueBall.Get()) ||
           Judge::AskFoulRules(*currentHit, {.isMissCounted = false}).isFoul;
}

PoolBalls ShotTrial::BallsToReturn() {
    PoolBalls balls;
    if (currentHit->GetFirstEventOfTypeInvolvingBall(Type::BallPotted, match->cueBall.Get()))
        balls.push_back(match->cueBall);
    for (const auto& rule : match->gameType->resolutionRules)
        rule->FillBallsToReturn(*currentHit, balls);
    return balls;
}

// The table and the visit as the next player finds them: this one after a legal pot, else the other.
HitInfo& ShotTrial::PrepareNextHit(bool playsOn) {
    nextHit->playerBreak.Clear();
    if (playsOn) {
        nextHit->playerBreak = currentHit->playerBreak;
        PlayerTurn& turn = nextHit->playerBreak.turns.emplace_back();
        turn.isFreeBall = currentHit->isFreeBall;
        for (const CollisionEvent* pot : currentHit->GetEventsOfType(Type::BallPotted, true))
            turn.AddPottedBall(*pot->ball1);
    }

    const PoolBalls returned = BallsToReturn();
    std::vector<BallState>& board = nextHit->stateAtStart.state;
    board = currentHit->stateAtStart.state;
    std::vector<PoolBallType> inPlay;
    for (BallState& state : board) {
        PhysicsBody* body = table.BodyOf(*state.ball);
        state.userData = body;
        state.isInGame = table.World().ContainsBody(body);
        if (body && !state.isInGame && std::ranges::find(returned, state.ball) != returned.end()) {
            body->currentTransform.position = state.ball == match->cueBall
                                                  ? match->cueBall->body().currentTransform.position
                                                  : MatchBalls::SpotOf(*match, state.ball->myType);
            table.World().AddPhysicsBody(body);
            state.isInGame = true;
        }
        if (body) state.transform = body->currentTransform;
        if (state.isInGame) inPlay.push_back(state.ball->myType);
    }
    nextHit->startTurnParams.ballOnType =
        BallOn(inPlay, playsOn && currentHit->startTurnParams.ballOnType == PoolBallType::RedBall);
    return *nextHit;
}

void ShotTrial::FindNextPot(HitInfo& next, SymResult& result) {
    match->gameType->FillAvailableBalls(availableBalls, next);
    TableStateCheck::Bodies bodies;
    for (const Ref<PoolBall>& ball : availableBalls)
        if (PhysicsBody* body = table.BodyOf(*ball)) bodies.push_back(body);
    const PhysicsBody& cueBall = *table.BodyOf(*match->cueBall);
    tableStateCheck.FillBallPocketStates2(bodies, cueBall,
                                          Vector3Ex::OnGround(cueBall.currentTransform.position),
                                          *match->starter->selectedTableConfig->table);
    std::ranges::stable_sort(tableStateCheck.ballPocketStates, {},
                             [&](const BallPocketState& state) { return difficulty.Of(state); });
    result.ballPocketState = tableStateCheck.SelectBestPoolBall(cueBall, table.World());
    result.isNextBallOn = bodies.empty() || result.ballPocketState.pottableBall;
}
