/*
 * Works out from a simulated strike which pocket it seemed to be meant for. If the cue ball
 * touched another ball, that ball's run is followed and the pocket it came nearest to is taken. If
 * it touched none, the available ball closest to its path is looked up, and the pocket is the one
 * towards which a push from the path would have sent that ball. The simulated result must carry
 * its hit info, which is read without a check.
 */
#include "ai/pool/PocketTargeting.h"

#include "ai/pool/PoolAIPlayer.h"
#include "base/Vector3Ex.h"
#include "play/PoolMatch.h"
#include "play/PoolStarter.h"
#include "play/shots/HitInfo.h"
#include "rules/framework/TableStateCheck.h"
#include "table/BallTable.h"
#include "table/PoolBall.h"

#include <algorithm>

using Type = CollisionEvent::Type;
using Vector3Ex::OnGround;

namespace {

const BallTable& TableOf(const PoolAIPlayer& player) {
    return *player.match->starter->selectedTableConfig->table;
}

// The pocket that a ball at some place is nearest to, and how far its opening is.
struct NearPocket {
    // Must stay declared before distance, whose initial value already uses it.
    const PocketDefinition* pocket = nullptr;
    float distance = 0;

    NearPocket(const PoolAIPlayer& player, Vector3 place)
        : pocket(TableOf(player).GetClosestPocket(place)),
          distance(Vector3Ex::HorizontalDistance(
              place, pocket->GetOpeningPosFromPosition(
                         place, player.match->starter->selectedTableConfig->ballRadius()))) {}
};

// Turns a definition into the table's own pocket by comparing addresses, and gives null if the
// table has no such pocket. The pointer leads into the table's list and is good only as long as
// that list stays unchanged.
const TablePocket* OnTable(const PoolAIPlayer& player, const PocketDefinition* definition) {
    const auto& pockets = TableOf(player).pockets;
    const auto found = std::ranges::find(pockets, definition,
                                         [](const TablePocket& pocket) { return pocket.definition.Get(); });
    return found == pockets.end() ? nullptr : &*found;
}

// Off cushions it may come nearer to another pocket; the first ball in its way ends that.
const TablePocket* PocketOf(const PoolAIPlayer& player, HitInfo& hit, const PoolBall& ball) {
    // The place where the ball lies now is the first candidate, so the loop may begin with the
    // second event.
    NearPocket best(player, ball.body().currentTransform.position);
    const HitInfo::Events& events = hit.GetEventsInvolvingBall(&ball, true);
    for (size_t i = 1; i < events.size(); i++) {
        const NearPocket there(player, events[i]->collision.collisionPoint);
        if (there.distance < best.distance) best = there;
        // Tested after the comparison, so the place of the event that ends the run still counts.
        // With cushion, cushion, ball after the first event, all three places are compared and
        // nothing later is.
        if (events[i]->type != Type::BallHitSide) break;
    }
    return OnTable(player, best.pocket);
}

Vector3 PlaceAt(const CollisionEvent& event, const PoolBall& ball) {
    const KoruPhysics::Collision& collision = event.collision;
    // Any ball other than ball1 is taken for the second body, so the ball must have been part of
    // this event.
    return OnGround((event.ball1 == &ball ? collision.body1 : collision.body2).transformAtCollision.position);
}

// The way on which the cue ball would have pushed the ball that it missed.
const TablePocket* GetTargetedPocketWhenCueHitNoBalls(const PoolAIPlayer& player,
                                                      const SimResult& simResult) {
    const auto closest = PocketTargeting::GetClosestAvailableBallFromCuePath(player, simResult);
    // Happens when there are no available balls or the cue ball has no events.
    if (!closest.poolball) return nullptr;
    TableStateCheck check;
    check.FillBallPocketStates2(player.availableBalls, *player.aimingBall(), TableOf(player));
    const Vector3 push = OnGround(closest.poolballPosition - closest.projectionPosition).Normalized();
    const TablePocket* pocket = nullptr;
    // The cosine between the way to the pocket and the push: 1 is straight on, -1 straight back.
    // The comparison is strict, so a pocket exactly opposite is not taken, and among equals the
    // first one stays. If the ball has no pot listed, the result is null.
    float straightest = -1;
    for (const BallPocketState& state : check.ballPocketStates) {
        const float straight = Dot(state.ballToPocketDirection, push);
        if (state.ball != closest.poolball || straight <= straightest) continue;
        straightest = straight;
        pocket = state.pocket;
    }
    return pocket;
}

} // namespace

const TablePocket* PocketTargeting::GetTargetedPocket(const PoolAIPlayer& player,
                                                      const SimResult& simResult) {
    HitInfo& hit = *simResult.hitInfo;
    const PoolBall* cueBall = player.aimingBall();
    // The first ball touched decides, whether or not it is one that the player may play.
    const CollisionEvent* touch = hit.GetFirstEventOfTypeInvolvingBall(Type::BallHitBall, cueBall);
    return touch ? PocketOf(player, hit, *touch->GetOtherBall(cueBall))
                 : GetTargetedPocketWhenCueHitNoBalls(player, simResult);
}

const TablePocket* PocketTargeting::PocketNextTo(const PoolAIPlayer& player, const PoolBall& ball) {
    return OnTable(player, TableOf(player).GetClosestPocket(ball.body().currentTransform.position));
}

PocketTargeting::ClosestBallToCuePathResult
PocketTargeting::GetClosestAvailableBallFromCuePath(const PoolAIPlayer& player, const SimResult& simResult) {
    HitInfo& hit = *simResult.hitInfo;
    const PoolBall& cueBall = *player.aimingBall();
    const HitInfo::Events& events = hit.GetEventsInvolvingBall(&cueBall, true);
    const BallState* rest = hit.GetCueBallStateAtStart(); // of the next shot

    // Infinity lets the first ball measured win. If nothing is measured, the ball stays null, and
    // callers must test for that.
    ClosestBallToCuePathResult best{.distance = INFINITY};
    for (size_t i = 0; i < events.size(); i++) {
        PoolBall* touched =
            events[i]->type == Type::BallHitBall ? events[i]->GetOtherBall(&cueBall) : nullptr;
        // A real touch ends the search with distance 0, even if an earlier leg passed close to
        // another ball. The cue ball's place at contact stands in for the projection, so the line
        // from it to the ball is still the direction of the push.
        if (touched && std::ranges::find(player.availableBalls, touched) != player.availableBalls.end())
            return {touched, PlaceAt(*events[i], cueBall), PlaceAt(*events[i], *touched), 0};

        const Vector3 from = OnGround(events[i]->collision.collisionPoint);
        // Each leg runs to the next event, and the last one to where the cue ball comes to rest.
        // Without a known rest the leg has no length, and only its start is measured.
        const Vector3 to = i + 1 < events.size() ? events[i + 1]->collision.collisionPoint
                           : rest                ? rest->transform.position
                                                 : from;
        for (const Ref<PoolBall>& ball : player.availableBalls) {
            const Vector3 place = OnGround(ball->body().currentTransform.position);
            const auto [distance, projection] = FindTrajectoryProjection(from, OnGround(to), place);
            // Strictly less, so of two equally close balls the one met on the earlier leg is kept.
            if (distance < best.distance) best = {ball.Get(), projection, place, distance};
        }
    }
    return best;
}

PocketTargeting::TrajectoryProjectionResult PocketTargeting::FindTrajectoryProjection(Vector3 p1, Vector3 p2,
                                                                                      Vector3 q) {
    const Vector3 way = (p2 - p1).Normalized(), toPoint = q - p1;
    // A leg without length has no direction to project on, so the distance to its start is used:
    // from (0, 0, 0) to (3, 0, 4) that is 5.
    if (Vector3Ex::IsZero(way)) return {toPoint.Magnitude(), p1};
    const Vector3 foot = p1 + way * std::fabs(Dot(toPoint, way)); // never behind the start
    // The way has length 1, so the cross product is the distance from its line. For a way along x
    // from the origin and a point at (3, 0, 4), the distance is 4 and the foot is (3, 0, 0).
    const float distance = Cross(toPoint, way).Magnitude();
    return {distance, foot};
}
