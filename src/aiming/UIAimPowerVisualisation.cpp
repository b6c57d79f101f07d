/*
 * Plays a strike ahead on the real physics bodies to learn whether the cue ball still moves at the
 * first contact, and draws how both balls go on. Visualise saves the two bodies, runs the cue ball
 * to the contact, resolves a copy of the collision there and runs each ball on for a short way;
 * the part of it that a ball covers fills its line. A cache for each run skips the simulation
 * while its input stays the same.
 */
#include "aiming/UIAimPowerVisualisation.h"

#include "aiming/UICue.h"
#include "base/Vector3Ex.h"
#include "table/PoolBall.h"
#include "ui/tools/UITools.h"

DESCRIBED(UIAimPowerVisualisation)

using KoruPhysics::CollidingBody;
using KoruPhysics::MotionParams;
using KoruPhysics::PhysicsBody;

namespace {

// Puts a body back where and as it was.
class Restored {
public:
    // Saves the transform and the motion only. The destructor writes them back, so an early return
    // restores the body as well.
    explicit Restored(PhysicsBody& body) : body(body), pose(body.currentTransform), motion(body.myMotion) {}
    ~Restored() {
        body.currentTransform = pose;
        body.myMotion = motion;
    }
    Restored(const Restored&) = delete;

private:
    PhysicsBody& body;
    const KoruPhysics::Transform pose;
    const MotionParams motion;
};

} // namespace

// -- The lines

void UIAimPowerVisualisation::ReboundLineConf::SetActive(bool active) const {
    UITools::SetActive(reboundBck, active);
    UITools::SetActive(reboundLine, active);
    // Turning a line on or off also resets its shear and fade, so these must be set after Lay, as
    // Visualise does.
    HideShear();
}

void UIAimPowerVisualisation::ReboundLineConf::Lay(Vector3 from, Vector3 direction, float fill) const {
    SetActive(true);
    if (reboundBck) {
        Transform& line = reboundBck->GetTransform();
        // Only the place on the ground comes from the ball; the line keeps its own height above
        // the cloth.
        line.SetPosition(Vector3Ex::OnGround(from, line.Position().y));
        line.SetLocalRotation(UICue::RotationForDirection(direction));
        UICue::BroadenFarAway(*reboundBck, from);
    }
    UITools::SetFill(reboundLine, fill);
}

void UIAimPowerVisualisation::ReboundLineConf::SetShearAndAlpha(float alpha, float shear) const {
    SetShear(shear);
    SetAlpha(alpha, 1);
}

void UIAimPowerVisualisation::ReboundLineConf::SetShear(float shear) const {
    for (const Ref<UISprite>& sprite : {reboundBck, reboundLine})
        if (sprite) sprite->SetShear({shear, sprite->Shear().y});
}

void UIAimPowerVisualisation::ReboundLineConf::SetAlpha(float topAlpha, float bottomAlpha) const {
    for (const Ref<UISprite>& sprite : {reboundBck, reboundLine})
        if (sprite) sprite->SetTopBottomAlpha(topAlpha, bottomAlpha);
}

void UIAimPowerVisualisation::Hide() {
    reboundLine.SetActive(false);
    objectReboundLine.SetActive(false);
}

// -- Playing ahead

UIAimPowerVisualisation::SymulationResult
UIAimPowerVisualisation::SymulateTillMaxDistance(PhysicsBody& body, const KoruPhysics::PhysicsWorld& world,
                                                 const MotionParams& motion, float deltaTime,
                                                 float maxDistance) {
    body.ApplyForce(motion);
    SymulationResult result;
    Vector3 before;
    float step = 0;
    do {
        before = body.currentTransform.position;
        // Taken before the step, so the speed at the start counts too.
        result.maxSpeed = std::max(result.maxSpeed, body.myMotion.velocity.Magnitude());
        body.AdvanceMotion(deltaTime, *world.worldConstants);
        body.AdvanceTransformIgnoreRotation(deltaTime);
        step = Vector3Ex::HorizontalDistance(before, body.currentTransform.position);
        // Adds up the steps, so a curved path counts with its whole length and not with the
        // straight distance from its start.
        result.totalDistance += step;
        result.timeOfHit += deltaTime;
    } while (result.totalDistance < maxDistance && body.myMotion.isMoving());

    // Decided before the position is drawn back. totalDistance keeps the overshoot of the last
    // step, and timeOfHit counts whole steps.
    result.isHit = result.totalDistance >= maxDistance && body.myMotion.isMoving();
    Vector3& position = body.currentTransform.position;
    // Draws the ball back to where the limit was passed. With a limit of 1 and a last step from
    // 0.98 to 1.02, the overshoot of 0.02 is half the step, so the ball ends midway between its
    // last two places.
    if (result.totalDistance > maxDistance && step > 0)
        position = Lerp(position, before, (result.totalDistance - maxDistance) / step);
    result.pos = position;
    result.motion = body.myMotion;
    return result;
}

const UIAimPowerVisualisation::SymulationResult&
UIAimPowerVisualisation::Run(CachedVisualiseParams& cache, PhysicsBody& body,
                             const KoruPhysics::PhysicsWorld& world, const MotionParams& motion,
                             float deltaTime, float maxDistance) {
    // Copied before the run, which moves the body, so that the cache remembers the start.
    const Vector3 position = body.currentTransform.position;
    const bool isSame =
        cache.body == &body && cache.position == position && cache.motion.velocity == motion.velocity &&
        cache.motion.angularVelocity == motion.angularVelocity && cache.maxDistance == maxDistance;
    // The comparison is exact: the slightest change of place, velocity, spin or distance plays the
    // run again. On a match the body is not moved at all, so a caller that needs it at the end
    // must place it from the result.
    if (!isSame)
        cache = {&body, position, motion, maxDistance,
                 SymulateTillMaxDistance(body, world, motion, deltaTime, maxDistance)};
    return cache.result;
}

bool UIAimPowerVisualisation::Visualise(PoolBall& cueBall, const KoruPhysics::Collision& firstCollision,
                                        const KoruPhysics::PhysicsWorld& world, const MotionParams& motion,
                                        float deltaTime, bool useShear, FloatRange shearRange,
                                        bool canShowObjectBall) {
    reboundLine.HideShear();
    objectReboundLine.HideShear();
    PhysicsBody& cueBody = cueBall.body();
    PhysicsBody& hitBody = *firstCollision.collidingBody2();
    // Must stand before the first run. From here on both bodies may be moved freely until the
    // function returns.
    const Restored cueRestored(cueBody), hitRestored(hitBody);

    const float toContact = Vector3Ex::HorizontalDistance(cueBody.currentTransform.position,
                                                          firstCollision.collidingBody1PositionAtCollision());
    const SymulationResult arrival = Run(cachedResult, cueBody, world, motion, deltaTime, toContact);
    // A ball that stops after 0.6 of 0.8 metres gives 0.75.
    progressToBall = InverseLerp(0, toContact, arrival.totalDistance);
    if (!arrival.isHit) {
        Hide();
        return false;
    }

    // A copy, because resolving writes the new motions into the collision and the aim's own must
    // stay as it is.
    KoruPhysics::Collision contact = firstCollision;
    contact.body1.body = &cueBody;
    // Set by hand from the result, because a cached run leaves the ball at its start. The
    // collision needs the motion on arrival and not that of the strike.
    cueBody.currentTransform.position = arrival.pos;
    cueBody.myMotion = arrival.motion;
    contact.ResolveCollision();
    const auto show = [&](const ReboundLineConf& line, CachedVisualiseParams& cache,
                          const CollidingBody& side) {
        side.body->currentTransform = side.transformAtCollision;
        const Vector3 from = side.transformAtCollision.position;
        const SymulationResult& run =
            Run(cache, *side.body, world, side.motionResolution, deltaTime, minDistance);
        // With a minDistance of 0.5, a ball that rolls 0.2 fills 0.4 of its line, and its shear
        // lies at 0.4 of the range.
        const float part = Clamp01(run.totalDistance / minDistance);
        const Vector3 way = run.pos - from;
        // A ball that does not get away has no way to take a direction from, so its velocity after
        // the hit gives it.
        line.Lay(from, Vector3Ex::IsZero(way) ? side.motionResolution.velocity : way, part);
        if (useShear) line.SetShearAndAlpha(0, shearRange.Lerp(part));
    };
    show(reboundLine, cachedResultRebound, contact.body1);
    // What is struck need not be a ball; without a PoolBall behind the body, only the cue ball's
    // line is shown.
    if (canShowObjectBall && hitBody.GetUserData<PoolBall>())
        show(objectReboundLine, cachedResultObjectRebound, contact.body2);
    else
        objectReboundLine.SetActive(false);
    return true;
}
