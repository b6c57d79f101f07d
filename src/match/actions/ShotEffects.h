#pragma once

#include "play/PoolBallType.h"

class PoolMatch;
class PoolPlayerBase;
class TableSituationPreviewCreator;
struct CollisionEvent;
struct HitInfo;

// What shines while a shot is shown, in matches with special effects: dust behind the balls, a trail behind a
// cue ball that slides, and answers to what happens.
class ShotEffects {
public:
    void Begin(PoolMatch& match, PoolPlayerBase& player, PoolBall& aimingBall,
               TableSituationPreviewCreator& recording);
    void Show(float symTime); // every frame
    void OnFirstContact(const HitInfo& hit);
    void OnEvent(const CollisionEvent& event);
    void End();

private:
    float SlidingSpeed(float symTime) const;

    Ref<PoolMatch> match; // none without special effects
    Ref<PoolBall> aimingBall;
    Ref<TableSituationPreviewCreator> recording;
    bool showsSpeed = false;
};
