#include "play/shots/HitInfo.h"

#include "base/Guid.h"
#include "play/PoolGameType.h"
#include "play/PoolMatch.h"
#include "play/PoolPlayerBase.h"
#include "table/PoolBall.h"

#include <utility>

void HitInfo::Init(PoolGameType& gameType) {
    game = &gameType;
    isFoul = false;
    foulResInfo.reset();
    playerBreak.Clear();
}

void HitInfo::NewId() { id = NewGuid(); }

std::shared_ptr<HitInfo> HitInfo::Clone() const {
    auto clone = std::make_shared<HitInfo>();
    clone->stateAtStart = stateAtStart.Clone();
    clone->playerBreak = playerBreak.Clone();
    clone->playerThatHit = playerThatHit;
    clone->foulResInfo = foulResInfo;
    clone->game = game;
    clone->playerIndexThatHasStripes = playerIndexThatHasStripes;
    clone->isMoving = isMoving;
    clone->isFoul = isFoul;
    clone->ballsPotted = ballsPotted;
    clone->spentTime = spentTime;
    clone->additionalTime = additionalTime;
    clone->isTimeout = isTimeout;
    clone->isFreeBall = isFreeBall;
    return clone;
}

std::shared_ptr<HitInfo> HitInfo::CloneShot() const {
    std::shared_ptr<HitInfo> clone = Clone();
    clone->startTurnParams = startTurnParams;
    clone->hitBallParams = hitBallParams;
    clone->isSnookered = isSnookered;
    clone->continueFromPointOption = continueFromPointOption;
    for (const auto& event : events)
        clone->AddCollisionEvent(std::make_unique<CollisionEvent>(*event));
    return clone;
}

PoolBall* HitInfo::cueBall() const {
    if (internalCue) return internalCue.Get();
    return game && game->match ? game->match->cueBall.Get() : nullptr;
}

BallState* HitInfo::GetCueBallStateAtStart() { return stateAtStart.GetCueBallState(); }

PoolBallType HitInfo::PoolBallGroupForPlayer(int seat) const {
    if (!isNominatedBallTypeDefined()) return PoolBallType::UnknownType;
    return seat == playerIndexThatHasStripes ? PoolBallType::Stripes : PoolBallType::Solids;
}

PoolBallType HitInfo::PoolBallGroupForPlayer(const PoolPlayerBase& player) const {
    return PoolBallGroupForPlayer(player.playerTag);
}

void HitInfo::SetPlayerForBallType(PoolBallType ballType, int seat) {
    if (ballType == PoolBallType::Stripes) playerIndexThatHasStripes = seat;
    if (ballType == PoolBallType::Solids) playerIndexThatHasStripes = (seat + 1) % 2;
}

void HitInfo::SetPlayerScores(int score0, int score1) {
    playerScores = {score0, score1};
    isPlayerScoreSet = true;
}

int HitInfo::GetPlayerScore(int seat) const {
    return isPlayerScoreSet ? playerScores[static_cast<size_t>(seat % 2)] : game->GetScoreForPlayer(seat);
}

CollisionEvent& HitInfo::BallHitBall(PoolBall& ball1, PoolBall& ball2,
                                     const KoruPhysics::Collision& collision) {
    CollisionEvent& event = Record(Type::BallHitBall, ball1);
    event.ball2 = &ball2;
    event.collision = collision;
    return event;
}

CollisionEvent& HitInfo::BallPotted(PoolBall& ball, KoruPhysics::PhysicsBody& pocketBody) {
    CollisionEvent& event = Record(Type::BallPotted, ball);
    event.pot = &pocketBody;
    if (const PoolMatch* match = game ? game->match.Get() : nullptr)
        if (match->isRussiaPool() || match->cueBall != &ball) ballsPotted++;
    return event;
}

CollisionEvent& HitInfo::BallHitSide(PoolBall& ball, KoruPhysics::PhysicsBody& cushionBody) {
    CollisionEvent& event = Record(Type::BallHitSide, ball);
    event.staticBody = &cushionBody;
    return event;
}

CollisionEvent& HitInfo::Record(Type type, PoolBall& ball) {
    std::unique_ptr<CollisionEvent> event = GetCollisionEvent();
    event->type = type;
    event->ball1 = &ball;
    event->time = static_cast<float>(events.size());
    return AddCollisionEvent(std::move(event));
}

std::unique_ptr<CollisionEvent> HitInfo::GetCollisionEvent() {
    if (eventPool.empty()) return std::make_unique<CollisionEvent>();
    std::unique_ptr<CollisionEvent> event = std::move(eventPool.back());
    eventPool.pop_back();
    PoolBalls thawed = std::move(event->frozenRemoved); // keeps its room
    thawed.clear();
    *event = {};
    event->frozenRemoved = std::move(thawed);
    return event;
}

CollisionEvent& HitInfo::AddCollisionEvent(std::unique_ptr<CollisionEvent> event) {
    event->index = static_cast<int>(events.size());
    return *events.emplace_back(std::move(event));
}

void HitInfo::Clear() {
    for (auto& event : events)
        eventPool.push_back(std::move(event));
    events.clear();
    ballsPotted = 0;
}

void HitInfo::Reserve(size_t count) {
    events.reserve(count);
    returnList.reserve(count);
    while (events.size() + eventPool.size() < count)
        eventPool.push_back(std::make_unique<CollisionEvent>());
}

template<class Condition> const HitInfo::Events& HitInfo::Select(Condition&& condition) {
    returnList.clear();
    for (const auto& event : events)
        if (condition(*event)) returnList.push_back(event.get());
    return returnList;
}

const HitInfo::Events& HitInfo::GetEventsOfType(Type type, int startIndex, bool includeCueBall) {
    const PoolBall* cue = cueBall();
    return Select([&](const CollisionEvent& event) {
        return event.index >= startIndex && event.type == type &&
               (includeCueBall || !event.IsInvolvingBall(cue));
    });
}

const HitInfo::Events& HitInfo::GetEventsOfTypeInvolvingBall(Type type, const PoolBall* ball,
                                                             bool includeCueBall) {
    const PoolBall* cue = cueBall();
    return Select([&](const CollisionEvent& event) {
        return event.type == type && event.IsInvolvingBall(ball) &&
               (includeCueBall || !event.IsInvolvingBall(cue));
    });
}

const HitInfo::Events& HitInfo::GetEventsInvolvingBall(const PoolBall* ball, bool includeCueBall) {
    const PoolBall* cue = cueBall();
    return Select([&](const CollisionEvent& event) {
        return event.IsInvolvingBall(ball) && (includeCueBall || !event.IsInvolvingBall(cue));
    });
}

const HitInfo::Events& HitInfo::GetEventsBetweenTime(float startTime, float endTime) {
    return Select(
        [&](const CollisionEvent& event) { return startTime <= event.time && event.time < endTime; });
}

const HitInfo::Events& HitInfo::GetEventsOfTypeBetweenTime(Type type, float startTime, float endTime) {
    return Select([&](const CollisionEvent& event) {
        return event.type == type && startTime <= event.time && event.time < endTime;
    });
}

const HitInfo::Events& HitInfo::GetEventsAfterTimeInvolvingBall(float startTime, const PoolBall* ball) {
    return Select(
        [&](const CollisionEvent& event) { return event.time > startTime && event.IsInvolvingBall(ball); });
}

const HitInfo::Events& HitInfo::GetEventsAfterTimeInvolvingBall(Type type, float startTime,
                                                                const PoolBall* ball) {
    return Select([&](const CollisionEvent& event) {
        return event.type == type && event.time > startTime && event.IsInvolvingBall(ball);
    });
}

CollisionEvent* HitInfo::GetFirstEventOfTypeInvolvingBall(Type type, const PoolBall* ball) const {
    for (const auto& event : events)
        if (event->type == type && event->IsInvolvingBall(ball)) return event.get();
    return nullptr;
}

int HitInfo::numCoushionsBeforeCueFirstHitObject() const {
    const PoolBall* cue = cueBall();
    int cushions = 0;
    for (const auto& event : events) {
        if (event->type == Type::BallHitSide && event->staticBody->tag == "TableColliders") cushions++;
        if (!event->IsInvolvingBall(cue)) continue;
        if (event->type == Type::BallHitBall) break;
        if (event->type == Type::BallPotted) return 0;
    }
    return cushions;
}
