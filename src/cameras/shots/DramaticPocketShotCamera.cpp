/*
 * Runs the pocket camera on the time of the shot instead of the game's, for its end after a hit.
 */
#include "cameras/shots/DramaticPocketShotCamera.h"

#include "physics/Collision.h"
#include "play/PoolGameType.h"
#include "table/PoolBall.h"

bool DramaticPocketShotCamera::ProbeAppropriate(ShotCameraController& forController) {
    hitTime = 0;
    isPotted = false;
    // Without a clock the camera is refused, since Update would call an empty function.
    return PocketShotCamera::ProbeAppropriate(forController) && shotTime;
}

void DramaticPocketShotCamera::OnCollision(const KoruPhysics::Collision& collision) {
    if (!state.isPossible || !state.objectBall || !collision.ContainsBody(&state.objectBall->body())) return;
    if (collision.ContainsTag(PoolGameType::PocketTag)) isPotted = true;
    // Each new contact of the tracked object ball restarts the wait.
    if (state.trackedBall == state.objectBall) hitTime = shotTime();
    PocketShotCamera::OnCollision(collision);
}

void DramaticPocketShotCamera::Update() {
    if (!state.isPossible) return;
    if (!state.trackedBall) { // the match has cleared its table
        isEnded = true;
        return;
    }
    if (state.isObjectBallHit && shotTime() > hitTime + waitTimeSinceHit) isEnded = true;
    // After the pot the view stops following the ball but still eases to its last target.
    if (!isPotted) FollowBall();
    EaseToView();
}
