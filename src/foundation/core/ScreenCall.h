#pragma once

#include "engine/core/PerGame.h"

#include <functional>
#include <utility>

// How a service brings something before the player's eyes without knowing the screen, which sets itself here
// when the game starts. Without one nothing is shown, and nothing is lost: what it tells has happened
// already.
//     struct LootShow { static inline const ScreenCall<const Loot&> Show; };
template<class... What> class ScreenCall {
public:
    using Screen = std::function<void(What...)>;

    void Set(Screen screen) const { *shown = std::move(screen); }
    bool HasScreen() const { return static_cast<bool>(*shown); } // for who waits for an answer
    void operator()(What... what) const {
        if (const Screen& show = *shown) show(std::forward<What>(what)...);
    }

private:
    PerGame<Screen> shown;
};
