/*
 * Builds strike requests for chains of two object balls, worked out backwards from the pocket:
 * where the potted ball must be struck, then where the ball that drives it must be met by the cue
 * ball. Each pot on the table is paired with each ball that the player can hit. A pair gives one
 * request if nothing foreign lies on the three ways, and otherwise it is dropped without a trace.
 */
#include "ai/pool/PoolAIPlayer.h"
#include "ai/pool/SearchUtilities.h"
#include "base/Vector3Ex.h"
#include "play/PoolGameType.h"
#include "play/PoolMatch.h"
#include "play/PoolStarter.h"
#include "table/BallTable.h"
#include "table/PoolBall.h"

// Strikes in which the cue ball drives one ball against another, and that one into a pocket.

using KoruPhysics::Collision;
using KoruPhysics::PhysicsBody;
using Vector3Ex::OnGround;

namespace {

// For ways on which only these two may be met.
auto IsOneOf(const PoolBall& first, const PoolBall& second) {
    // Holds both balls by reference, so the condition must not outlive them; here it is used up
    // within the cast.
    return [&](const PhysicsBody& body) { return &body == &first.body() || &body == &second.body(); };
}

class Cannon {
public:
    Cannon(const PoolAIPlayer& player, const BallPocketState& pot)
        : world(*player.world()), radius(player.match->starter->selectedTableConfig->ballRadius()),
          potted(*pot.ball), pottedPlace(PlaceOf(potted)),
          opening(OnGround(pot.pocket->definition->GetOpeningPosFromPosition(pottedPlace, radius))) {}

    bool LeadsToPocket() const {
        return IsFree(pottedPlace, opening, [&](const PhysicsBody& body) {
            return &body == &potted.body() || body.tag == PoolGameType::PocketTag;
        });
    }
    // Where the cue ball must meet `driven`, so that it drives the other one into the pocket.
    std::optional<Vector3> FindPointOfImpact(const PoolBall& driven) const {
        // The driven ball's centre must arrive one ball width short of the potted one. With radius
        // 0.03, the potted ball at x = 0 and the opening at x = 1, that is x = -0.06.
        const Vector3 contact = pottedPlace - (opening - pottedPlace).Normalized() * (2 * radius);
        const Vector3 from = PlaceOf(driven);
        if (!IsFree(from, contact, IsOneOf(driven, potted))) return {};
        // The same step once more for the cue ball: a driven ball at x = -0.5 has to be met from x
        // = -0.56.
        return from + (from - contact).Normalized() * (2 * radius);
    }
    // The cue ball must arrive on the side of the ball that it comes from.
    bool IsReachable(Vector3 point, const PoolBall& driven, Vector3 cuePosition,
                     const PoolBall& cueBall) const {
        // Positive only while the cue ball is still closing in on the driven ball as it arrives.
        // From the side or from beyond, it could not push that ball along the wanted line.
        return Dot(PlaceOf(driven) - point, point - cuePosition) > 0 &&
               IsFree(cuePosition, point, IsOneOf(driven, cueBall));
    }

private:
    static Vector3 PlaceOf(const PoolBall& ball) { return OnGround(ball.body().currentTransform.position); }
    // Nothing else lies on the way.
    template<class Condition> bool IsFree(Vector3 from, Vector3 to, Condition&& mayBeMet) const {
        const auto& met = world.SphereCastAll(
            {.ray = {from, (to - from).Normalized()}, .maxDistance = Distance(from, to), .radius = radius});
        for (const Collision& collision : met)
            if (!mayBeMet(*collision.collidingBody2())) return false;
        return true;
    }

    KoruPhysics::PhysicsWorld& world;
    // The order of these fields matters: pottedPlace is computed from potted, and opening from
    // pottedPlace and radius.
    float radius;
    const PoolBall& potted;
    Vector3 pottedPlace, opening;
};

} // namespace

void SearchUtilities::CreateRequestsCannonShot(SimRequest& request, PoolAIPlayer& player,
                                               Vector3 cuePosition) {
    const Vector3 from = OnGround(cuePosition);
    // This check is shared, and the loop below walks its list, so nothing inside the loop may fill
    // it again.
    TableStateCheck& check = *TableStateCheck::instance();
    check.FillBallPocketStatesWhenCueBallCanMove(player.availableBalls,
                                                 *player.match->starter->selectedTableConfig->table);
    for (const BallPocketState& pot : check.ballPocketStates) {
        const Cannon cannon(player, pot);
        if (!cannon.LeadsToPocket()) continue;
        for (const HittableBall& hittable : player.hittableBalls) {
            const PoolBall& driven = *hittable.ball;
            // Keeps the potted ball from being its own driver.
            if (driven.myType == pot.ball->myType) continue;
            const std::optional<Vector3> point = cannon.FindPointOfImpact(driven);
            if (point && cannon.IsReachable(*point, driven, from, *player.aimingBall()))
                request.AddPowerRange(*point - from, 1, {});
        }
    }
}
