/*
 * Writes log lines for developers, measures durations and hides objects, with the configuration's
 * debug() deciding for all but the durations.
 */
#include "foundation/core/KoruDebug.h"

#include "base/Log.h"
#include "engine/core/GameClock.h"
#include "engine/core/SceneObject.h"
#include "foundation/core/ConfigBase.h"

DESCRIBED(DebugOnlyActive)

void KoruDebug::DebugLog(const Text::Argument& value) {
    if (ConfigBase::instance()->debug()) Log::Info(value.ToString());
}

KoruDebug::TimeDebug KoruDebug::StartTime(std::string name) {
    return {GameClock::Current().UtcNow(), std::move(name)};
}

void KoruDebug::EndTime(const TimeDebug& started) {
    Log::Info(Text::Format("Duration {0} = {1}", started.name,
                           (GameClock::Current().UtcNow() - started.ticks) / 1000));
}

// Asked once, on creation: a later change of the switch does not show or hide the object.
void DebugOnlyActive::OnCreated() { Owner().SetActive(ConfigBase::instance()->debug()); }
