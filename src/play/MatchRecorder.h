#pragma once

#include <string>

class PoolMatch;
class PoolPlayerBase;
struct CollisionEvent;
struct HitBallParams;
struct StartTurnParams;

// Listens to a match to write it down. In the order of a turn:
class MatchRecorder {
public:
    virtual ~MatchRecorder() = default;
    virtual void OnMatchStart(PoolMatch&) {}
    virtual void OnPlayerStartTurn(PoolPlayerBase&, PoolMatch&, const StartTurnParams&) {}
    virtual void OnFramePassed(PoolMatch&) {} // while the match itself moves the balls
    virtual void OnPlayerHitBall(PoolMatch&, const HitBallParams&) {}
    virtual void OnClearTurnBalls() {}
    virtual void OnBallPot(const CollisionEvent&) {}
    virtual void OnTurnComplete(PoolMatch&) {}
    virtual void ShowShotDifficulty(const std::string& text) {} // kept with the turn
};
