/*
 * Checks whether a shot suits a view from behind the pocket that the followed ball heads for, and
 * then supplies the time scale and the view. An Init method must have succeeded first: FindPocket
 * stores the settings, the followed ball, the pocket and the time window that the later methods
 * read. WaitForPot can move the end of that window back, and the strict variant adds further
 * conditions.
 */
#include "cameras/shots/BehindPocketShotCamera.h"

#include "base/Vector3Ex.h"
#include "cameras/shots/SlowMotionFacts.h"
#include "table/PocketDefinition.h"
#include "table/PoolBall.h"

#include <algorithm>

using namespace SlowMotionFacts;
using Vector3Ex::OnGround;
using Type = CollisionEvent::Type;

bool BehindPocketShotCamera::FindPocket(const Settings& used, const HitInfo& hitInfo, const PoolBall& cueBall,
                                        const TableConfig& table) {
    settings = &used;
    if (!followed.Find(hitInfo, cueBall, IsStruckBallFollowed())) return false;
    pocketDefinition =
        PocketAhead(table, followed.hitPosition, followed.wayAfterHit, settings->ballRadiusesCloseToPocket);
    // Not below zero: a hit at 0.3 seconds with a timeBeforeHit of 0.5 starts at 0.
    startTime = std::max(0.0f, followed.hitTime - settings->timeBeforeHit);
    endTime = followed.hitTime + settings->durationAfterHit;
    return pocketDefinition;
}

// False when it drops elsewhere.
bool BehindPocketShotCamera::WaitForPot(const TableConfig& table) {
    // A ball that is not potted passes too, with the window as FindPocket left it.
    if (!followed.pot) return true;
    // The end can only move later. A hit at 2 with a durationAfterHit of 1 ends at 3; a pot at 2.8
    // with a durationAfterPot of 0.5 makes that 3.3.
    endTime = std::max(endTime, followed.pot->time + settings->durationAfterPot);
    return table.table->GetPocketDefinition(followed.pot->pot) == pocketDefinition;
}

bool BehindPocketShotCamera::InitForFirstHitBall(const Settings& used, const HitInfo& hitInfo,
                                                 const PoolBall& cueBall, const TableConfig& table) {
    // The order matters: WaitForPot reads what FindPocket stores, and is skipped when that fails.
    return FindPocket(used, hitInfo, cueBall, table) && WaitForPot(table);
}

bool BehindPocketShotCamera::StrictInitForFirstHitBall(const Settings& used, const HitInfo& hitInfo,
                                                       const PoolBall& cueBall, const TableConfig& table) {
    if (!InitForFirstHitBall(used, hitInfo, cueBall, table)) return false;
    // Without a pot, the ball's first listed rail contact after the hit takes its place in setting
    // the end, if there is one.
    if (!followed.pot) {
        const auto rail = std::ranges::find_if(hitInfo.events, [this](const auto& event) {
            return event->type == Type::BallHitSide && event->time > followed.hitTime &&
                   event->IsInvolvingBall(followed.ball);
        });
        if (rail != hitInfo.events.end())
            endTime = std::max(endTime, (*rail)->time + settings->durationAfterPot);
    }
    // Matches by definition, to get from the definition that was found to the table's own entry,
    // which knows the type.
    const auto pocket = std::ranges::find(table.table->pockets, pocketDefinition,
                                          [](const TablePocket& each) { return each.definition.Get(); });
    const Vector3 size = table.table->innerTableSize();
    const float way =
        Vector3Ex::HorizontalDistance(pocketDefinition->GetTransform().Position(), followed.hitPosition);
    // The way from the hit to the pocket must be at least 65% of the longer side: 1.3 for an inner
    // size of 2 by 1.
    return pocket->type == TablePocket::Type::Side && IsCalmAfter(hitInfo, followed.hitTime, followed.pot) &&
           way >= 0.65f * std::max(size.x, size.z);
}

float BehindPocketShotCamera::GetDesiredTimeScale(float symTime) const {
    constexpr float braking = 0.2f; // seconds
    // Time slows from 1 to timeScale during the 0.2 seconds before slowFrom. An endTime of 5, a
    // durationAfterPot of 1 and a timeBeforeSlowdown of 0.5 put slowFrom at 3.5, so at 3.4 the
    // change is half done.
    const float slowFrom = endTime - settings->durationAfterPot - settings->timeBeforeSlowdown;
    return Lerp(1, settings->timeScale, InverseLerp(slowFrom - braking, slowFrom, symTime));
}

// -- The view

DramaticShotCameraBase::CameraSettings BehindPocketShotCamera::Update(const UpdateParams& up) {
    const float ballY = manager->tableConfig->ballY();
    const Vector3 pocket = OnGround(pocketDefinition->GetTransform().Position(), ballY);
    // Fixed by the pocket and the place of the hit. The ball's position is projected onto this
    // line, so its drift to the side does not swing the view.
    const Vector3 axis = OnGround(followed.hitPosition - pocket).Normalized();
    const Vector3 toBall =
        axis * Dot(axis, OnGround(followed.PositionAt(*manager, up.symTime, 0.95f) - pocket));
    // Keeps the view from closing in on the pocket as the ball arrives: with a minimum of 0.3, a
    // ball 0.1 away counts as 0.3, both for the offsets and for the point looked at.
    const float away = std::max(settings->minDistanceFromPocket, toBall.Magnitude());
    const float part = settings->distanceRangeForHeight.InverseLerp(away);
    return View(pocket + Vector3Ex::RotateBasedOnFwd(axis, settings->positionOffsetRange.Lerp(part)),
                pocket + toBall.Normalized() * away +
                    Vector3Ex::RotateBasedOnFwd(axis, settings->lookOffsetRange.Lerp(part)),
                settings->fov, settings->moveSpeed);
}
