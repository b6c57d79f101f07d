/*
 * Holds a fixed offset from a moving ball, turned by the direction given at Init and not by the
 * way the ball rolls, so the view does not swing when the ball bounces.
 */
#include "cameras/shots/DramaticFollowBallCamera.h"

#include "base/Vector3Ex.h"
#include "cameras/shots/SlowMotionFacts.h"

using Vector3Ex::RotateBasedOnFwd;

void DramaticFollowBallCamera::Init(const Settings& used, Vector3 direction, const PoolBall& followed) {
    settings = &used;
    fwdDirection = direction.Normalized();
    trackedBall = &followed;
    startTime = 0;
    endTime = settings->duration;
}

DramaticShotCameraBase::CameraSettings DramaticFollowBallCamera::Update(const UpdateParams& up) {
    const Vector3 ball = manager->positionAt(trackedBall, up.symTime);
    // The last 0 is the speed: the camera jumps to its place and never lags.
    return SlowMotionFacts::View(ball + RotateBasedOnFwd(fwdDirection, settings->offsetFromBall),
                                 ball + RotateBasedOnFwd(fwdDirection, settings->lookOffset), settings->fov,
                                 0);
}
