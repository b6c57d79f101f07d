/*
 * Shows a ball that turns at its first cushion towards a pocket, seen from that cushion. The init
 * finds the turn in the recorded events, checks it and keeps its time, place and the directions in
 * and out; the strict form runs it first and then narrows the result. Update only blends between
 * these values and the ball's present position, so it needs an init that returned true and
 * settings that are still alive.
 */
#include "cameras/shots/CushionShotCamera.h"

#include "base/Log.h"
#include "base/Vector3Ex.h"
#include "cameras/shots/SlowMotionFacts.h"
#include "table/PocketDefinition.h"
#include "table/PoolBall.h"

#include <algorithm>

using namespace SlowMotionFacts;
using Vector3Ex::OnGround;

CushionShotCamera::BankShotRes CushionShotCamera::GetBankShotRes(const PoolBall& ball, const HitInfo& hitInfo,
                                                                 Vector3 tableInnerSize,
                                                                 float lengthThreshold,
                                                                 float angleThreshold) {
    // Contacts with the cue ball are left out, so they neither count as cushions nor end the way
    // that is measured after one.
    std::vector<const CollisionEvent*> events;
    for (const auto& event : hitInfo.events)
        if (event->IsInvolvingBall(&ball) && !event->IsInvolvingBall(hitInfo.cueBall()))
            events.push_back(event.get());

    BankShotRes result;
    // With a threshold of 0.175 the ball has to go further than 0.35 times the largest side of
    // tableInnerSize.
    const float farEnough =
        2 * MathEx::Max(tableInnerSize.x, tableInnerSize.z, tableInnerSize.y) * lengthThreshold;
    // Counts the cushions alone, also those that are no bank, so the index tells how many the ball
    // met before its first bank.
    int cushion = -1;
    for (size_t i = 0; i < events.size(); i++) {
        if (events[i]->type != CollisionEvent::Type::BallHitSide) continue;
        cushion++;
        const KoruPhysics::CollidingBody& body = BodyOf(*events[i], ball);
        // The way in is reversed, so a ball that comes straight back has angle 0, and one that
        // leaves at 20 degrees to the cushion, as it came, has 140.
        const float angle =
            AngleBetween(-body.motionBeforeCollision.velocity, body.motionResolution.velocity);
        // The test for the last event must stand before the distance, which reads the event after
        // it. A cushion that ends the list has no way to measure and does not count.
        if (angle >= angleThreshold || i + 1 == events.size() ||
            Vector3Ex::HorizontalDistance(events[i]->collision.collisionPoint,
                                          events[i + 1]->collision.collisionPoint) <= farEnough)
            continue;
        if (!result.isBankShot()) result.indexOfFirstEventChangingSides = cushion;
        result.eventsChangingSides.push_back(events[i]);
    }
    return result;
}

bool CushionShotCamera::InitForFirstHitBall(const Settings& used, const HitInfo& hitInfo,
                                            const PoolBall& struckBall, const TableConfig& table) {
    settings = &used;
    if (!followed.Find(hitInfo, struckBall)) return false;
    const BankShotRes bank = GetBankShotRes(*followed.ball, hitInfo, table.table->innerTableSize(),
                                            settings->minDistanceForBallToTravel, settings->minAngle);
    if (!bank.isBankShot()) Log::Info("Not Bank Shot");
    // An index above 0 means that the ball met another cushion before the bank.
    if (!bank.isBankShot() || bank.indexOfFirstEventChangingSides > 0) return false;

    const CollisionEvent& cushion = *bank.eventsChangingSides.front();
    const KoruPhysics::CollidingBody& turning = BodyOf(cushion, *followed.ball);
    changingSidesTime = cushion.time;
    changingSidesPosition = turning.transformAtCollision.position;
    changingSidesInFwdDirection = OnGround(turning.motionBeforeCollision.velocity).Normalized();
    changingSidesOutFwdDirection = OnGround(turning.motionResolution.velocity).Normalized();
    // The ball must not keep more of its old direction than it loses: in (0.8, 0.6) and out (0.8,
    // -0.6) give 0.28 and fail, in (0.6, 0.8) and out (0.6, -0.8) give -0.28 and pass.
    if (Dot(changingSidesInFwdDirection, changingSidesOutFwdDirection) > 0) return false;
    const PocketDefinition* pocket = PocketAhead(table, changingSidesPosition, changingSidesOutFwdDirection,
                                                 settings->ballRadiusesCloseToPocket);
    if (!pocket) return false;

    startTime = 0;
    endTime = changingSidesTime + settings->durationAfterHit;
    // A ball that is not potted is still shown, as long as a pocket lies ahead of it.
    if (!followed.pot) return true;
    // A cushion at 1.2 s and a pot at 2 s, with 0.5 s after the pot, end the view at 2.5 s or
    // later. The pot must be in the pocket found ahead, else the camera would show the wrong one.
    endTime = std::max(endTime, followed.pot->time + settings->durationAfterPot);
    return table.table->GetPocketDefinition(followed.pot->pot) == pocket;
}

bool CushionShotCamera::StrictInitForFirstHitBall(const Settings& used, const HitInfo& hitInfo,
                                                  const PoolBall& struckBall, const TableConfig& table) {
    if (!InitForFirstHitBall(used, hitInfo, struckBall, table)) return false;
    // Replaces the 0 set by the init: a hit at 1 s starts the camera at 0.75 s, one at 0.1 s at 0.
    startTime = std::max(0.0f, followed.hitTime - 0.25f);
    return IsCalmAfter(hitInfo, followed.hitTime, followed.pot);
}

DramaticShotCameraBase::CameraSettings CushionShotCamera::Update(const UpdateParams& up) {
    const float ballY = manager->tableConfig->ballY(), part = InverseLerp(0, changingSidesTime, up.symTime);
    const Vector3 out = changingSidesOutFwdDirection;
    // An influence of 0 looks along the way out from the start; 1 begins against the way in and
    // swings round by the time of the cushion.
    const Vector3 start =
        Slerp(out, -changingSidesInFwdDirection, settings->inDirectionInfluence).Normalized();
    const Vector3 axis = Lerp(start, out, part).Normalized();
    // The base lies 0.1 behind the contact so that the direction to the ball does not vanish
    // there. At the contact the ball is 0.1 ahead along the axis, and a minimum of 0.5 moves the
    // look point out to 0.5 from the base.
    const Vector3 base = OnGround(changingSidesPosition - out * 0.1f, ballY);
    const Vector3 toBall = axis * Dot(axis, OnGround(followed.PositionAt(*manager, up.symTime) - base));
    const float away = std::max(settings->minDistanceFromSide, toBall.Magnitude());
    const auto offset = [&](const Vector3Range& range) {
        return Vector3Ex::RotateBasedOnFwd(out, range.Lerp(part));
    };
    return View(OnGround(changingSidesPosition, ballY) + offset(settings->positionOffsetRange),
                base + toBall.Normalized() * away + offset(settings->lookOffsetRange), settings->fov,
                settings->moveSpeed);
}
