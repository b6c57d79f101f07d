#include "ai/snooker/ShotTrial.h"

#include "base/Vector3Ex.h"
#include "engine/core/GameClock.h"
#include "match/actions/PocketContact.h"
#include "play/PoolGameType.h"
#include "play/PoolMatch.h"
#include "play/PoolStarter.h"
#include "rules/framework/MatchBalls.h"
#include "rules/framework/ShotFacts.h"
#include "table/BallTable.h"
#include "table/PoolBall.h"

#include <algorithm>

using KoruPhysics::Collision;
using KoruPhysics::PhysicsBody;
using Type = CollisionEvent::Type;

ShotTrial::ShotTrial() { copy.world.onCollision.Add<&ShotTrial::SymulateOnCollision>(*this); }

void ShotTrial::Begin(PoolMatch& playedMatch, const PotDifficulty& potDifficulty) {
    match = &playedMatch;
    difficulty = potDifficulty;
    copy.CopyFrom(*match->world);
    cueBall = copy.CopyOf(&match->cueBall->body());
    currentHit = match->gameType->currentHit->Clone();
    nextHit = currentHit->Clone();
    nextHit->isFreeBall = false;
}

Routine ShotTrial::Try(KoruPhysics::MotionParams motion, SymResult& result) {
    copy.Restore();
    cueBall->ApplyForce(motion);
    co_await Symulate();
    Judge(result);
}

void ShotTrial::Judge(SymResult& result) {
    const PoolBall* cue = match->cueBall.Get();
    result.isFoul = IsFoul();
    result.isAnyBallPotted = !currentHit->GetEventsOfType(Type::BallPotted, true).empty();
    result.movedBalls = static_cast<int>(currentHit->GetEventsOfType(Type::BallHitBall, true).size());
    result.cueHitBalls =
        static_cast<int>(currentHit->GetEventsOfTypeInvolvingBall(Type::BallHitBall, cue, true).size());
    if (const CollisionEvent* first = currentHit->GetFirstEventOfTypeInvolvingBall(Type::BallHitBall, cue))
        result.firstBall = first->GetOtherBall(cue);

    HitInfo& next = PrepareNextHit(result.isAnyBallPotted && !result.isFoul);
    result.cuePos = cueBall->currentTransform.position;
    if (const BallState* hit = result.firstBall ? next.stateAtStart.GetBallState(result.firstBall) : nullptr)
        result.objectPos = hit->transform.position;
    FindNextPot(next, result);
}

// -- The balls roll

Routine ShotTrial::Symulate() {
    constexpr float step = 1.0f / 6, subStep = 1.0f / 60, longest = 20; // seconds
    constexpr double budget = 0.003;                                    // of a frame
    const GameClock& clock = GameClock::Current();
    double start = clock.SteadySeconds();
    currentHit->Clear();
    float time = 0;
    do {
        if (clock.SteadySeconds() - start > budget) {
            co_await NextFrame{};
            start = clock.SteadySeconds();
        }
        copy.world.Step(step, subStep, time);
        time += step;
    } while (isAnyBallMoving() && time < longest);
}

bool ShotTrial::isAnyBallMoving() const {
    for (const PhysicsBody* body : copy.world.physicsBodies())
        if (body->isDynamic() && body->myMotion.velocity != Vector3{}) return true;
    return false;
}

void ShotTrial::SymulateOnCollision(Collision& collision) {
    if (const PocketContact pot = PocketContact::Of(collision)) {
        collision.isCanceled = true;
        pot.body->Stop();
        if (!pot.body->isDynamic()) return;
        copy.world.RemovePhysicsBody(pot.body);
        currentHit->BallPotted(*pot.body->GetUserData<PoolBall>(), *pot.pocket);
        return;
    }
    auto *ball1 = collision.collidingBody1()->GetUserData<PoolBall>(),
         *ball2 = collision.collidingBody2()->GetUserData<PoolBall>();
    if (ball1 && ball2) {
        if (collision.ContainsBody(cueBall)) currentHit->BallHitBall(*ball1, *ball2, collision);
        return;
    }
    const bool isCushion =
        collision.ContainsTag(PoolGameType::LipTag) || collision.ContainsTag(PoolGameType::CushionsTag);
    if (PoolBall* ball = ball1 ? ball1 : ball2; ball && isCushion)
        currentHit->BallHitSide(*ball, ball1 ? *collision.collidingBody2() : *collision.collidingBody1());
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
    if (currentHit->GetFirstEventOfTypeInvolvingBall(Type::BallPotted, match->cueBall.Get())) return true;
    const auto& rules = match->gameType->foulRules;
    return rules && std::ranges::any_of(*rules, [&](const auto& rule) {
               return rule->myRuleType() != FoulRuleType::PottedNothingFoul && rule->IsFoul(*currentHit);
           });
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
    for (BallState& state : board) {
        PhysicsBody* body = copy.CopyOf(&state.ball->body());
        state.userData = body;
        state.isInGame = body && copy.world.ContainsBody(body);
        if (body && !state.isInGame && std::ranges::find(returned, state.ball) != returned.end()) {
            body->currentTransform.position = state.ball == match->cueBall
                                                  ? match->cueBall->body().currentTransform.position
                                                  : MatchBalls::SpotOf(*match, state.ball->myType);
            copy.world.AddPhysicsBody(body);
            state.isInGame = true;
        }
        if (body) state.transform = body->currentTransform;
    }
    return *nextHit;
}

void ShotTrial::FindNextPot(HitInfo& next, SymResult& result) {
    match->gameType->FillAvailableBalls(availableBalls, next);
    TableStateCheck::Bodies bodies;
    for (const Ref<PoolBall>& ball : availableBalls)
        if (PhysicsBody* body = copy.CopyOf(&ball->body())) bodies.push_back(body);
    const BallTable& table = *match->starter->selectedTableConfig->table;
    tableStateCheck.FillBallPocketStates2(bodies, *cueBall,
                                          Vector3Ex::OnGround(cueBall->currentTransform.position), table);
    std::ranges::stable_sort(tableStateCheck.ballPocketStates, {},
                             [&](const BallPocketState& state) { return difficulty.Of(state); });
    result.ballPocketState = tableStateCheck.SelectBestPoolBall(*cueBall, copy.world);
    result.isNextBallOn = bodies.empty() || result.ballPocketState.pottableBall;
}
