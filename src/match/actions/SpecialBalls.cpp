/*
 * Gives frozen balls and bombs their own answer to a collision in place of the ordinary one. Each
 * Try function looks at both sides, leaves the collision alone if no ball of its kind takes part,
 * and otherwise writes the new motion into the bodies itself before it cancels.
 */
#include "match/actions/SpecialBalls.h"

#include "base/Log.h"
#include "base/Vector3Ex.h"
#include "engine/text/Format.h"
#include "physics/Collision.h"
#include "play/PoolMatch.h"
#include "table/PoolBall.h"

using KoruPhysics::CollidingBody;
using KoruPhysics::Collision;
using Vector3Ex::OnGround;

namespace {

// Null for a body that carries no ball, as well as for a ball of another kind.
PoolBall* BallOfKind(const CollidingBody& side, PoolBallType kind) {
    auto* ball = side.body->GetUserData<PoolBall>();
    return ball && ball->myType == kind ? ball : nullptr;
}

// The body keeps the speed it had before the collision. Its direction runs from the contact point
// to its own centre, not along a mirrored path, so even a grazing hit sends it off on that line.
void BounceOff(const CollidingBody& side, Vector3 point) {
    const Vector3 away = OnGround(side.transformAtCollision.position - point).Normalized();
    side.body->myMotion.velocity = away * side.motionBeforeCollision.velocity.Magnitude();
}

} // namespace

void SpecialBalls::TryFrozen(Collision& collision, PoolBalls& thawed) {
    const CollidingBody* sides[] = {&collision.body1, &collision.body2};
    PoolBall* frozen[] = {BallOfKind(*sides[0], PoolBallType::FrozenBall),
                          BallOfKind(*sides[1], PoolBallType::FrozenBall)};
    if (!frozen[0] && !frozen[1]) return;
    // The frozen side stops and thaws, while the other one bounces away. Two frozen balls that
    // meet both thaw and neither bounces.
    for (size_t i = 0; i < 2; i++) {
        if (!frozen[i]) {
            BounceOff(*sides[i], collision.collisionPoint);
            continue;
        }
        sides[i]->body->Stop();
        thawed.push_back(frozen[i]);
        frozen[i]->ChangeType(PoolBallType::PoolBall1, false); // it shows when playback comes here
    }
    collision.isCanceled = true;
}

void SpecialBalls::TryBomb(PoolMatch& match, Collision& collision) {
    // If two bombs meet, both go off.
    for (const CollidingBody* side : {&collision.body1, &collision.body2}) {
        PoolBall* bomb = BallOfKind(*side, PoolBallType::BombBall);
        if (!bomb) continue;
        bomb->MoveOutOfGame(match, true);
        bomb->body().Stop();
        ApplyBomb(match, *bomb);
        collision.isCanceled = true;
    }
}

void SpecialBalls::ApplyBomb(PoolMatch& match, PoolBall& bomb) {
    constexpr float reach = 0.5f, strongest = 2; // metres, and metres a second
    const Vector3 centre = bomb.body().currentTransform.position;
    for (const Ref<PoolBall>& ball : match.balls) {
        // Other bombs are not pushed, and nothing here sets them off.
        if (ball == &bomb || !ball->inGame || ball->myType == PoolBallType::BombBall) continue;
        const Vector3 away = OnGround(ball->body().currentTransform.position - centre);
        const float distance = away.Magnitude();
        if (distance > reach) continue;
        // Falls evenly from 2 at the centre to 0 at the edge of the reach: a ball 0.25 metres away
        // gains 1 metre a second. It is added to the velocity the ball already has, whatever its
        // mass.
        const float impulse = Lerp(strongest, 0, distance / reach);
        ball->body().myMotion.velocity += away.Normalized() * impulse;
        Log::Info(Text::Format("APPLY IMPULSE ON {0} impulse {1} direction {2} direction",
                               EnumText(ball->myType), impulse, distance));
    }
}
