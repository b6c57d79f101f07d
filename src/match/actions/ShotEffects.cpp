/*
 * Drives the visual effects of a shot that is being played back. Begin keeps the match only when
 * its parameters ask for special effects, and that pointer is then the switch the other public
 * calls test, so they may be called in a match without effects too. Show takes speeds from the
 * recording at the given moment, not from the live bodies. End drops the match, which silences the
 * later calls until the next Begin.
 */
#include "match/actions/ShotEffects.h"

#include "base/Vector3Ex.h"
#include "match/recording/TableSituationPreviewCreator.h"
#include "play/PoolMatch.h"
#include "play/PoolPlayerBase.h"
#include "play/PoolStarter.h"
#include "table/PoolBall.h"
#include "table/effects/CollisionParticleManager.h"

using Vector3Ex::OnGround;

void ShotEffects::Begin(PoolMatch& shownMatch, PoolPlayerBase& player, PoolBall& struckBall,
                        TableSituationPreviewCreator& shotRecording) {
    const PoolGameParams& params = *shownMatch.starter->gameParams;
    match = params.hasSpecialEffects ? &shownMatch : nullptr;
    if (!match) return;
    aimingBall = &struckBall;
    recording = &shotRecording;
    // Only the speeds handed to the balls depend on this; the trail and the collision particles do
    // not.
    showsSpeed = player.canShowFXOnBalls() && !params.hasSpecialEffectsLite;
    aimingBall->SetEffectsIntensity(0, true);
    match->HideBallsSpin();
    for (const Ref<PoolBall>& ball : match->balls) {
        ball->SetDesat(0);
        ball->SetParticlesActive(true);
    }
}

// Of the point where the ball touches the cloth.
float ShotEffects::SlidingSpeed(float symTime) const {
    const BallMotion* motion = recording->GetBallMotion(aimingBall.Get());
    if (!motion) return 0;
    const BallMotion::PosRot state = motion->GetPosRotForTime(symTime);
    const Vector3 velocity = OnGround(state.velocity);
    // The touching point moves with the spin crossed with the way down to it. In a pure roll that
    // is the opposite of the velocity, so the sum below is zero.
    const Vector3 surface = Cross(OnGround(state.angular), Vector3Ex::down * aimingBall->radius());
    // A surface that moves within about 37 degrees of the ball's travel, as with backspin, counts
    // as not sliding.
    if (Dot(velocity.Normalized(), surface.Normalized()) > 0.8f) return 0;
    return OnGround(velocity + surface).Magnitude();
}

void ShotEffects::Show(float symTime) {
    if (!match || !recording || !aimingBall) return;
    aimingBall->SetTrailActive(SlidingSpeed(symTime) > 0.2f);
    for (const Ref<PoolBall>& ball : match->balls) {
        // Without a speed to show the ball still gets 0, so no value from an earlier frame stays
        // behind.
        const BallMotion* motion = showsSpeed ? recording->GetBallMotion(ball.Get()) : nullptr;
        ball->SetVelocityForEffects(motion ? OnGround(motion->GetPosRotForTime(symTime).velocity).Magnitude()
                                           : 0);
    }
}

void ShotEffects::OnFirstContact(const HitInfo& hit) {
    if (match) CollisionParticleManager::instance()->OnCueFirstContact(hit, *match->starter, false);
}

void ShotEffects::OnEvent(const CollisionEvent& event) {
    if (match) CollisionParticleManager::instance()->OnCollision(event, *match->starter, false);
}

void ShotEffects::End() {
    if (!match) return;
    if (aimingBall) aimingBall->SetTrailActive(false);
    for (const Ref<PoolBall>& ball : match->balls)
        ball->SetParticlesActive(false);
    match = nullptr;
}
