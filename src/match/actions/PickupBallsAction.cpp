/*
 * Shrinks the balls along a curve, each starting `delay` after the one before, and then reports
 * back. Start takes the full size from the first ball, Disappear works out every size from the
 * time passed, and OnDestroy restores the full size.
 */
#include "match/actions/PickupBallsAction.h"

#include "base/Vector3Ex.h"
#include "engine/core/GameClock.h"
#include "play/PoolMatch.h"
#include "play/PoolStarter.h"
#include "table/PoolBall.h"
#include "table/effects/CollisionParticleManager.h"

#include <utility>

PickupBallsAction::PickupBallsAction(PoolMatch& match, PoolBalls balls, Completion<> onComplete)
    : match(&match), ballsToPickup(std::move(balls)), onComplete(std::move(onComplete)) {}

void PickupBallsAction::Start(ActionManager& startedBy) {
    ActionBase::Start(startedBy);
    if (!ballsToPickup.empty()) scale = ballsToPickup.front()->GetTransform().LocalScale().x;
    StartRoutine(Disappear());
}

Routine PickupBallsAction::Disappear() {
    const CollisionParticleManager::DisappearConfig config =
        CollisionParticleManager::instance()->disappearConfig;
    // This is one delay more than the last ball needs. With three balls, a delay of 0.05 and a
    // duration of 0.4, the last one starts at 0.1 and is through at 0.5, while the loop runs to
    // 0.55.
    const float total = config.duration + delay * static_cast<float>(ballsToPickup.size());
    size_t begun = 0;
    for (float time = 0; time <= total; time += GameClock::Current().Delta()) {
        // `begun` only moves forward, so a ball sparkles once. After a slow frame several may
        // start together: at 0.12 s the first three are due.
        for (; begun < ballsToPickup.size() && delay * static_cast<float>(begun) <= time; begun++)
            if (ballsToPickup[begun]) Sparkle(*ballsToPickup[begun]);
        for (size_t i = 0; i < ballsToPickup.size(); i++) {
            const float gone = Clamp01((time - delay * static_cast<float>(i)) / config.duration);
            if (ballsToPickup[i]) SetSize(*ballsToPickup[i], 1 - config.outCurve(gone));
        }
        co_await NextFrame{};
    }
    // Moved to a local first, because the member may be gone by the time it is called.
    Completion<> tell = std::move(onComplete);
    OnDestroy();
    EndAction(); // and with it, perhaps, this object
    tell();
}

void PickupBallsAction::Sparkle(PoolBall& ball) const {
    if (!match || !match->starter->gameParams->hasSpecialEffects) return;
    if (auto* sparks = CollisionParticleManager::instance()->NextPickupParticle())
        sparks->OnPickup(ball, *match->starter);
}

// It stays on the cloth.
void PickupBallsAction::SetSize(PoolBall& ball, float part) const {
    const float size = scale * part;
    Transform& object = ball.GetTransform();
    object.SetLocalScale({size, size, size});
    if (!match) return;
    const TableConfig& table = *match->starter->selectedTableConfig;
    object.SetPosition(
        Vector3Ex::OnGround(object.Position(), table.BallYForScale(table.scaleOverride * part)));
}

void PickupBallsAction::OnDestroy() {
    ActionBase::OnDestroy();
    // The list is emptied by the exchange, so a second call finds no ball to resize.
    for (const Ref<PoolBall>& ball : std::exchange(ballsToPickup, {}))
        if (ball) SetSize(*ball, 1); // it may be laid out again
}
