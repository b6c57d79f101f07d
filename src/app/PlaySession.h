#pragma once

#include "engine/core/Component.h"

// Notes in the player's record when the game is played: from the start or a return until the player looks
// away.
class PlaySession : public Component {
public:
    void OnApplicationPause(bool paused) override;
    void OnApplicationQuit() override;

private:
    void OnCreated() override;
};
