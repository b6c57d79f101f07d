#pragma once

#include "physics/Collision.h"
#include "physics/KoruBetterList.h"
#include "play/shots/HitInfo.h"

class BallMotion;
class KoruPWorld;
class PoolBall;
class PoolMatch;
class PoolStarter;
class TableSituationPreviewCreator;

// Listens to the world while a shot is simulated for the screen. It writes the shot's book and a key frame
// for every touch, and lets potted balls fall to the bottom at once, so that the recording knows the whole
// drop before playback comes to it.
class RecordedCollisions {
public:
    ~RecordedCollisions() { End(); }
    void Begin(PoolMatch& shownMatch, HitInfo& currentHit, TableSituationPreviewCreator& preview);
    void End(); // harmless when it comes twice, or when the match is gone

    bool hasSpecialBalls = true; // frozen ones and bombs

    // Plays the fall of a ball that has left the table for the pocket world, and records it from this time
    // on.
    static void LetFall(PoolStarter& hall, PoolBall& ball, BallMotion& motion, float time, float ballY);

private:
    void OnCollision(KoruPhysics::Collision& collision);
    void OnCollisionGroup(KoruPhysics::KoruBetterList<KoruPhysics::Collision>& group);
    void OnPot(const KoruPhysics::Collision& collision, CollisionEvent& event);
    void StoreKeyFrame(const KoruPhysics::CollidingBody& side, const KoruPhysics::MotionParams& motion,
                       float time);

    Ref<KoruPWorld> world;
    Ref<PoolMatch> match;
    HitInfo* hit = nullptr;
    Ref<TableSituationPreviewCreator> preview;
};
