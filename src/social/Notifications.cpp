/*
 * Keeps the play session and the device's reminders in step with the player's presence. A start or
 * return cancels the reminders and starts a session; Leave ends it and plans new reminders. Pause
 * and quit both lead to Leave, and isHere makes sure that one absence is handled once. Marrowick
 * plans calls from a boss, other games plan energy and ready reminders, and all fire times pass
 * through ConvertToAppropriateTime.
 */
#include "social/Notifications.h"

#include "economy/EnergyManager.h"
#include "engine/text/Casing.h"
#include "engine/text/Format.h"
#include "foundation/core/ConfigBase.h"
#include "foundation/core/KoruFormat.h"
#include "foundation/localisation/L10NString.h"
#include "profile/KoruPlayerSettings.h"
#include "social/KoruNotifications.h"

#include <algorithm>
#include <array>

namespace {

constexpr Ticks ticksPerHour = 3600 * ticksPerSecond, ticksPerDay = 24 * ticksPerHour;
constexpr Ticks shortestAbsence = ticksPerHour / 2; // before the first reminder

// Nobody is woken up: what would come at night comes in the morning.
Ticks ConvertToAppropriateTime(Ticks time) {
    const ConfigBase& config = *ConfigBase::instance();
    const Ticks hour = time % ticksPerDay / ticksPerHour;
    // The hour is cut to a whole number and minutes are kept. With earliest 9 and latest 21, 21:59
    // stays, 23:30 moves ten hours to 9:30 the next day, and 3:15 moves six hours to 9:15.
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
    // If energy is full already, the first reminder still waits the half hour. All three are
    // planned at once and carry the same text.
    remind(std::max(shortestAbsence, energy.TimeSpanTillEnergyFull().ticks), Repeat::Day);
    remind(ticksPerDay, Repeat::Week);
    remind(4 * ticksPerDay, Repeat::Never);
}

void RemindOfReady(KoruNotifications& device, const std::function<std::vector<Reminders::Reminder>()>& list) {
    // A room that has set no list leaves the function empty, and calling that would throw.
    if (!list) return;
    for (const auto& [action, body, after] : list())
        device.ScheduleLocalNotification(
            {L10N(action).ToString(), L10N(body).ToString(),
             ConvertToAppropriateTime(GameClock::Current().LocalNow() + after.ticks),
             KoruNotifications::RepeatInterval::Never});
}

// ---- The second edition: a boss calls ----

void CallBack(KoruNotifications& device, const std::string& boss) {
    using Repeat = KoruNotifications::RepeatInterval;
    const Ticks now = GameClock::Current().LocalNow();
    const EnergyManager& energy = *EnergyManager::instance();
    if (!energy.isFreeEnergy() && energy.ownedPlayCoins() < 1) {
        const std::string text = Text::Format("💰Cha-Ching!💰 Your NEW chip is Here! Time to play {0}!", boss);
        // The wait is at least 30 seconds, even when the next coin is due sooner.
        const Ticks wait = TimeSpan::FromSeconds(std::max(30.0f, energy.secToNextCoin())).ticks;
        device.ScheduleLocalNotification({text, text, ConvertToAppropriateTime(now + wait), Repeat::Never});
    }
    static constexpr std::array calls{"{0} 💬 Can you win against me? It's time to find out! 🕹🎱",
                                      "{0} 💬 I'm waiting for the game for a day now! Let's play 🎱",
                                      "{0} 💬 Have you had some fun today? 🕹 + 🎱 = 😁"};
    // Drawn once per absence: the daily repeat shows the same sentence until reminders are planned
    // again.
    const std::string text = Text::Format(KoruFormat::RandomFrom(calls), boss);
    // Midnight today plus his usual hour. With a usual hour of 20, leaving at 10:00 gives 20:00
    // today; leaving at 15:00 gives 20:00 tomorrow, since today's is less than six hours off.
    Ticks usual = now - now % ticksPerDay +
                  KoruPlayerSettings::instance()->commonHourWhenPlayerStartsPlaying() * ticksPerHour;
    if (usual < now + 6 * ticksPerHour) usual += ticksPerDay;
    device.ScheduleLocalNotification({text, text, ConvertToAppropriateTime(usual), Repeat::Day});
}

} // namespace

Reminders& Reminders::Provided() {
    // Built on first use, so the rooms can set their parts at program start in any order.
    static Reminders reminders;
    return reminders;
}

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
    // Clearing and ending the session come before the checks below, so they also happen when the
    // player has turned notifications off.
    ClearNotifications();
    KoruPlayerSettings& player = *KoruPlayerSettings::instance();
    player.EndSession();
    const auto& device = *KoruNotifications::platform;
    if (!device || player.Model().notificationsOff) return;
    const Reminders& ready = Reminders::Provided();
    if (ConfigBase::instance()->gameName == ConfigBase::KoruGameName::Marrowick)
        return CallBack(*device, ready.boss ? Text::Upper(ready.boss()) : "");
    RemindOfEnergy(*device);
    RemindOfReady(*device, ready.boxes);
    RemindOfReady(*device, ready.cues);
}
