#pragma once

#include "engine/core/Completion.h"

class PoolMatch;

namespace MatchDisplay {

// The opponent comes in, before the first turn.
class PlayerIntroScreen {
public:
    virtual ~PlayerIntroScreen() = default;
    virtual void ShowWithoutChangingScreen(Completion<> onComplete, PoolMatch&) { onComplete(); }
    virtual void Hide() {} // without an answer
};

} // namespace MatchDisplay
