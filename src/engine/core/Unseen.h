#pragma once

#include "engine/core/PerGame.h"

#include <functional>

// A minimised window pauses the game, but not while somebody waits for the player: then it goes on, unseen
// and unheard.
namespace Unseen {

inline PerGame<bool> isMinimised;
inline PerGame<std::function<bool()>> isPlayerAwaited;

} // namespace Unseen
