/*
 * Sweeps the cue ball's path ahead to the ball it will meet, and that ball's path on to a pocket,
 * then watches from behind that pocket. ProbeAppropriate does the sweeps and fills `state`,
 * without which Start and Update show nothing. While the balls roll, OnCollision hands the
 * tracking from the cue ball to the object ball, and Update refreshes the last known ball position
 * and eases towards the view computed from it.
 */
#include "cameras/shots/PocketShotCamera.h"

#include "base/Vector3Ex.h"
#include "cameras/shots/ShotCameraController.h"
#include "engine/core/GameClock.h"
#include "engine/render/Camera.h"
#include "physics/PhysicsWorld.h"
#include "play/PoolGameType.h"
#include "play/PoolMatch.h"
#include "play/PoolStarter.h"
#include "table/BallTable.h"
#include "table/PocketPutManager.h"
#include "table/PoolBall.h"

#include <optional>

using KoruPhysics::Collision;
using KoruPhysics::PhysicsBody;
using Vector3Ex::HorizontalDistance;
using Vector3Ex::OnGround;

namespace {

// What a ball like this one would meet first on its way, apart from `ignored`.
std::optional<Collision> FirstOnTheWay(KoruPhysics::PhysicsWorld& world, const PhysicsBody& ball,
                                       Vector3 from, Vector3 way, const PhysicsBody& ignored) {
    // The sweep runs level, and a ball without level motion finds nothing.
    const Vector3 direction = OnGround(way).Normalized();
    if (Vector3Ex::IsZero(direction)) return std::nullopt;
    const Collision* first = nullptr;
    for (const Collision& hit : world.SphereCastAll({.ray = {from, direction},
                                .maxDistance = 20,
                                .radius = ball.shape->GetDistanceToSurface(),
                                .mass = ball.shape->mass,
                                .definitions = ball.physicsDefinitions}))
        if (!hit.ContainsBody(&ignored) && (!first || hit.timeOfImpact < first->timeOfImpact)) first = &hit;
    return first ? std::optional(*first) : std::nullopt;
}

} // namespace

bool PocketShotCamera::ProbeAppropriate(ShotCameraController& forController) {
    controller = &forController;
    // A probe may come again, so nothing of an earlier shot may remain.
    state = {};
    PoolMatch& match = *forController.gameType->match;
    const PhysicsBody& cue = match.cueBall->body();
    const float ballY = forController.table().ballY();

    std::optional<Collision> hit =
        FirstOnTheWay(*match.world, cue, cue.currentTransform.position, cue.myMotion.velocity, cue);
    if (!hit || hit->collidingBody2()->tag != PoolGameType::PoolBallTag) return false;
    // The resolution gives the object ball's place and velocity after the hit, from which the
    // second sweep starts.
    hit->ResolveCollision();
    const PhysicsBody& object = *hit->collidingBody2();
    // This sweep borrows the cue ball's shape and mass for the object ball, and leaves out the
    // object ball's own body, which lies where it begins.
    const std::optional<Collision> end =
        FirstOnTheWay(*match.world, cue, OnGround(hit->body2.transformResolution.position),
                      hit->body2.motionResolution.velocity, object);
    if (!end || end->collidingBody2()->tag == PoolGameType::PoolBallTag || !FindPocket(*end)) return false;

    // FindPocket leaves the height of the pocket's body or 0, so that of the balls is put in here.
    state.pocketPosition.y = ballY;
    state.hitPosition = OnGround(hit->collisionPoint, ballY);
    state.objectBall = object.GetUserData<PoolBall>();
    state.trackedBall = match.cueBall;
    state.isPossible = true;
    return true;
}

bool PocketShotCamera::FindPocket(const Collision& end) {
    if (end.collidingBody2()->tag == PoolGameType::PocketTag) {
        state.pocketPosition = end.collidingBody2()->currentTransform.position;
        return true;
    }
    const Vector3 size = controller->table().table->tableSize();
    // The size counts from the middle, so these are the four corners and the middles of the two
    // sides along x.
    const Vector3 pockets[] = {{size.x, 0, size.z},  {-size.x, 0, size.z}, {-size.x, 0, -size.z},
                               {size.x, 0, -size.z}, {0, 0, -size.z},      {0, 0, size.z}};
    const auto away = [&](Vector3 pocket) { return HorizontalDistance(pocket, end.collisionPoint); };
    state.pocketPosition = *std::ranges::min_element(pockets, {}, away);
    return away(state.pocketPosition) <= maxDistance;
}

void PocketShotCamera::OnCollision(const Collision& collision) {
    if (!state.isPossible || !state.objectBall || !collision.ContainsBody(&state.objectBall->body())) return;
    // Two steps in this order: the hit by the cue ball moves the tracking to the object ball, and
    // a later collision of that ball sets isObjectBallHit. The else keeps one collision from doing
    // both.
    if (state.trackedBall == state.objectBall)
        state.isObjectBallHit = true;
    else if (state.trackedBall && collision.ContainsBody(&state.trackedBall->body()))
        state.trackedBall = state.objectBall;
}

Vector3 PocketShotCamera::TrackedPosition() const {
    return OnGround(state.trackedBall->body().currentTransform.position, state.hitPosition.y);
}

void PocketShotCamera::Start(ShotCameraController& startedBy) {
    controller = &startedBy;
    isEnded = false;
    if (!state.isPossible) return;
    // Must come before the base Start, which may cut at once to a view computed from this
    // position.
    state.lastKnownBallPosition = TrackedPosition();
    ShotCameraBehaviour::Start(startedBy);
}

void PocketShotCamera::Update() {
    if (!state.isPossible) return;
    if (!state.trackedBall) { // the match has cleared its table
        isEnded = true;
        return;
    }
    if (state.isObjectBallHit) state.timeSinceHit += GameClock::Current().Delta();
    if (!state.trackedBall->body().myMotion.isMoving() || state.timeSinceHit > waitTimeSinceHit)
        isEnded = true;

    const PocketPutManager* pockets = controller->gameType->match->starter->pocketManager.Get();
    // A ball that is dropping or out of the game no longer moves the view; its last known position
    // stays.
    const bool isFalling = pockets && pockets->ContainsBall(state.trackedBall.Get());
    if (!isFalling && state.trackedBall->inGame) FollowBall();
    EaseToView();
}

void PocketShotCamera::FollowBall() {
    // The view's direction runs from the pocket to this point and would swing as the ball arrives,
    // so near the pocket the point is frozen.
    if (HorizontalDistance(TrackedPosition(), state.pocketPosition) >= minDistanceFromPocketToUpdate)
        state.lastKnownBallPosition = TrackedPosition();
}

void PocketShotCamera::EaseToView() {
    const bool isAfterHit = state.isObjectBallHit && canAlwaysTrackBall;
    Ease(isAfterHit ? afterHitSpeed : moveSpeed, isAfterHit ? afterHitSpeed : rotationSpeed);
}

// -- The view

Vector3 PocketShotCamera::Target() const {
    // Then both ends of the blend are the hit position, whatever offsetScale is.
    const bool staysAtHit = !canAlwaysTrackBall && state.trackedBall == state.objectBall;
    return Lerp(staysAtHit ? state.hitPosition : state.lastKnownBallPosition, state.hitPosition, offsetScale);
}

float PocketShotCamera::RangePart() const {
    return distanceRangeForHeight.InverseLerp(
        HorizontalDistance(state.pocketPosition, state.lastKnownBallPosition));
}

Vector3 PocketShotCamera::DesiredPosition() {
    const Vector3 target = Target();
    Vector3 toBall = OnGround(target - state.pocketPosition).Normalized();
    // A target right at the pocket gives no direction, so the one to the table's middle, the
    // origin, is used.
    if (Vector3Ex::IsZero(toBall)) toBall = OnGround(-state.pocketPosition).Normalized();
    const float behind =
        useHeightAbovePocketRange ? distanceFromPocketRange.Lerp(RangePart()) : distanceFromPocket;
    const float above =
        useHeightAbovePocketRange ? heightAbovePocketRange.Lerp(RangePart()) : heightAbovePocket;
    return OnGround(state.pocketPosition, target.y) - toBall * behind + Axis::up * above;
}

Quaternion PocketShotCamera::DesiredRotation() {
    const Vector3 position = DesiredPosition(), way = OnGround(Target() - position);
    const Vector3 offset = useHeightAbovePocketRange ? ballViewOffsetRange.Lerp(RangePart()) : ballViewOffset;
    // A target 0.4 away with a minDistance of 1 is looked at as if it were 1 away, which keeps the
    // view from tipping steeply down.
    const Vector3 seen = position + way.Normalized() * std::max(minDistance, way.Magnitude());
    return Quaternion::LookRotation(OnGround(seen, state.hitPosition.y) + offset - position);
}
