#pragma once

#include "foundation/core/BehaviourSingleton.h"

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
