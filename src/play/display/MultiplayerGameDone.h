#pragma once

#include "multiplayer/RematchStatus.h"

struct GameDoneParams;

namespace MatchDisplay {

class MultiplayerGameDone {
public:
    virtual ~MultiplayerGameDone() = default;
    virtual void DisableButtons() {} // of the shown result: rematch, messages and replay
    virtual void DisableRematchOnly() {}
    virtual void UpdateButtons(RematchStatus) {}
    virtual void RematchSent() {}
    virtual void Hide() {}
    virtual void ShowAnim(const GameDoneParams& params); // without a result to look at, onDone comes at once
};

} // namespace MatchDisplay
