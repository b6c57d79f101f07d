/*
 * Decides whether the player may be asked for a rating as he goes from one screen to another.
 * ShouldShow first checks the limits, the earlier ratings and the two screens, then measures
 * coins, levels and time against the entry that checkInterval picks. The caller reports a shown
 * dialog through OnDialogShow, which moves the count and the time that the next decision starts
 * from.
 */
#include "profile/PoolRateCallerSettings.h"

#include "engine/core/GameClock.h"
#include "engine/text/Dates.h"
#include "profile/RateSettings.h"

#include <algorithm>

DESCRIBED(PoolRateCallerSettings)

bool PoolRateCallerSettings::RateIntervalConfig::ShouldShow(int coins, int levels, int64_t lastShown) const {
    const Ticks passed = GameClock::Current().LocalNow() - lastShown;
    // The factor raises all three demands alike: a threshold of 100 coins asks for 200 at factor
    // 2.
    return coins >= coinsConsumedThreshold * repetitionFactor &&
           levels >= levelsPassedThreshold * repetitionFactor &&
           passed >= TimeSpan::FromSeconds(secondsThreshold * static_cast<float>(repetitionFactor)).ticks;
}

Kept<ProtoModels::AppRateDAO>& PoolRateCallerSettings::State() {
    if (!state) state = std::make_unique<Kept<ProtoModels::AppRateDAO>>("internalRB.byte");
    return *state;
}

PoolRateCallerSettings::RateIntervalConfig* PoolRateCallerSettings::checkInterval() {
    int questions = 0;
    // The running sum shows where each entry ends. With repeats of 2 and 3, the first entry serves
    // counts 0 and 1, the second 2 to 4, and from 5 on the last entry stays in use.
    for (RateIntervalConfig& entry : checkIntervals)
        if (State()->timesRateShown < (questions += entry.repeats)) return &entry;
    return checkIntervals.empty() ? nullptr : &checkIntervals.back();
}

bool PoolRateCallerSettings::ShouldShow(int coins, int levelsPassed, const std::string& hiddenLayer,
                                        const std::string& shownLayer) {
    const ProtoModels::AppRateDAO& past = *State();
    // A maxAskTimes of 0 means no question at all here, unlike in RateSettings.
    if (past.userRatedApp || past.timesRateShown >= maxAskTimes) return false;
    if (askOnlyIfNotRatedInShop && RateSettings::instance()->hasRated()) return false;
    if (!std::ranges::count(hiddenLayers, hiddenLayer) || !std::ranges::count(shownLayers, shownLayer))
        return false;
    RateIntervalConfig* interval = checkInterval();
    if (!interval || !interval->ShouldShow(coins, levelsPassed, past.timestampWhenAskedForRate)) return false;
    // A yes raises the demands of this entry at once, whether or not a dialog follows, so ask only
    // when ready to show it.
    interval->repetitionFactor++;
    return true;
}

void PoolRateCallerSettings::OnDialogShow() {
    State().Change([](auto& model) {
        model.timesRateShown++;
        model.timestampWhenAskedForRate = GameClock::Current().LocalNow();
    });
}

void PoolRateCallerSettings::OnUserRated() {
    State().Change([](auto& model) { model.userRatedApp = true; });
}

void PoolRateCallerSettings::Reset() {
    State().Change([](auto& model) { model = {}; });
}
