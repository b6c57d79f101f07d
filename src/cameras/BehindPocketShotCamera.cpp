/*
 * Looks at a shot from the pocket that the first struck ball is heading for. The init methods read
 * the precomputed events of the shot and store the ball, the pocket and the times of start, hit,
 * pot and end. GetDesiredTimeScale and Update only read these, so they may be called only after an
 * init method has returned true.
 */
#include "cameras/BehindPocketShotCamera.h"

#include "base/Vector3Ex.h"
#include "cameras/SlowMotionFacts.h"
#include "table/PocketDefinition.h"
#include "table/PoolBall.h"

#include <algorithm>

using namespace SlowMotionFacts;
using Vector3Ex::OnGround;
using Type = CollisionEvent::Type;

const PoolBall* BehindPocketShotCamera::Followed(const CollisionEvent& first, const PoolBall& cueBall) const {
    return first.GetOtherBall(&cueBall);
}

// Fields are already overwritten when this returns false, so they mean nothing then. It fails
// without a first hit, when the cue ball has no part in that hit, or when no pocket lies ahead of
// the ball's course after the collision.
bool BehindPocketShotCamera::FindPocket(const Settings& used, const HitInfo& hitInfo, const PoolBall& cueBall,
                                        const TableConfig& table) {
    settings = &used;
    const CollisionEvent* first = FirstHit(hitInfo);
    trackedBall = first ? Followed(*first, cueBall) : nullptr;
    if (!trackedBall || !first->IsInvolvingBall(&cueBall)) return false;
    leadingBall = &cueBall;
    const KoruPhysics::CollidingBody& object = BodyOf(*first, *trackedBall);
    objectPositionAtCollision = object.transformAtCollision.position;
    hitBallPositionAtCollision = BodyOf(*first, cueBall).transformAtCollision.position;
    pocketDefinition = PocketAhead(table, objectPositionAtCollision, object.motionResolution.velocity,
                                   settings->ballRadiusesCloseToPocket);
    collisionTime = first->time;
    // Never before the shot itself: a hit at 0.4 with 1 second of lead starts at 0.
    startTime = std::max(0.0f, collisionTime - settings->timeBeforeHit);
    endTime = collisionTime + settings->durationAfterHit;
    potEvent = hitInfo.GetFirstEventOfTypeInvolvingBall(Type::BallPotted, trackedBall);
    return pocketDefinition;
}

// False when it drops elsewhere.
bool BehindPocketShotCamera::WaitForPot(const TableConfig& table) {
    // A ball that is never potted is accepted. potTime and potPosition aren't set then, so
    // potEvent has to be checked before they are used.
    if (!potEvent) return true;
    potPosition = BodyOf(*potEvent, *trackedBall).transformAtCollision.position;
    potTime = potEvent->time;
    // Only ever extends the view: with a hit at 1, 2 seconds after the hit, a pot at 2.5 and 1
    // second after the pot, the end moves from 3 to 3.5.
    endTime = std::max(endTime, potTime + settings->durationAfterPot);
    return table.table->GetPocketDefinition(potEvent->pot) == pocketDefinition;
}

bool BehindPocketShotCamera::InitForFirstHitBall(const Settings& used, const HitInfo& hitInfo,
                                                 const PoolBall& cueBall, const TableConfig& table) {
    return FindPocket(used, hitInfo, cueBall, table) && WaitForPot(table);
}

bool BehindPocketShotCamera::StrictInitForFirstHitBall(const Settings& used, const HitInfo& hitInfo,
                                                       const PoolBall& cueBall, const TableConfig& table) {
    if (!InitForFirstHitBall(used, hitInfo, cueBall, table)) return false;
    // Without a pot, the first cushion that the tracked ball touches after the hit takes the place
    // of the pot in setting the end. If it touches none, the end stays.
    if (!potEvent) {
        const auto rail = std::ranges::find_if(hitInfo.events, [this](const auto& event) {
            return event->type == Type::BallHitSide && event->time > collisionTime &&
                   event->IsInvolvingBall(trackedBall);
        });
        if (rail != hitInfo.events.end())
            endTime = std::max(endTime, (*rail)->time + settings->durationAfterPot);
    }
    const auto pocket = std::ranges::find(table.table->pockets, pocketDefinition,
                                          [](const TablePocket& each) { return each.definition.Get(); });
    const Vector3 size = table.table->innerTableSize();
    // The ball must have at least 0.65 of the table's longer side to go, whichever axis that is:
    // 1.625 on a table 2.5 long.
    const float way =
        Vector3Ex::HorizontalDistance(pocketDefinition->GetTransform().Position(), objectPositionAtCollision);
    return pocket->type == TablePocket::Type::Side && IsCalmAfter(hitInfo, collisionTime, potEvent) &&
           way >= 0.65f * std::max(size.x, size.z);
}

float BehindPocketShotCamera::GetDesiredTimeScale(float symTime) const {
    constexpr float braking = 0.2f; // seconds
    // Counted back from the end: with an end at 3.5, 1 second after the pot and 0.5 before the
    // slowdown, the scale leaves 1 at 1.8 and reaches timeScale at 2.
    const float slowFrom = endTime - settings->durationAfterPot - settings->timeBeforeSlowdown;
    return Lerp(1, settings->timeScale, InverseLerp(slowFrom - braking, slowFrom, symTime));
}

// -- The view

Vector3 BehindPocketShotCamera::TrackedPosition(float symTime) const {
    // For a pot at 2.0 the position is fixed from 1.9 on, so the last stretch no longer depends on
    // the rolling ball.
    if (potEvent && symTime >= 0.95f * potTime) return potPosition;
    // Both branches meet at the collision: the leading ball is then at hitBallPositionAtCollision,
    // which cancels out and leaves objectPositionAtCollision, so the view doesn't jump.
    if (symTime >= collisionTime) return manager->positionAt(trackedBall, symTime);
    // As if the ball to be hit came along with the struck one.
    return manager->positionAt(leadingBall, symTime) + objectPositionAtCollision - hitBallPositionAtCollision;
}

DramaticShotCameraBase::CameraSettings BehindPocketShotCamera::Update(const UpdateParams& up) {
    const float ballY = manager->tableConfig->ballY();
    const Vector3 pocket = OnGround(pocketDefinition->GetTransform().Position(), ballY);
    const Vector3 axis = OnGround(objectPositionAtCollision - pocket).Normalized();
    // Only the part along the line from the pocket to the ball's place at the hit counts, so
    // sideways drift doesn't swing the camera.
    const Vector3 toBall = axis * Dot(axis, OnGround(TrackedPosition(up.symTime) - pocket));
    // Keeps the point looked at from closing in on the pocket as the ball drops. The same distance
    // also blends both offsets.
    const float away = std::max(settings->minDistanceFromPocket, toBall.Magnitude());
    const float part = settings->distanceRangeForHeight.InverseLerp(away);
    return View(pocket + Vector3Ex::RotateBasedOnFwd(axis, settings->positionOffsetRange.Lerp(part)),
                pocket + toBall.Normalized() * away +
                    Vector3Ex::RotateBasedOnFwd(axis, settings->lookOffsetRange.Lerp(part)),
                settings->fov, settings->moveSpeed);
}
