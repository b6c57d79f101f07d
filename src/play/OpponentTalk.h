#pragma once

#include "foundation/core/ScreenCall.h"
#include "play/PoolMatchEvents.h"

#include <functional>

// The opponent speaks up at the table, and play waits until he has been heard. With a number of seconds it
// goes on by itself.
struct OpponentTalk {
    static inline const ScreenCall<const OpponentComment&, float, std::function<void()>> Show;
};
