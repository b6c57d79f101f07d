/*
 * Base for a display that is told of collisions, their simulated result and balls to remove. Its
 * methods have empty bodies, so a subclass overrides only what it needs.
 */
#pragma once

#include <vector>

class PoolBall;
class PoolStarter;
struct CollisionEvent;
struct SimResult;

namespace MatchDisplay {

class BallRampUI {
public:
    virtual ~BallRampUI() = default;
    virtual void Init(PoolStarter&) {}
    virtual void Show() {}
    virtual void Hide() {}
    virtual void SetActive(bool) {}
    virtual void OnCollision(const std::vector<CollisionEvent*>&, const SimResult&) {}
    virtual void RemoveBall(PoolBall&) {}
    virtual void AddMissingBallsFromGameType() {}
    virtual void DestroyBalls() {}
};

} // namespace MatchDisplay
