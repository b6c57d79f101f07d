/*
 * Keeps a pool of copies for each template in configs and plays one whenever a collision, a first
 * cue contact or a pickup calls for it. OnStarted fills the pools, Next hands out a copy and
 * switches it on, and the callback that Make gave the copy brings it back through
 * OnEndOfEmmission. StopAll takes that same way back for whatever is still in use.
 */
#include "table/effects/CollisionParticleManager.h"

#include "engine/data/Copy.h"
#include "play/shots/CollisionEvent.h"

DESCRIBED(CollisionParticleManager)

// One copy of each is made before play, so that most shots need no new one.
void CollisionParticleManager::OnStarted() {
    for (const Ref<CollisionParticleConfig>& pattern : configs) {
        // The template itself stays switched off: only its copies play.
        pattern->Owner().SetActive(false);
        Log::Info("COLLISION FX: Adding name " + pattern->Owner().name);
        pools[pattern].pool.push_back(Make(*pattern));
    }
}

Ref<CollisionParticleConfig> CollisionParticleManager::Make(CollisionParticleConfig& pattern) {
    CollisionParticleConfig& made = Copy(pattern, pattern.Owner().Parent());
    // The callback keeps this reference for as long as the copy lives. It holds while the map
    // grows, as an unordered_map doesn't move its entries, but erasing an entry would leave it
    // dangling.
    Pool& pool = pools[&pattern];
    made.Init([this, &pool](CollisionParticleConfig& config) { OnEndOfEmmission(pool, config); });
    return &made;
}

CollisionParticleConfig& CollisionParticleManager::Next(CollisionParticleConfig& pattern) {
    // Make runs only if the pool asks for a new copy.
    const auto effect = pools[&pattern].Next([&] { return Make(pattern); });
    effect->Owner().SetActive(true);
    return *effect;
}

void CollisionParticleManager::OnCollision(const CollisionEvent& event, PoolStarter& starter, bool isReplay) {
    // Every template that matches plays, so one collision can start several effects.
    for (const Ref<CollisionParticleConfig>& pattern : configs)
        if ((!isReplay || pattern->showOnReplay) && pattern->IsType(event))
            Next(*pattern).OnCollision(event, starter);
}

void CollisionParticleManager::OnCueFirstContact(const HitInfo& currentHit, PoolStarter& starter,
                                                 bool isReplay) {
    for (const Ref<CollisionParticleConfig>& pattern : configs)
        if ((!isReplay || pattern->showOnReplay) && pattern->IsFirstContact())
            Next(*pattern).OnCueFirstContact(currentHit, starter);
}

// The first template of the pickup type wins; later ones are never reached.
CollisionParticleConfig* CollisionParticleManager::NextPickupParticle() {
    for (const Ref<CollisionParticleConfig>& pattern : configs)
        if (pattern->isPickupType) return &Next(*pattern);
    return nullptr;
}

void CollisionParticleManager::OnEndOfEmmission(Pool& pool, CollisionParticleConfig& config) {
    pool.Remove(&config, true);
    config.Owner().SetActive(false);
}

void CollisionParticleManager::StopAll() {
    for (auto& [pattern, pool] : pools)
        while (!pool.used.empty()) {
            // The list shrinks while it is walked, hence the loop from the back: it ends because
            // OnEndOfEmmission takes the effect out of use.
            CollisionParticleConfig& effect = *pool.used.back();
            effect.Stop();
            OnEndOfEmmission(pool, effect);
        }
}

void CollisionParticleManager::OnDestroyed() {
    for (auto& [pattern, pool] : pools)
        pool.ClearAll([](Ref<CollisionParticleConfig>& effect) {
            if (effect) effect->Owner().Destroy();
        });
}
