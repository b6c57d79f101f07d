#pragma once

#include "base/Clock.h"
#include "engine/core/PerGame.h"

#include <memory>
#include <string>

// The device's own reminders, which the player sees while the game is closed. A phone puts in its own; the
// desktop has none.
class KoruNotifications {
public:
    enum class RepeatInterval { Never, Day, Week };
    struct Notification {
        std::string alertAction, alertBody;
        Ticks fireDate = 0; // local time
        RepeatInterval repeat = RepeatInterval::Never;
    };

    virtual ~KoruNotifications() = default;
    virtual void CancelAllLocalNotifications() = 0;
    virtual void ScheduleLocalNotification(const Notification& notification) = 0;

    static inline PerGame<std::unique_ptr<KoruNotifications>> platform;
};
