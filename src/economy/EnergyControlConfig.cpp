#include "economy/EnergyControlConfig.h"

#include "base/Log.h"
#include "economy/TimeProvider.h"
#include "foundation/switches/KoruTest.h"
#include "profile/KoruPlayerSettings.h"

#include <algorithm>

DESCRIBED(EnergyControlConfig)

std::optional<Ticks> EnergyPackConfig::Start() const {
    switch (timeLimitation) {
    case TimeLimitation::InstallTime:
        return KoruPlayerSettings::instance()->Model().creationTime;
    case TimeLimitation::ExactTime:
        return Text::ToTicks(datetimeWhenFirstAvailable, Text::dateAndTime);
    default:
        return TimeProvider::Utc().currentTime();
    }
}

bool EnergyPackConfig::isActive() const {
    const std::optional<Ticks> start = Start();
    return start && TimeProvider::Utc().currentTime() >= *start;
}

TimeSpan EnergyPackConfig::timeLeftToBeActive() const {
    const std::optional<Ticks> start = Start();
    if (!start) return TimeSpan::FromSeconds(-1);
    return {*start + TimeSpan::FromSeconds(durationInDays * 86400.0).ticks -
            TimeProvider::Utc().currentTime()};
}

std::string EnergyPackConfig::name() const {
    return Text::Format("{0}D_{1}{2}", drinkCount, price.cost, nameSuffix);
}

std::vector<const EnergyPackConfig*> EnergyPackBundle::activePacks() const {
    std::vector<const EnergyPackConfig*> active;
    for (const EnergyPackConfig& pack : packs)
        if (pack.isActive()) active.push_back(&pack);
    return active;
}

void EnergyControlConfig::UpdateData() {
    if (CoinsToEnergy(totalCoin) != maxEnergy)
        Log::Warning("maxEnergy can not be devided by energyCoin exactly!");
}

float EnergyControlConfig::GetEnergyForTimespan(TimeSpan span) const {
    return static_cast<float>(span.TotalSeconds()) / static_cast<float>(secondsToRefreshPoint);
}

const EnergyPackBundle* EnergyControlConfig::GetActiveEnergyPackBunlde() const {
    if (energyPackBundles.empty()) return nullptr;
    const int last = static_cast<int>(energyPackBundles.size()) - 1;
    return &energyPackBundles[static_cast<size_t>(std::clamp(KoruTest::activeEnergyBundleIndex(), 0, last))];
}
