/*
 * Shows a shot from the cushion opposite the brown spot: the view follows the struck ball to its
 * first contact, then rests on the place of that contact. The init reads times and positions from
 * the recorded shot once, and the per-frame methods only use them, so it must succeed before a
 * manager runs the camera. Settings and ball are kept as pointers and have to outlive it.
 */
#include "cameras/shots/BreakShotCamera.h"

#include "base/Vector3Ex.h"
#include "cameras/shots/SlowMotionFacts.h"

#include <algorithm>

using Vector3Ex::OnGround;

bool BreakShotCamera::InitForFirstHitBall(const Settings& used, const HitInfo& hitInfo,
                                          const PoolBall& cueBall, const TableConfig& config) {
    settings = &used;
    trackedBall = &cueBall;
    const auto hit = std::ranges::find_if(
        hitInfo.events, [&](const auto& event) { return event->IsInvolvingBall(&cueBall); });
    const BallTable& table = *config.table;
    const BallTable::BallPosition* start = table.BallPositionForBallType(PoolBallType::BrownBall);
    // The end test comes first because the next one dereferences hit. A ball that meets a cushion
    // before another ball gives false.
    if (hit == hitInfo.events.end() || (*hit)->type != CollisionEvent::Type::BallHitBall || !start)
        return false;
    firstHit = (*hit)->time;
    firstHitPosition = SlowMotionFacts::BodyOf(**hit, cueBall).transformAtCollision.position;

    const Vector3 centre = table.tableCentre ? table.tableCentre->transform.Position() : Vector3{};
    // The line from the brown spot through the centre points at the far end, whichever way the
    // table is turned.
    const Vector3 away = OnGround(centre - start->positionTransform->transform.Position()).Normalized();
    const BallTable::CollisionPoint farEnd = table.FindCollisionPointWithTable(centre, away, 0, 0.0001f);
    backSideOfTablePos = farEnd.position;
    backSideOfTableFwd = farEnd.normal;
    startTime = 0;
    endTime = 1000; // as long as the shot takes
    return true;
}

// With scales 0.3 and 0.7, a hit at 0.8 s and 0.2 s for the change, the scale at 0.9 s is 0.5.
float BreakShotCamera::GetDesiredTimeScale(float symTime) const {
    return Lerp(settings->timeScale, settings->timeScaleAfterHit,
                InverseLerp(firstHit, firstHit + settings->timeToIncreaseTimeScale, symTime));
}

DramaticShotCameraBase::CameraSettings BreakShotCamera::Update(const UpdateParams& up) {
    const float part = InverseLerp(0, firstHit, up.symTime);
    const Vector3 seen =
        up.symTime < firstHit ? manager->positionAt(trackedBall, up.symTime) : firstHitPosition;
    const auto at = [&](Vector3 point, const Vector3Range& offset) {
        return OnGround(point, manager->tableConfig->ballY()) +
               Vector3Ex::RotateBasedOnFwd(backSideOfTableFwd, offset.Lerp(part));
    };
    return SlowMotionFacts::View(at(backSideOfTablePos, settings->positionOffsetRange),
                                 at(seen, settings->lookOffsetRange), settings->fov, settings->moveSpeed);
}
