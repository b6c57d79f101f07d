#include "social/Notifications.h"

#include "economy/EnergyManager.h"
#include "foundation/core/ConfigBase.h"
#include "foundation/localisation/L10NString.h"
#include "profile/KoruPlayerSettings.h"
#include "social/KoruNotifications.h"

#include <algorithm>

namespace {

constexpr Ticks ticksPerHour = 3600 * ticksPerSecond, ticksPerDay = 24 * ticksPerHour;
constexpr Ticks shortestAbsence = ticksPerHour / 2; // before the first reminder

// Nobody is woken up: what would come at night comes in the morning.
Ticks ConvertToAppropriateTime(Ticks time) {
    const ConfigBase& config = *ConfigBase::instance();
    const Ticks hour = time % ticksPerDay / ticksPerHour;
    if (hour > config.notificationLatestTime)
        return time + (config.notificationEarliestTime + 24 - hour) * ticksPerHour;
    return time + std::max<Ticks>(0, config.notificationEarliestTime - hour) * ticksPerHour;
}

void RemindOfEnergy(KoruNotifications& device) {
    using Repeat = KoruNotifications::RepeatInterval;
    const EnergyManager& energy = *EnergyManager::instance();
    if (energy.isFreeEnergy()) return;
    const std::string text = L10N("Energy is full!").ToString();
    const auto remind = [&](Ticks away, Repeat repeat) {
        const Ticks time = GameClock::Current().LocalNow() + away;
        device.ScheduleLocalNotification({text, text, ConvertToAppropriateTime(time), repeat});
    };
    remind(std::max(shortestAbsence, energy.TimeSpanTillEnergyFull().ticks), Repeat::Day);
    remind(ticksPerDay, Repeat::Week);
    remind(4 * ticksPerDay, Repeat::Never);
}

} // namespace

void Notifications::Init() { OnApplicationPause(false); }

void Notifications::ClearNotifications() {
    if (const auto& device = *KoruNotifications::platform) device->CancelAllLocalNotifications();
}

void Notifications::OnApplicationPause(bool paused) {
    if (paused) return Leave();
    ClearNotifications();
    KoruPlayerSettings::instance()->StartSession();
    isHere = true;
}

void Notifications::Leave() {
    if (!std::exchange(isHere, false)) return; // closed while he was away: he left long ago
    ClearNotifications();
    KoruPlayerSettings& player = *KoruPlayerSettings::instance();
    player.EndSession();
    const auto& device = *KoruNotifications::platform;
    if (device && !player.Model().notificationsOff) RemindOfEnergy(*device);
}
