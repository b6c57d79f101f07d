#include "play/PlayerBreak.h"

#include "play/MatchRecorder.h"
#include "play/PoolGameType.h"
#include "play/PoolMatch.h"
#include "play/shots/HitInfo.h"
#include "table/PoolBall.h"

#include <algorithm>

void PlayerTurn::AddPottedBall(PoolBall& ball) {
    pottedBalls.push_back(&ball);
    pottedBallType.push_back(ball.myType);
}

bool PlayerTurn::IsPottedBallOfType(PoolBallType type) const {
    return std::ranges::find(pottedBallType, type) != pottedBallType.end();
}

bool PlayerBreak::isFinished() const {
    return isFoul || (!turns.empty() && turns.back().turnFinishReason != TurnFinishReason::ShotComplete);
}

void PlayerBreak::FinishTurn(HitInfo& hit, bool foul, bool foulWithoutScratch, TurnFinishReason reason) {
    isFoul = foul;
    isFoulWithoutScratch = foulWithoutScratch;

    PlayerTurn turn;
    turn.turnFinishReason = reason;
    turn.turnNumber = hit.turnNumber;
    turn.cuePositionWhenHit.position = hit.hitBallParams.cueBallPosition;
    turn.cueMotion = {hit.hitBallParams.newVelocity, hit.hitBallParams.newAngularVelocity};
    turn.isFreeBall = hit.isFreeBall;
    turn.isSnookered = hit.isSnookered && !hit.isFreeBall;

    PoolMatch* match = hit.game ? hit.game->match.Get() : nullptr;
    MatchRecorder* recorder = match ? match->matchRecorder() : nullptr;
    if (recorder) recorder->OnClearTurnBalls();
    const HitInfo::Events pots =
        hit.GetEventsOfType(CollisionEvent::Type::BallPotted, true); // good until asked again
    for (const CollisionEvent* pot : pots) {
        if (recorder) recorder->OnBallPot(*pot);
        turn.AddPottedBall(*pot->ball1);
    }
    turns.push_back(std::move(turn));
    if (recorder) recorder->OnTurnComplete(*match);
}

int PlayerBreak::BreakScore() const {
    int score = 0;
    for (size_t i = 0, count = turns.size() - (isFoul && !turns.empty()); i < count; i++)
        for (const PoolBallType type : turns[i].pottedBallType)
            if (IsSnookerBallType(type)) score += turns[i].isFreeBall ? 1 : GetScoreForBallType(type);
    return score;
}

int PlayerBreak::numberOfSnookersEscaped() const {
    int escaped = 0;
    for (size_t i = 0, count = turns.size() - (isFoulWithoutScratch && !turns.empty()); i < count; i++)
        escaped += turns[i].isSnookered && !turns[i].isFreeBall;
    return escaped;
}

PlayerBreak::PerfectBreakDescription
PlayerBreak::IsPerfectBreak(std::span<const PoolBallType> allBalls) const {
    auto redsLeft = std::ranges::count(allBalls, PoolBallType::RedBall);
    auto coloursLeft = std::ranges::count_if(allBalls, IsSnookerColor);
    bool perfect = true;
    for (size_t i = 0; i < turns.size(); i++) {
        const PlayerTurn& turn = turns[i];
        if (i > 0 && turns[i - 1].IsPottedBallOfType(PoolBallType::RedBall)) {
            if (!turn.IsPottedBallOfType(PoolBallType::BlackBall)) perfect = false;
        } else if (i > 0 && turns[i - 1].isFreeBall) {
            continue;
        } else if (redsLeft > 0) {
            if (turn.pottedBallType.size() > 1) perfect = false;
            redsLeft -= std::ranges::count(turn.pottedBallType, PoolBallType::RedBall);
        } else {
            coloursLeft -= std::ranges::count_if(turn.pottedBallType, IsSnookerColor);
        }
    }
    return {perfect && redsLeft == 0 && !isFoulWithoutScratch, redsLeft == 0 && coloursLeft == 0, perfect};
}
