/*
 * Picks, from the events of a finished shot, the stretch that a camera should watch, if there is
 * one. CreatePlan2 clears the old plan and tries the cases in order: a potted cue ball, several
 * pots, and last the first ball that was hit. A case asks for a single view at most, either at a
 * pocket or from above, and a shot that fits none of them adds nothing to the plan. Times are
 * seconds of the shot, and a view does not start before zero.
 */
#include "match/actions/EightBallCameraPlan.h"

#include "base/Log.h"
#include "base/Vector3Ex.h"
#include "match/actions/AttemptedPot.h"
#include "play/PoolGameType.h"
#include "play/PoolMatch.h"
#include "play/PoolStarter.h"
#include "play/shots/HitInfo.h"
#include "players/InitialAim.h"
#include "rules/framework/Judge.h"
#include "table/BallTable.h"
#include "table/PocketDefinition.h"
#include "table/PoolBall.h"

#include <algorithm>

using Type = CollisionEvent::Type;

namespace {

constexpr float before = 4, after = 0.5f; // seconds around what there is to see

// How a ball went after it was hit.
struct WayToPocket {
    bool isNear = false, isPotted = false;
    float until = 0;

    // Walks through the ball's events from the first contact on, and moves `until` along with
    // those that matter. A cushion counts only within four ball radii of the pocket, so with a
    // radius of 0.03 a touch 0.1 away is near and one at 0.2 is passed over, leaving `until` as it
    // was.
    WayToPocket(HitInfo& hit, const CollisionEvent& first, const PoolBall& ball, Vector3 pocket, float radius)
        : until(first.time) {
        for (const CollisionEvent* event : hit.GetEventsAfterTimeInvolvingBall(first.time, &ball)) {
            if (event == &first) continue;
            const Vector3 place =
                event->collision.CollidingBodyForBody(&ball.body()).transformAtCollision.position;
            if (event->type == Type::BallPotted) {
                isPotted = true;
                until = event->time + 0.25f;
            } else if (event->type == Type::BallHitSide &&
                       Vector3Ex::HorizontalDistance(place, pocket) <= 4 * radius) {
                isNear = true;
                until = event->time;
            }
        }
    }
};

} // namespace

void EightBallCameraPlan::CreatePlan2(HitInfo& hit, PoolMatch& match) {
    Clear();
    const HitInfo::Events pots = hit.GetEventsOfType(Type::BallPotted, true);
    const auto white =
        std::ranges::find_if(pots, [&](const CollisionEvent* pot) { return pot->ball1 == match.cueBall; });
    if (white != pots.end()) {
        const CollisionEvent& pot = **white;
        const float from = std::max(0.0f, pot.time - after);
        // The white's own pot is in this count, hence the test for more than one. If it falls at 5
        // s, the count runs from 4.5 to 6: a ball potted at 5.8 brings the view from above, one
        // potted at 4.2 does not.
        const auto together = std::ranges::count_if(pots, [&](const CollisionEvent* each) {
            return each->time >= from && each->time <= pot.time + 1;
        });
        if (together > 1) return WatchFromAbove(from, pot.time + after, match);
        return WatchPocket({.trackedBall = pot.ball1.Get(),
                            .hitPosition = pot.collision.collisionPoint,
                            .pocket = pot.pot->currentTransform.position,
                            .hitTime = pot.time,
                            .from = from,
                            .until = pot.time + after},
                           match);
    }
    if (pots.size() > 1)
        return WatchFromAbove(std::max(0.0f, pots.back()->time - 1), pots.back()->time + after, match);
    // At most one pot is left here. The test for an empty list has to come before front().
    WatchFirstBall(hit, !pots.empty() && pots.front()->ball1->myType == PoolBallType::PoolBall8, match);
}

// A hard pot, a foul, or the eight: as the ball comes to the pocket that it was sent to.
void EightBallCameraPlan::WatchFirstBall(HitInfo& hit, bool isEightBallPotted, PoolMatch& match) {
    const PoolBall& white = *match.getBallByIndex(hit.hitBallParams.aimingBall); // or whichever was struck
    const AttemptedPot attempt(hit, match);
    const CollisionEvent* first = attempt.contact;
    if (!first) return Log::Info("Did not hit any balls");
    PoolBall& ball = *attempt.ball;
    const bool isEightBall = ball.myType == PoolBallType::PoolBall8;
    // When the eight went down, only a shot that was aimed at the eight itself goes on.
    if (isEightBallPotted && !isEightBall) return;
    if (hit.GetEventsInvolvingBall(&white, true).front() != first) return; // by way of a cushion

    if (!attempt.pocket) return Log::Info("Pocket Definition null");
    const Vector3 start = attempt.resolved.CollidingBodyForBody(&ball.body()).transformAtCollision.position;
    TableConfig& config = *match.starter->selectedTableConfig;
    const Vector3 opening = attempt.pocket->definition->GetTransform().Position();
    const WayToPocket way(hit, *first, ball, opening, config.ballRadius());
    if (!way.isNear && !way.isPotted) return Log::Info("Never touched the hole");

    constexpr float hard = 0.4f;
    // A contact at 6 s and a pot at 7 s are watched from 2 to 7.75 s, since a pot adds its own
    // quarter second. A near miss at 7 s ends at 7.5.
    const float until = way.until + after, from = std::max(0.0f, first->time - before);
    const HitInfo::Events& meanwhile = hit.GetEventsBetweenTime(from, until);
    // One event without this ball is enough to spoil it, even before the contact, as the window
    // opens up to four seconds earlier.
    const bool isAlone = std::ranges::all_of(
        meanwhile, [&](const CollisionEvent* event) { return event->IsInvolvingBall(&ball); });
    const BallPocketState pot = TableStateCheck::CreateBallPocketState(
        config, *attempt.pocket, hit.hitBallParams.cueBallPosition, start);
    const bool isCleanAndHard = isAlone && SelectInitialAimDirectionLine::ScoreForState(pot, config) > hard;
    // Any one of three reasons will do. The foul rules are asked only when the other two have
    // failed.
    if (!isCleanAndHard && !isEightBall && !Judge::AskFoulRules(hit).isFoul) return;
    WatchPocket(
        {.trackedBall = &ball,
         .hitPosition = attempt.resolved.CollidingBodyForBody(&white.body()).transformAtCollision.position,
         .pocket = opening,
         .hitTime = first->time,
         .from = from,
         .until = until},
        match);
}
