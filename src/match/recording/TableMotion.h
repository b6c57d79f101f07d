#pragma once

#include "match/recording/BallMotion.h"
#include "play/shots/HitBallParams.h"

// The recording of one shot: the strike, and the way of every ball.
struct TableMotion {
    HitBallParams hitBallParams;
    Vector3 velocity, angularVelocity; // that the strike gave
    std::vector<BallMotion> balls;     // in the order of the match's

    BallMotion* GetMotion(const PoolBall* ball);
    float lastTime() const { return balls.empty() ? 0 : balls.front().lastTime(); }
    void Clear() { balls.clear(); }

    void SetTransformsToTime(float time) const;
    void SetVisualTransformsToTime(float time) const;
};
