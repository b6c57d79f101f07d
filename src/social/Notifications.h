#pragma once

#include "engine/text/Dates.h"
#include "foundation/core/BehaviourSingleton.h"

#include <functional>
#include <string>
#include <vector>

// What will be ready while the player is away, as the rooms say that keep it; each sets its part when the
// program starts.
struct Reminders {
    struct Reminder {
        std::string action, body; // keys
        TimeSpan after;
    };
    std::function<std::vector<Reminder>()> boxes, cues;
    std::function<std::string()> boss; // who waits in the player's city

    static Reminders& Provided();
};

// Notes in the player's record when the game is played, from the start or a return until the player looks
// away. While he is away the device reminds him of the game.
class Notifications : public BehaviourSingletonInit<Notifications> {
public:
    void Init() override;
    void ClearNotifications();

private:
    void OnApplicationPause(bool paused) override;
    void OnApplicationQuit() override { Leave(); }
    void Leave();

    bool isHere = false;
};
