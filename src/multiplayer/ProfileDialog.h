#pragma once

#include "engine/core/PerGame.h"

#include <functional>
#include <memory>

class MultiplayerProfileData;

// Tells all there is to know about a player. The menus provide it; boards offer it while it is there.
struct ProfileDialog {
    using Show = std::function<void(const std::shared_ptr<MultiplayerProfileData>& profile)>;
    static inline PerGame<Show> show;
};
