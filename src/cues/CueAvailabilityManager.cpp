/*
 * Changes the day's cues when a look finds that a day has passed, and answers those who asked.
 * While there are requests, OnFrame fetches one status about once a second and hands it to each of
 * them. GetAvailableCuesStatus can also be called directly, and it makes the change itself, so it
 * is not a plain read.
 */
#include "cues/CueAvailabilityManager.h"

#include "cues/PoolCueConfig.h"
#include "economy/CollectableItemsManager.h"
#include "engine/core/GameClock.h"

namespace {

constexpr Ticks day = 24 * 3600 * ticksPerSecond;

} // namespace

void CueAvailabilityManager::AddRequest(const Object& asker, CallbackType type, Looks::Callback callback) {
    requests.Add(asker, type, std::move(callback));
    secondsTillCheck = 0;
}

CueAvailabilityManager::AvailableCuesStatus CueAvailabilityManager::GetAvailableCuesStatus() {
    const TimeProvider& clock = TimeProvider::Server();
    const TimeLimitedCues& shop = PoolCueConfig::instance()->timeLimitedCues;
    CollectableItemsManager& collectables = *CollectableItemsManager::instance();
    const Ticks& last = collectables.TimeLimitedCards().timeWhenLastChanged;
    const Ticks passed = clock.Since(last, KoruPlayerSettings::instance()->model);

    AvailableCuesStatus status{{}, &clock, {day - passed}, passed >= day};
    if (status.refreshedCues) {
        // Midnight is stored instead of the present time, so that the next change falls due at a
        // midnight too: at 15:00 it stores 00:00 and leaves 9 hours.
        const Ticks sinceMidnight = clock.currentTime() % day;
        collectables.Note(last, [&](Ticks& changed) { changed = clock.currentTime() - sinceMidnight; });
        status.timeLeftUntillRefresh = {day - sinceMidnight};
        shop.ResetAvailableCues();
    }
    // Read after the reset, so that a refreshed status carries the new cues.
    status.cues = shop.availableCuesWithAvailablePremiumNoHidden();
    return status;
}

void CueAvailabilityManager::OnFrame(float) {
    secondsTillCheck -= GameClock::Current().RealDelta();
    // The timer runs on below zero while it waits, so the first frame with both a request and a
    // known time gives an answer.
    if (secondsTillCheck > 0 || requests.IsEmpty() || !TimeProvider::Server().IsTimeKnown()) return;
    secondsTillCheck = 1;
    const AvailableCuesStatus status = GetAvailableCuesStatus();
    requests.ForEach([&](Looks::Request& request) {
        request.isOver = request.subject == CallbackType::ImmediateUpdate || status.refreshedCues;
        request.callback(status);
    });
}
