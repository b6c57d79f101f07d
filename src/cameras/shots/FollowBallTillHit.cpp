/*
 * Frames a slow-motion shot until a while after the first hit, for a ball that has a pocket ahead.
 * InitForFirstHitBall must have returned true before the view or the time scale is asked for,
 * since both rest on what it stores.
 */
#include "cameras/shots/FollowBallTillHit.h"

#include "base/Vector3Ex.h"
#include "cameras/shots/SlowMotionFacts.h"
#include "table/PocketDefinition.h"
#include "table/PoolBall.h"

using namespace SlowMotionFacts;
using Vector3Ex::OnGround;

bool FollowBallTillHit::InitForFirstHitBall(const Settings& used, const HitInfo& hitInfo,
                                            const PoolBall& struckBall, const TableConfig& table,
                                            Vector3 shotDirection) {
    // Keeps the address, so the settings must outlive this shot.
    settings = &used;
    if (!followed.Find(hitInfo, struckBall)) return false;
    forward = shotDirection;
    pocketDefinition =
        PocketAhead(table, followed.hitPosition, followed.wayAfterHit, settings->ballRadiusesCloseToPocket);
    startTime = 0;
    endTime = followed.hitTime + settings->durationAfterHit;
    return pocketDefinition;
}

float FollowBallTillHit::GetDesiredTimeScale(float symTime) const {
    const Settings& s = *settings;
    // With a scale of 0.5 going to 1 and a hit at 2 seconds, the continuous form gives 0.75 at 1
    // second; the other, with a transition of 0.1, gives 0.75 at 2.05.
    const float part =
        s.useContinuousTransition
            ? InverseLerp(startTime, followed.hitTime, symTime)
            : InverseLerp(followed.hitTime, followed.hitTime + s.timeScaleTransitionDuration, symTime);
    return Lerp(s.timeScale, s.timeScaleAfterHit, part);
}

DramaticShotCameraBase::CameraSettings FollowBallTillHit::Update(const UpdateParams& up) {
    const float ballY = manager->tableConfig->ballY(), part = InverseLerp(0, followed.hitTime, up.symTime);
    const Vector3 fromPocket =
        OnGround(followed.hitPosition - pocketDefinition->GetTransform().Position()).Normalized();
    // Both offsets are laid out along this direction, which turns from pocket-to-ball towards the
    // reverse of the shot.
    const Vector3 axis =
        OnGround(Lerp(fromPocket, -forward, settings->directionOffset.Lerp(part))).Normalized();
    Vector3 base = followed.struckBallHitPosition, look = followed.PositionAt(*manager, up.symTime);
    // After the hit the base stays where the struck ball was at that moment, and a
    // useObjectPosition of 0 keeps the look there too.
    if (up.symTime < followed.hitTime)
        base = manager->positionAt(followed.struckBall, up.symTime);
    else
        look = Lerp(base, look, settings->useObjectPosition);
    const auto at = [&](Vector3 point, const Vector3Range& offset) {
        return OnGround(point, ballY) + Vector3Ex::RotateBasedOnFwd(axis, offset.Lerp(part));
    };
    return View(at(base, settings->positionOffsetRange), at(look, settings->lookOffsetRange), settings->fov,
                settings->moveSpeed);
}
