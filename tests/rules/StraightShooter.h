/*
 * Turns the state of a match into one shot, leaving the cue ball where it lies and choosing the
 * velocity.
 */
#pragma once

#include "base/Random.h"
#include "play/PoolGameType.h"
#include "play/PoolMatch.h"
#include "play/PoolPlayerBase.h"
#include "play/PoolStarter.h"
#include "play/shots/HitInfo.h"
#include "rules/framework/TableStateCheck.h"
#include "table/PoolBall.h"

#include <algorithm>

// Breaks hard, and then always takes the straightest pot there is. Without one it plays at some ball.
inline HitBallParams StraightShot(PoolMatch& match) {
    PoolGameType& game = *match.gameType;
    const Vector3 cue = match.cueBall->body().currentTransform.position;
    HitBallParams hit{.cueBallPosition = cue};
    if (match.GetActivePlayer()->turnParams.isFirstBreak) {
        // With 9 along x and at most 0.2 along z the break strays by no more than about 1.3
        // degrees.
        hit.newVelocity = {9, 0, Chance::Play().Range(-0.2f, 0.2f)};
        return hit;
    }
    PoolBalls balls;
    game.FillAvailableBalls(balls);
    TableStateCheck check;
    check.FillBallPocketStates2(balls, *match.cueBall, *match.starter->selectedTableConfig->table);
    check.FindPottableBalls(check.ballPocketStates, match.cueBall->body(), cue, *match.world, 100);
    // The greatest dot belongs to the straightest pot. For an empty list max_element returns
    // end(), so best must be compared with it before it is read.
    const auto best = std::ranges::max_element(check.pottableBalls, {}, [](const BestPoolBallResult& pot) {
        return pot.pottableState.dotWithBallDirection;
    });
    const PoolBall* other = check.GetSelectedBall(balls, match);
    const Vector3 way = best != check.pottableBalls.end()
                            ? best->pottableState.cueToBallAimDirection
                            : (other->body().currentTransform.position - cue).Normalized();
    hit.newVelocity = way * 2.5f;
    return hit;
}
