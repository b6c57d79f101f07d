#pragma once

#include "engine/core/Completion.h"
#include "play/ActionManager.h"
#include "play/PoolBallType.h"

class PoolMatch;

// Balls that were collected shrink away, one shortly after the other. They are still in the game then.
class PickupBallsAction : public ActionBase {
public:
    PickupBallsAction(PoolMatch& match, PoolBalls ballsToPickup, Completion<> onComplete);

    float delay = 0.05f; // seconds between two

    void Start(ActionManager& startedBy) override;
    void OnDestroy() override;

private:
    Routine Disappear();
    void Sparkle(PoolBall& ball) const;
    void SetSize(PoolBall& ball, float part) const;

    Ref<PoolMatch> match;
    PoolBalls ballsToPickup;
    Completion<> onComplete;
    float scale = 1; // of a whole ball
};
