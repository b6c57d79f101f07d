/*
 * Rates the ways of balls into pockets and tests which of them are free. The Fill and Check
 * methods empty ballPocketStates and write a state for each pair of ball and pocket that passes
 * their filter; this step is geometry alone and ignores balls in between. SelectBestPoolBall then
 * reads that list, and FindPottableBalls a list from its caller, and both cast balls through the
 * physics world to find what blocks the way. Both take the states in the order given, so sorting
 * has to come first. GetSelectedBall runs the whole chain and so replaces the states of an earlier
 * call.
 */
#include "rules/framework/TableStateCheck.h"

#include "base/Log.h"
#include "base/Vector3Ex.h"
#include "play/PoolMatch.h"
#include "play/PoolStarter.h"
#include "table/BallCast.h"
#include "table/BallTable.h"
#include "table/PlaceBallPosition.h"
#include "table/PoolBall.h"
#include "table/world/KoruPShape.h"

#include <algorithm>
#include <cmath>
#include <functional>

using KoruPhysics::Collision;
using KoruPhysics::PhysicsBody;
using KoruPhysics::PhysicsWorld;
using Vector3Ex::OnGround;

namespace {

bool IsBall(const Collision& met) { return met.collidingBody2()->tag == "PoolBall"; }

Vector3 PlaceOf(const PhysicsBody& ball) { return OnGround(ball.currentTransform.position); }

// What is measured once for all balls and pockets.
struct Bed {
    explicit Bed(const BallTable& table) : inner(table.innerTableSize()) {
        const Vector3 size = table.tableSize();
        // The scale for normDistanceToPot: if the larger side is 1.4, the longest way is 2.8, and
        // a ball 0.7 from the pocket gets 0.25.
        longestWay = 2 * MathEx::Max(size.x, size.z);
    }
    Vector3 inner;
    float longestWay;
};

// The way of one ball into one pocket.
class Approach {
public:
    // Fills the part of the state that does not depend on the cue ball. SeeFrom must run before
    // the cue fields or IsPossible are read. The bed is held by reference and has to outlive the
    // approach.
    Approach(const Bed& bed, const TablePocket& tablePocket, Vector3 ballPosition, float ballRadius)
        : pocket(*tablePocket.definition), bed(bed), radius(ballRadius) {
        state.pocket = &tablePocket;
        state.ballPos = OnGround(ballPosition);
        state.pocketPos = OnGround(pocket.GetOpeningPosFromPosition(state.ballPos, radius));
        const Vector3 way = state.pocketPos - state.ballPos;
        state.ballToPocketDirection = way.Normalized();
        state.ballToPocketDistance = way.Magnitude();
        state.normDistanceToPot = InverseLerp(0, bed.longestWay, state.ballToPocketDistance);
        // True when the ball reaches past the inner bounds, at a cushion or in a pocket mouth.
        // IsOpen and IsPossible read it in that sense.
        state.inTable = TableStateCheck::IsOutOfTable(bed.inner, state.ballPos, radius);
        const Vector3 forward = pocket.GetTransform().Forward();
        // The pocket's forward points out to the table, hence the minus. With a level forward, a
        // ball rolling straight in gives 1 here and 0 for effectivePotSizeDifficulty; one rolling
        // across the mouth gives 0 and 1.
        state.dotBallToPocketFwd = -Dot(state.ballToPocketDirection, forward);
        state.effectivePotSizeDifficulty =
            Dot(state.ballToPocketDirection, OnGround(forward).Normalized()) + 1;
        distanceToOpening = Vector3Ex::HorizontalDistance(state.ballPos, pocket.GetOpeningPos(radius));
    }

    // Where the cue ball must meet the ball, or stand so many radii behind it.
    Vector3 Behind(float radii) const {
        // At 2 radii the balls just touch, which is where the cue ball's centre is at contact; 2.1
        // leaves a small gap.
        return state.ballPos - state.ballToPocketDirection * (radii * radius);
    }
    void SeeFrom(Vector3 cuePosition) {
        const Vector3 cue = OnGround(cuePosition), toBall = state.ballPos - cue;
        state.cuePos = cue;
        state.cueToBallDirection = toBall.Normalized();
        state.cueToBallDistance = toBall.Magnitude();
        // The aim is at the contact position, not at the centre of the ball, so a cut shot differs
        // from cueToBallDirection.
        state.cueToBallAimDirection = (Behind(2) - cue).Normalized();
        // A straight shot gives 1 and a difficulty of 0; a cut of 60 degrees gives 0.5 for both.
        state.dotWithBallDirection = Dot(state.ballToPocketDirection, state.cueToBallAimDirection);
        state.angleDifficulty = 1 - state.dotWithBallDirection;
        state.blindShotDifficulty =
            1 - Dot(state.cueToBallAimDirection, (state.pocketPos - cue).Normalized());
    }

    // A ball within the inner bounds may go for any pocket, one at a cushion just for a pocket
    // whose opening is within three radii. The dot must be positive, since a ball cannot be cut by
    // 90 degrees or more. Needs SeeFrom first.
    bool IsPossible() const {
        const bool isNear = !state.inTable || distanceToOpening <= 3 * radius;
        return IsOpen() && HasRoomBehind() && isNear && state.dotWithBallDirection > 0;
    }
    // A ball along a cushion slides in, however aslant.
    bool IsOpen() const {
        constexpr float degrees = 0.017453292f;
        // The limit is compared as a cosine, so a larger dot means a smaller angle: with
        // maxAngleDeg at 60 the dot must be at least 0.5.
        return state.inTable || !pocket.useMaxAngleDeg ||
               state.dotBallToPocketFwd >= std::cos(pocket.maxAngleDeg * degrees);
    }
    bool HasRoomBehind() const {
        // The cue ball must fit on the table at the moment of contact. A ball within two radii of
        // the opening is exempt from this.
        return distanceToOpening <= 2 * radius ||
               !TableStateCheck::IsOutOfTable(bed.inner, Behind(2), radius);
    }

    BallPocketState state;

private:
    const PocketDefinition& pocket;
    const Bed& bed;
    float radius, distanceToOpening;
};

// Sorting puts the largest weight first. A RedBall 1 away from the pocket with a dot of 0.8 weighs
// 0.1 + 0.8 + 0 = 0.9, and each step of the type value above RedBall adds 0.5.
float Weight(const BallPocketState& state) {
    constexpr float distance = 0.1f, dot = 1, value = 0.5f;
    const auto kind = static_cast<float>(state.ball->myType) - static_cast<float>(PoolBallType::RedBall);
    return distance * state.ballToPocketDistance + dot * state.dotWithBallDirection + value * kind;
}

// Without a cue ball, state.cueBall keeps its default.
void SetBalls(BallPocketState& state, PhysicsBody& ball, const PhysicsBody* cueBall) {
    state.body = &ball;
    state.ball = ball.GetUserData<PoolBall>();
    if (cueBall) state.cueBall = cueBall->GetUserData<PoolBall>();
}

} // namespace

// -- Balls and pockets

BallPocketState TableStateCheck::CreateBallPocketState(const TableConfig& tableConfig,
                                                       const TablePocket& pocket, Vector3 cuePosition,
                                                       Vector3 ballPosition) {
    const Bed bed(*tableConfig.table);
    Approach approach(bed, pocket, ballPosition, tableConfig.ballRadius());
    approach.SeeFrom(cuePosition);
    // The state is returned even for an impossible shot, and hittable carries the verdict. No ball
    // or body is set, because the caller gives just positions.
    approach.state.hittable = approach.IsPossible();
    return approach.state;
}

void TableStateCheck::FillBallPocketStates2(const Bodies& balls, const PhysicsBody& cueBall,
                                            Vector3 cuePosition, const BallTable& table) {
    ballPocketStates.clear();
    AddStates(balls, cueBall, cuePosition, table);
}

// Appends without clearing, so that the states of several struck balls can be gathered in one
// list. The caller clears first.
void TableStateCheck::AddStates(const Bodies& balls, const PhysicsBody& cueBall, Vector3 cuePosition,
                                const BallTable& table) {
    const Bed bed(table);
    // The cue ball's radius is used for the other balls as well.
    const float radius = cueBall.shape->GetDistanceToSurface();
    for (PhysicsBody* ball : balls) {
        // The list may contain the struck ball itself, as it does when any ball can serve as the
        // cue ball.
        if (ball == &cueBall) continue;
        for (const TablePocket& pocket : table.pockets) {
            Approach approach(bed, pocket, ball->currentTransform.position, radius);
            approach.SeeFrom(cuePosition);
            if (!approach.IsPossible()) continue;
            SetBalls(approach.state, *ball, &cueBall);
            ballPocketStates.push_back(approach.state);
        }
    }
}

void TableStateCheck::FillBallPocketStates2(const PoolBalls& balls, const PoolBall& cueBall,
                                            const BallTable& table) {
    FillBallPocketStates2(BodiesOf(balls), cueBall.body(), PlaceOf(cueBall.body()), table);
}

void TableStateCheck::FillBallPocketStatesWhenCueBallCanSwitch(const PoolBalls& balls,
                                                               const BallTable& table) {
    ballPocketStates.clear();
    // BodiesOf fills the member bodies, and both this loop and AddStates walk that same list, so
    // nothing called in the loop may refill it. With three balls, each is struck in turn at the
    // two others.
    for (const PhysicsBody* struck : BodiesOf(balls))
        AddStates(bodies, *struck, PlaceOf(*struck), table);
    Log::Info("states count is " + std::to_string(ballPocketStates.size()));
}

void TableStateCheck::FillBallPocketStatesWhenCueBallCanMove(const Bodies& balls, const BallTable& table) {
    ballPocketStates.clear();
    const Bed bed(table);
    for (PhysicsBody* ball : balls)
        for (const TablePocket& pocket : table.pockets) {
            const Vector3 place = ball->currentTransform.position;
            Approach approach(bed, pocket, place, ball->shape->GetDistanceToSurface());
            // A ball at a cushion is tried for its closest pocket alone, where IsPossible would go
            // by the distance to the opening.
            const bool isNear = !approach.state.inTable || table.GetClosestPocket(place) == pocket.definition;
            if (!approach.IsOpen() || !approach.HasRoomBehind() || !isNear) continue;
            // The cue ball can be put anywhere, so it is imagined right behind the ball in line
            // with the pocket. The shot is then straight, and no test of the cut angle is needed.
            approach.SeeFrom(approach.Behind(2.1f));
            SetBalls(approach.state, *ball, nullptr);
            ballPocketStates.push_back(approach.state);
        }
}

void TableStateCheck::FillBallPocketStatesWhenCueBallCanMove(const PoolBalls& balls, const BallTable& table) {
    FillBallPocketStatesWhenCueBallCanMove(BodiesOf(balls), table);
    Log::Info("states count is " + std::to_string(ballPocketStates.size()));
    SortByPocket();
}

// Heaviest first. The sort is not stable, so states of equal weight may come in any order.
void TableStateCheck::SortByWeight() { std::ranges::sort(ballPocketStates, std::greater{}, Weight); }

void TableStateCheck::SortByPocket() {
    std::ranges::sort(ballPocketStates, std::greater{}, &BallPocketState::effectivePotSizeDifficulty);
}

void TableStateCheck::CheckAndSortList2(const PoolBalls& balls, const PoolBall& cueBall,
                                        const BallTable& table) {
    FillBallPocketStates2(balls, cueBall, table);
    SortByWeight();
}

// A simpler measure than CheckAndSortList2: the direction runs to the centre of the ball instead
// of the contact position, and neither cushions nor the pocket's angle limit are looked at. Fields
// that are not set here keep their defaults.
void TableStateCheck::CheckAndSortList(const PoolBalls& balls, const PoolBall& cueBall,
                                       const BallTable& table) {
    ballPocketStates.clear();
    const Vector3 cue = PlaceOf(cueBall.body());
    for (PhysicsBody* ball : BodiesOf(balls))
        for (const TablePocket& pocket : table.pockets) {
            const Transform& transform = pocket.definition->GetTransform();
            // Moves the target out of the pocket towards the table by the pocket's radius plus
            // that of the ball.
            const float away = pocket.definition->pocket->sphere->radius + cueBall.radius();
            BallPocketState state;
            state.pocketPos = OnGround(transform.Position() + transform.Forward() * away);
            state.ballPos = PlaceOf(*ball);
            state.ballToPocketDirection = (state.pocketPos - state.ballPos).Normalized();
            state.ballToPocketDistance = Distance(state.pocketPos, state.ballPos);
            state.cuePos = cue;
            state.cueToBallDirection = (state.ballPos - cue).Normalized();
            state.cueToBallDistance = Distance(state.ballPos, cue);
            state.dotWithBallDirection = Dot(state.cueToBallDirection, state.ballToPocketDirection);
            if (state.dotWithBallDirection <= 0) continue;
            state.pocket = &pocket;
            SetBalls(state, *ball, nullptr);
            ballPocketStates.push_back(state);
        }
    SortByWeight();
}

// The result is the shared member list, valid until the next call. It holds plain pointers, so the
// balls must stay alive while it is used.
const TableStateCheck::Bodies& TableStateCheck::BodiesOf(const PoolBalls& balls) {
    bodies.clear();
    for (const Ref<PoolBall>& ball : balls)
        bodies.push_back(&ball->body());
    return bodies;
}

// -- Free ways

namespace {

// From the cue ball to the ball, and from there to the pocket.
class Ways {
public:
    Ways(const PhysicsBody& cueBall, PhysicsWorld& world)
        : cueBall(cueBall), world(world), radius(cueBall.shape->GetDistanceToSurface()) {}

    Vector3 Ghost(const BallPocketState& state) const {
        return state.ballPos - state.ballToPocketDirection * (2 * radius);
    }
    const Collision* FirstFromCue(Vector3 cuePosition, Vector3 direction, float distance) const {
        return GetFirstCollision({{OnGround(cuePosition), direction}, radius, distance}, cueBall, world);
    }
    bool LeadToBall(const BallPocketState& state, Vector3 cuePosition, float distance) const {
        // The ball must be the first thing met. Meeting nothing counts as a failure, just like
        // meeting another ball.
        const Collision* met = FirstFromCue(cuePosition, Ghost(state) - OnGround(cuePosition), distance);
        return met && met->ContainsBody(state.body);
    }
    // Something must be met, and that is the pocket.
    bool LeadToPocket(const BallPocketState& state, float distance) const {
        const Collision* met = GetFirstCollision(
            {{state.ballPos, state.ballToPocketDirection}, radius, distance}, *state.body, world);
        return met && !IsBall(*met);
    }
    // With the cue ball a little to one side of its way.
    bool AreFreeBeside(const BallPocketState& state, Vector3 cuePosition, Vector3 aside,
                       float distance) const {
        const Vector3 way = Ghost(state) - OnGround(cuePosition) + aside;
        const Collision* met = FirstFromCue(cuePosition, way, distance);
        // Looser than LeadToBall: meeting nothing or any ball at all is fine, and just something
        // else, such as a cushion, blocks the way.
        return !met || IsBall(*met);
    }

    float Radius() const { return radius; }

private:
    const PhysicsBody& cueBall;
    PhysicsWorld& world;
    float radius;
};

} // namespace

void TableStateCheck::FindPottableBalls(const std::vector<BallPocketState>& states,
                                        const PhysicsBody& cueBall, Vector3 cuePosition, PhysicsWorld& world,
                                        size_t maxEntries) {
    pottableBalls.clear();
    const Ways ways(cueBall, world);
    for (const BallPocketState& state : states) {
        // States are taken in the order given, so with a small maxEntries the front of the list
        // decides what is found.
        if (pottableBalls.size() >= maxEntries) break;
        // The casts reach well past their goals: with a radius of 0.03 and a distance of 1, the
        // reach is 0.06 + 2.1 = 2.16.
        const float toBall = 2 * ways.Radius() + 2.1f * state.cueToBallDistance;
        const float toPocket = 2 * ways.Radius() + 2.1f * state.ballToPocketDistance;
        if (!ways.LeadToBall(state, cuePosition, toBall) || !ways.LeadToPocket(state, toPocket)) continue;
        // A level offset of half a radius, square to the ball's way into the pocket. Its two signs
        // give the left and right checks.
        const Vector3 side =
            Cross(state.ballToPocketDirection, Vector3Ex::up).Normalized() * (0.5f * ways.Radius());
        pottableBalls.push_back({.pottableBall = state.ball,
                                 .touchableBall = state.ball,
                                 .pottableState = state,
                                 .touchBallLeft = ways.AreFreeBeside(state, cuePosition, side, toBall),
                                 .touchBallRight = ways.AreFreeBeside(state, cuePosition, -side, toBall)});
    }
}

BestPoolBallResult TableStateCheck::SelectBestPoolBall(const PhysicsBody& cueBall,
                                                       PhysicsWorld& world) const {
    const Ways ways(cueBall, world);
    const Vector3 cue = PlaceOf(cueBall);
    BestPoolBallResult best;
    for (const BallPocketState& state : ballPocketStates) {
        // The cast aims at the contact position, while the distance is that to the ball's centre
        // plus a tenth, so the ball is within reach.
        if (!ways.LeadToBall(state, cue, 1.1f * state.cueToBallDistance)) continue;
        best.touchableBall = state.ball;
        // Far enough to meet the pocket from a ball that hangs in its mouth, too.
        if (ways.LeadToPocket(state, 4 * ways.Radius() + 1.1f * state.ballToPocketDistance))
            return {.pottableBall = state.ball, .touchableBall = state.ball, .pottableState = state};
    }
    // No pot was free. At most touchableBall is set, from the last state whose ball could be
    // reached.
    return best;
}

// The states must be built and sorted before the choice, which takes the first free pot. If no
// ball can be reached, the first of the given balls is returned, so null comes back just for an
// empty list.
PoolBall* TableStateCheck::GetSelectedBall(const PoolBalls& balls, const PoolMatch& match) {
    if (balls.empty()) return nullptr;
    CheckAndSortList(balls, *match.cueBall, *match.starter->selectedTableConfig->table);
    const BestPoolBallResult best = SelectBestPoolBall(match.cueBall->body(), *match.world);
    return best.touchableBall ? best.touchableBall.Get() : balls.front().Get();
}

// Snookered means that no ball of the list can be hit directly, not even thinly; a single
// successful cast ends the search. The count must be at least 1, because it divides the step
// below.
bool TableStateCheck::IsSnookered(const PoolBalls& balls, const PoolBall& cueBall, PhysicsWorld& world,
                                  int checksForBallCount) {
    const Ways ways(cueBall.body(), world);
    const Vector3 cue = PlaceOf(cueBall.body());
    for (const Ref<PoolBall>& ball : balls) {
        const Vector3 way = PlaceOf(ball->body()) - cue;
        const Vector3 side = Cross(way.Normalized(), Vector3Ex::up) * ways.Radius();
        for (int i = 0; i <= checksForBallCount; i++) {
            // Spreads the casts over nearly two radii to each side, where a full two would merely
            // graze. A count of 4 gives five casts, at -1.98, -0.99, 0, 0.99 and 1.98 radii.
            const float aside =
                Lerp(-1.98f, 1.98f, static_cast<float>(i) / static_cast<float>(checksForBallCount));
            const Collision* met = ways.FirstFromCue(cue, way + side * aside, 1.1f * way.Magnitude());
            if (met && met->ContainsBody(&ball->body())) return false;
        }
    }
    // An empty list ends here too.
    return true;
}

// -- Places

bool TableStateCheck::IsOutOfTable(Vector3 innerTableSize, Vector3 ballPosition, float ballRadius) {
    // The size is measured from the centre to each side, so half the table is compared. With 1.27
    // and a radius of 0.03, a ball at 1.2 is inside and one at 1.25 is out.
    return std::fabs(ballPosition.x) + ballRadius > innerTableSize.x ||
           std::fabs(ballPosition.z) + ballRadius > innerTableSize.z;
}

// Finds the free place nearest to the desired one, among the places where a ball moving there from
// start would touch another.
std::optional<TableStateCheck::ClosestPosition>
TableStateCheck::FindClosestAvailablePositionAlongTheLine(Vector3 start, Vector3 desired, PoolBall& ball,
                                                          PhysicsWorld& world, const PoolBalls& balls,
                                                          const BallTable& table) {
    const float radius = ball.radius();
    // A desired place that touches no ball is returned as it is, at distance 0, without a check
    // against the table bounds.
    if (!IsPositionTouchingABall(desired, radius, balls, &ball)) return ClosestPosition{desired, 0};
    const Vector3 inner = table.innerTableSize();
    const BallCast way{{start, desired - start}, radius, Distance(start, desired)};
    std::optional<ClosestPosition> closest;
    for (const Collision& met : GetAllCollisions(way, ball.body(), world)) {
        const Vector3 place = met.collidingBody1PositionAtCollision();
        const float distance = Vector3Ex::HorizontalDistance(place, desired);
        // At its place of contact the ball touches the one it met, so that one is left out of the
        // touch test; any other ball there rules the place out.
        if (met.ContainsBody(&ball.body()) || !IsBall(met) || (closest && distance >= closest->distance) ||
            IsPositionTouchingABall(place, radius, balls, &ball, met.collidingBody2()) ||
            !BallTable::IsBallPositionInTable(place, radius, inner))
            continue;
        closest = {place, distance};
    }
    // Empty when no contact place on the way was free and on the table.
    return closest;
}
