#pragma once

#include "engine/core/Application.h"

// Tells the player once that the disk refuses his files, while he can still make room: nothing is lost before
// the game ends. A match goes on first.
class SaveWarning : public FramePart {
public:
    void OnInput() override;

private:
    bool isTold = false;
};
